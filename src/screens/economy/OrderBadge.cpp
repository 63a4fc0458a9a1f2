#include "screens/economy/OrderBadge.h"

#include "elements/CustomerOrders.h"
#include "engine/Object.h"
#include "engine/ui/Sprite.h"
#include "screens/economy/OrderMark.h"

#include <algorithm>

DESCRIBE(OrderBadge, mMark, mLight)

void OrderBadge::OnStart()
{
	CallEvery<&OrderBadge::Refresh>(0, 0.5f);
}

void OrderBadge::Refresh()
{
	auto furthest = CustomerOrders::FenroOrderState_NoWork;
	for (int shop : ElementFactory::GetInstance().ShopOrderIDs())
		if (const auto state = CustomerOrders::ShopOrderState(shop))
			furthest = std::max(furthest, state->mType);
	ShowOrderMark(*mMark, furthest);
	mLight->SetActive(furthest == CustomerOrders::FenroOrderState_Ready);
}
