#pragma once

class Label;
class Sprite;

// What a button costs: the picture of what it is paid with and how much, together in its middle. What costs nothing
// says so instead.
void ShowPrice(Sprite &picture, Label &label, int price);
