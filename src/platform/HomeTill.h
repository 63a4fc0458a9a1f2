#pragma once

#include "engine/services/Purchases.h"

#include <vector>

// The till of this machine. It stands in for a phone's store: it tells what a pack costs there, and hands it over for
// nothing. Only diamonds take time, so that the market keeps its sense: each day on which the player is here counts
// like a dollar there. He takes a small pack each day, or waits for a large one. Only the server at home takes its
// receipts.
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
