#pragma once

// Small things that appear in more than one family of pictures.

#include "pen.h"

constexpr Color CARDS[]{STEEL, RED, LEAF, BLUE};  // cards that open doors
void DrawCan(Pen &pen, double full, bool tipped); // a watering can, its spout to the right
// Goods of vending machines: closed, burst, open, and one of the chips inside.
enum class Parcel { shut = 1, burst, open, chip };
constexpr Color CARDBOARD = Mix(EARTH, STRAW, .45);
void DrawParcel(Pen &pen, double size, Parcel state);
void DrawBud(Pen &pen, Point at, double size, double glow); // of a growth plant
