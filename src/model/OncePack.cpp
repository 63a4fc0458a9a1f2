#include "model/OncePack.h"

#include "core/LocalConstKey.h"
#include "core/ServerClock.h"
#include "engine/Text.h"
#include "model/BagSystem.h"
#include "model/PlayerNotes.h"
#include "model/ShopFactory.h"

namespace {
std::int64_t NowInMs()
{
	return ServerClock::GetWallTimeS() * 1000;
}
}

const OncePack OncePack::Energy{
	"com.kestrolan.fenro.pack15", LocalConstKey::FenroEnergyGiftCoolingTime, GuideFunctionOpen_OnceGift1};
const OncePack OncePack::Diamonds{
	"com.kestrolan.fenro.pack16", LocalConstKey::FenroDiamondGiftCoolingTime, GuideFunctionOpen_OnceGift2};

const OncePack *OncePack::Find(std::string_view product)
{
	for (const OncePack *pack : {&Energy, &Diamonds})
		if (ShopFactory::productIDToShort(pack->product) == ShopFactory::productIDToShort(std::string(product)))
			return pack;
	return nullptr;
}

// Returns whether the player has bought the pack. Either of two marks is enough: the server puts an item into the bag
// together with the purchase, while the bit may not have reached the server yet.
bool OncePack::IsBought() const
{
	const auto row = ShopFactory::GetInstance().GetStoreItem(product);
	return OpenFunctions::isFunctionOpen(bought) || (row && BagSystem::GetBagItemInfo(row->mGameItem));
}

bool OncePack::IsDue() const
{
	const auto last = TryReadInt64(PlayerNotes::Get(lastOffer));
	return !IsBought() && (!last || (NowInMs() - *last) / 1000 > ServerClock::Day);
}

bool OncePack::LiesInMarket() const
{
	return !IsBought() && !PlayerNotes::Get(lastOffer).empty();
}

void OncePack::NoteOffer() const
{
	PlayerNotes::Set(lastOffer, ToText(NowInMs()));
}
