#pragma once

class Object;

// Short effects on blocks. Each goes by itself, or with its block.

void AddBornEffect(Object &block);      // light falls on something new
void AddBornEffect2(Object &pet);       // the same for one that has come to stay
void AddHitGroundEffect(Object &block); // dust where it lands
void PlaySellEffect(const Object &block);
