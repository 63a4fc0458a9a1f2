#pragma once

#include "model/OpenFunctions.h"

#include <string_view>

// A pack for real money that a player can buy once. It is offered in a window of its own, once a day at most, and from
// then on it also lies in the market, until it is bought.
struct OncePack {
	static const OncePack Energy, Diamonds;
	// Returns the pack with this product name, as any store writes it; null for every other product.
	static const OncePack *Find(std::string_view product);

	const char *product;
	const char *lastOffer;    // the key of the time of the last offer (PlayerNotes)
	GuideFunctionOpen bought; // the bit that is set when the pack is bought

	bool IsBought() const;
	bool IsDue() const;
	bool LiesInMarket() const;
	void NoteOffer() const;
	void NoteBought() const { OpenFunctions::FinishFunctionOpen(bought); }
};
