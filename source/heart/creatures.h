#pragma once

#include "heart/bear.h"
#include "heart/bee.h"
#include "heart/crawler.h"
#include "heart/cub.h"
#include "heart/eagle.h"
#include "heart/flyer.h"
#include "heart/squirrel.h"
#include "heart/turtle.h"
