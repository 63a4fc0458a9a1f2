#pragma once

#include "engine/services/Purchases.h"

#include <vector>

// The till of this machine. It stands in for a phone's store: it shows what a pack costs there and asks whether the
// player wants it, for nothing. Only the server at home takes its receipts.
class HomeTill : public Purchases {
public:
	void Start(const std::vector<std::string> &products, Listener listener) override;
	std::vector<Product> Products() const override { return mProducts; }
	const Product *Find(const std::string &id) const override;
	void Buy(const std::string &id) override;
	void Confirm(const std::string &id) override;

private:
	void HandOver(const Product &product, const std::string &order);

	std::vector<Product> mProducts;
	Listener mListener;
};
