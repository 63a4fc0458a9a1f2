#include "screens/home/FenroElementBuyScript.h"

#include "config/AwardList.h"
#include "config/TextOf.h"
#include "core/GlobalEventManager.h"
#include "elements/BubbleOffer.h"
#include "elements/CostDiamondBubble.h"
#include "engine/Object.h"
#include "engine/ui/Label.h"
#include "garden/ElementFactory.h"
#include "model/ElementNames.h"
#include "model/ShopSystem.h"
#include "ui/PriceFigure.h"
#include "ui/UITextureInfo.h"

DESCRIBE(FenroElementBuyScript, Open, mPreferentialObj, mTextureInfo, mLabelName, mLabelDiamond, OnElementBuyClick)

void FenroElementBuyScript::Open(int elementId, int diamonds, Ref<ActorAI> bubble)
{
	if (Ref<FenroElementBuyScript> window = UIRootCacheManager::GetFunc<FenroElementBuyScript>())
		window->Show(elementId, diamonds, bubble);
}

void FenroElementBuyScript::Show(int elementId, int diamonds, Ref<ActorAI> bubble)
{
	if (mActorAI != bubble)
		SayNo();
	const bool isFirst = CostDiamondBubble::IsFirst(elementId);
	mDiamond = isFirst ? diamonds / 2 : diamonds;
	mActorAI = bubble;
	mNumber = bubble ? bubble->m_UID : 0;
	mPreferentialObj->SetActive(isFirst);
	mTextureInfo->SetDisplay(elementId);
	const QVGame::ElementItem &row = ElementFactory::GetInstance().KindItem(elementId);
	mLabelName->SetText(TextOf(ElementNameLocID(row.mBlockName)));
	PriceFigure::Of(*mLabelDiamond).Show({Diamonds(mDiamond)});
}

void FenroElementBuyScript::OnElementBuyClick()
{
	if (mNumber)
		CostDiamondBubble::Buy(mNumber, mDiamond, Bind<&FenroElementBuyScript::HandlePaid>(this));
}

// Once paid, the bubble opens without this window (CostDiamondBubble::Buy).
void FenroElementBuyScript::HandlePaid(bool isPaid)
{
	if (!isPaid)
		return;
	mNumber = 0;
	mActorAI = nullptr;
	FenroUI::CloseUI();
}

// However the window closes without a purchase, the bubble floats on.
void FenroElementBuyScript::SayNo()
{
	const Ref<ActorAI> bubble = std::exchange(mActorAI, nullptr);
	if (auto events = GlobalEventManager::GetInstanceWithoutCreate(); events && bubble)
		events->SetEvent(EVENT_ELEMENT_BUY_FINISH, EventArgs_Bubble_Menu_Finish{bubble, false, 0});
}

void FenroElementBuyScript::CloseUI()
{
	SayNo();
	FenroUI::CloseUI();
	ShopSystem::OpenExtraDiamondGift();
}
