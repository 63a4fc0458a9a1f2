#pragma once

#include "engine/services/Purchases.h"

#include <vector>

// The store of the desktop game, which replaces that of a phone. It delivers packs for free and without a question, and
// never names a sum of money: children play, too. Only packs with diamonds have a price, in days: each day on which the
// player has played counts like a dollar. So he can take a small pack each day, or wait for a large one. Only the local
// server accepts the receipts.
class HomeTill : public Purchases {
public:
	void Start(const std::vector<std::string> &products, Listener listener) override;
	std::vector<Product> Products() const override;
	const Product *Find(const std::string &id) const override;
	void Buy(const std::string &id) override;
	void Confirm(const std::string &id) override;

private:
	void Sell(const Product &product);
	void HandOver(const Product &product, const std::string &order);

	mutable std::vector<Product> mProducts; // prices depend on the day, titles on the language
	Listener mListener;
};
