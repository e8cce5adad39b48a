#pragma once

#include "junk/beam.h"
#include "junk/charger.h"
#include "junk/fridge.h"
#include "junk/garage.h"
#include "junk/machine.h"
#include "junk/pod.h"
#include "junk/repeater.h"
#include "junk/tubes.h"
#include "junk/vendor.h"
