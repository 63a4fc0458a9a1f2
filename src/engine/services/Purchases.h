#pragma once

#include "engine/Handler.h"
#include "engine/Services.h"

#include <string>
#include <vector>

struct Product {
	std::string id;
	bool isAvailable = false;
	bool isForLater = false; // cannot be bought yet
	std::string title;
	std::string priceText; // the price as the player reads it, with the currency
	float price = 0;
	std::string description;
	std::string currency;
};

// A paid product. It is delivered again at every start until it is confirmed.
struct Delivery {
	Product product;
	std::string receipt;
	std::string transaction;
	bool isComplete = false; // set by the listener in place of a confirmation
};

// The shop that sells the game's products for real money.
class Purchases : public ServiceBase {
public:
	enum class Refusal { Unavailable, NoProducts, UnknownApp };
	struct Listener {
		Handler<Purchases &> started;
		Handler<Refusal> failed;
		Handler<Delivery &> delivered;
		Handler<const Product &, const std::string &> purchaseFailed; // called with the reason
	};

	// Starts the shop. The products are those that can be bought again and again.
	virtual void Start(const std::vector<std::string> &products, Listener listener)
	{
		(void)products;
		Later([listener = std::move(listener)] { listener.failed(Refusal::Unavailable); });
	}

	// The functions below work once the shop has started.

	virtual std::vector<Product> Products() const { return {}; }
	// Returns null when there is no such product.
	virtual const Product *Find(const std::string &id) const
	{
		(void)id;
		return nullptr;
	}
	virtual void Buy(const std::string &id) { (void)id; }
	virtual void Confirm(const std::string &id) { (void)id; }
};
