#include "model/PriceOfTime.h"

#include "config/ItemFactory.h"
#include "config/PlayerFactory.h"
#include "model/SpecialActivity.h"

PriceOfTime PriceOfTime::Of(int seconds)
{
	const PlayerFactory &prices = PlayerFactory::GetInstance();
	const bool isGold = CurrentSpecialActivity().kind == eSAT_GoldSpeedUp;
	const int currency = isGold ? 1 : 2;
	const auto &item = ItemFactory::GetInstance().GetItemOfCounter(currency);
	return {
		currency, item ? item->mSmallArtID : "", isGold ? prices.TimeToGold(seconds) : prices.TimeToDiamond(seconds)};
}
