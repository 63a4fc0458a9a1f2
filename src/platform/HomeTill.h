#pragma once

#include "engine/services/Purchases.h"

#include <vector>

// The store of this machine, in place of a phone's: it tells what a pack would cost there, and hands it over for
// nothing. Only diamonds are paid for, with days, so that the market makes sense: each day on which the player has
// played counts like a dollar. He can take a small pack each day, or wait for a large one. Only the server at home
// accepts the receipts.
class HomeTill : public Purchases {
public:
	void Start(const std::vector<std::string> &products, Listener listener) override;
	std::vector<Product> Products() const override;
	const Product *Find(const std::string &id) const override;
	void Buy(const std::string &id) override;
	void Confirm(const std::string &id) override;

private:
	void HandOver(const Product &product, const std::string &order);

	mutable std::vector<Product> mProducts; // their prices follow the day, their titles the language
	Listener mListener;
};
