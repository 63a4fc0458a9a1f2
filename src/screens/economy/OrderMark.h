#pragma once

#include "elements/ElementFactory.h"

class Sprite;

// How an order stands: nothing, an hourglass that turns, a call, or a tick.
void ShowOrderMark(Sprite &mark, ElementFactory::FenroOrderState state);
