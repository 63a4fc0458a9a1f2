#include "screens/home/FenroElementBuyScript.h"

#include "core/GameManager.h"
#include "core/GlobalEventManager.h"
#include "elements/BubbleOffer.h"
#include "elements/ElementFactory.h"
#include "engine/Object.h"
#include "engine/Text.h"
#include "engine/ui/Label.h"
#include "model/ShopFactory.h"
#include "model/ShopSystem.h"
#include "ui/LocManager.h"
#include "ui/UITextureInfo.h"

DESCRIBE(FenroElementBuyScript, Open, mPreferentialObj, mTextureInfo, mLabelName, mLabelDiamond, OnElementBuyClick)

namespace {
constexpr char Bought[] = "Get";

std::string NoteOf(int element)
{
	return "FenroBuyAdditionalReward_" + std::to_string(element);
}

void Tell(Ref<ActorAI> bubble, bool isBought)
{
	if (bubble)
		if (auto events = GlobalEventManager::GetInstanceWithoutCreate())
			events->SetEvent(EVENT_ELEMENT_BUY_FINISH, EventArgs_Bubble_Menu_Finish{bubble, isBought, 0});
}
}

void FenroElementBuyScript::Open(int elementId, int diamonds, Ref<ActorAI> bubble)
{
	if (Ref<FenroElementBuyScript> window = UIRootCacheManager::GetFunc<FenroElementBuyScript>())
		window->Show(elementId, diamonds, bubble);
}

void FenroElementBuyScript::Show(int elementId, int diamonds, Ref<ActorAI> bubble)
{
	if (mActorAI != bubble)
		Answer(false);
	const bool isFirst = GameManager::GetInstance().GetPlayerPrefs(NoteOf(elementId)) != Bought;
	mBlockID = elementId;
	mDiamond = isFirst ? diamonds / 2 : diamonds;
	mActorAI = bubble;
	mPreferentialObj->SetActive(isFirst);
	mTextureInfo->SetDisplay(elementId);
	const QVGame::ElementItem &row = ElementFactory::GetInstance().KindItem(elementId);
	mLabelName->SetText(LocManager::GetInstance().GetText(ElementFactory::ElementNameLocID(row.mBlockName)));
	mLabelDiamond->SetText(ToText(mDiamond));
}

// The bubble may be gone by the time that the server has taken the diamonds. Then they come back.
void FenroElementBuyScript::OnElementBuyClick()
{
	const GSProto::AwardUnit cost{
		.iType = GSProto::enAwardType_Prop, .iId = GSProto::enPropId_Diamond, .iVal = mDiamond};
	const auto finish = [self = Ref(*this), bubble = mActorAI, element = mBlockID, cost](bool isPaid) {
		if (!isPaid)
			return;
		if (!bubble) {
			ShopFactory::AddResource({cost}, {});
			return;
		}
		GameManager::GetInstance().SetPlayerPrefs(NoteOf(element), Bought);
		if (self && self->mActorAI == bubble) {
			self->Answer(true);
			self->FenroUI::CloseUI();
		} else {
			Tell(bubble, true);
		}
	};
	if (mDiamond > 0)
		ShopFactory::RemoveResource({cost}, finish);
	else
		finish(true);
}

void FenroElementBuyScript::Answer(bool isBought)
{
	Tell(std::exchange(mActorAI, nullptr), isBought);
}

void FenroElementBuyScript::CloseUI()
{
	Answer(false);
	FenroUI::CloseUI();
	ShopSystem::OpenExtraDiamondGift();
}
