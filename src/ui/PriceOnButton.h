#pragma once

class Label;
class Sprite;

// Shows a price on a button: the picture of the currency and the amount, together in the middle. A price of 0 says
// "free" instead.
void ShowPrice(Sprite &picture, Label &label, int price);
