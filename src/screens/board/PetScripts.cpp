#include "screens/board/PetScripts.h"

#include "board/TileMapEditorManager.h"
#include "config/CommonTexts.h"
#include "config/LocManager.h"
#include "config/TextOf.h"
#include "core/GlobalEventManager.h"
#include "elements/ElementOperation.h"
#include "elements/Tuvo.h"
#include "elements/TuvoLayer.h"
#include "engine/Text.h"
#include "engine/World.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Sprite.h"
#include "garden/ElementFactory.h"
#include "model/ElementNames.h"
#include "screens/home/NamedElements.h"
#include "screens/home/UIBubblesScript.h"
#include "ui/UITextureInfo.h"

#include <algorithm>

DESCRIBE(FenroPetHouseItemScript, mSpritePet, mLabelLevel, mLabelProgress, mProgressExp, mSpriteGift, mGiftRewardObj,
	mLabelGiftNum, mLockObj, mDetailObj, mLabelPetName, mSpriteBg2, OnFindClick)
DESCRIBE(FenroPetHouseScript, Open, mGrid, mCell, OnItemClick)
DESCRIBE(FenroPetHelpScript, Open, mLabelTitle, mTextureInfo, mTextureInfo1, mTextureInfo2, mTextureInfo3, mLabelDes)

namespace {
constexpr float GiftDelay = 0.1f;

int WaitingGifts(const Tuvo &pet)
{
	return ElementFactory::GetInstance().GetPetLevel(pet.m_BlockId, pet.PetExp()).level - pet.LevelRewardNum() - 1;
}

// Returns the player's pet of this kind; of several, the first that has a present.
Ref<Tuvo> FindPet(int petId)
{
	if (petId <= 0 || !TileMapEditorManager::instance)
		return nullptr;
	Ref<Tuvo> pet;
	for (const Ref<Tuvo> &worker : TuvoLayer::GetInstance().Tuvos())
		if (worker && worker->m_BlockId == petId && (!pet || (WaitingGifts(*pet) <= 0 && WaitingGifts(*worker) > 0)))
			pet = worker;
	return pet;
}
}

void FenroPetHouseItemScript::SetDisplay(int petId)
{
	mPetID = petId;
	const Ref<Tuvo> pet = FindPet(petId);
	mSpritePet->SetSprite("pet" + std::to_string(petId));
	mSpritePet->SetAlpha(pet || petId == 0 ? 1 : 0.35f);
	mSpriteBg2->SetSprite(pet ? "pet_bg01" : "pet_bg00");
	mDetailObj->SetActive(bool(pet));
	mLabelPetName->GetObject().SetActive(bool(pet));
	mLockObj->SetActive(!pet);
	mLockObj->Find("Btn")->SetActive(petId > 0);
	if (pet)
		ShowPet(*pet);
}

void FenroPetHouseItemScript::ShowPet(const Tuvo &pet)
{
	const ElementFactory &elements = ElementFactory::GetInstance();
	const ElementFactory::PetLevel level = elements.GetPetLevel(mPetID, pet.PetExp());
	const bool isGrown = level.exp >= level.need;
	mLabelLevel->SetText(Format(TextOf(CommonText::LevelNumber), level.level));
	mLabelProgress->SetText(isGrown ? TextOf(CommonText::HighestLevel) : ToText(level.exp) + "/" + ToText(level.need));
	mProgressExp->SetValue(isGrown ? 1 : float(level.exp) / level.need);
	mLabelPetName->SetText(TextOf(ElementNameLocID(elements.KindItem(mPetID).mBlockName)));
	if (level.row)
		mSpriteGift->SetSprite(level.row->mRewardIcon);
	const int gifts = WaitingGifts(pet);
	mGiftRewardObj->SetActive(gifts > 0);
	mLabelGiftNum->SetText(ToText(gifts));
}

void FenroPetHouseItemScript::OnFindClick()
{
	FenroPetHelpScript::Open(ElementFactory::GetInstance().PetNoticeID(mPetID));
}

void FenroPetHouseScript::Open()
{
	const auto window = UIRootCacheManager::GetFunc<FenroPetHouseScript>();
	if (!window)
		return;
	for (const Ref<Object> &old : window->mGrid->GetObject().Children())
		DestroyNow(old);
	std::vector<int> pets = ElementFactory::GetInstance().PetIDList();
	pets.push_back(0);
	for (int pet : pets) {
		const Ref<Object> cell = AddChild(window->mGrid->GetObject(), window->mCell);
		cell->SetName(std::to_string(pet));
		cell->SetActive(true);
		cell->Get<FenroPetHouseItemScript>()->SetDisplay(pet);
	}
	window->mGrid->LayOut();
}

void FenroPetHouseScript::CloseUI()
{
	UIBubblesScript::DropMap();
	FenroUI::CloseUI();
}

// Gives the player a present of the touched pet. If he has not found any of the elements drawn for it yet, the present
// stays here.
void FenroPetHouseScript::OnItemClick(const Ref<Object> &gift)
{
	const Ref<FenroPetHouseItemScript> item = gift->GetAbove<FenroPetHouseItemScript>();
	const Ref<Tuvo> pet = item ? FindPet(item->PetID()) : nullptr;
	if (!pet || WaitingGifts(*pet) <= 0)
		return;
	const int taken = pet->LevelRewardNum();
	const auto row = ElementFactory::GetInstance().PetRewardsItem(pet->m_BlockId, taken + 1);
	const std::vector<int> gifts =
		row ? ElementOperation::CalculateProbabilityOutput(row->mReward) : std::vector<int>();
	if (gifts.empty())
		return;
	for (std::size_t i = 0; i < gifts.size(); i++)
		UIBubblesScript::AddBubbles(gifts[i], 1, gift->Position(), UIBubblesScript::BesideWindow, i * GiftDelay);
	pet->SetLevelRewardNum(taken + 1);
	item->SetDisplay(item->PetID());
	GlobalEventManager::GetInstance().SetEvent(EVENT_PET_EVENT, EventArgs_PetEventInfo{PetEvent_Upgrade, Vec3(0), 0});
}

void FenroPetHelpScript::Open(int noticeId)
{
	const auto &notice = ElementFactory::GetInstance().NoticeBoxItem(noticeId);
	const auto window = UIRootCacheManager::GetFunc<FenroPetHelpScript>();
	if (!window || !notice)
		return;
	const LocManager &texts = LocManager::GetInstance();
	window->mLabelTitle->SetText(texts.GetText(notice->mName));
	window->mTextureInfo->SetDisplay(notice->mWindowBg);
	namedElements::Show(window->mTextureInfo1, notice->mLeftElement);
	namedElements::Show(window->mTextureInfo2, notice->mMiddleElement);
	namedElements::Show(window->mTextureInfo3, notice->mRightElement);
	const int lines[] = {notice->mDes, notice->mDes2, notice->mDes3};
	for (std::size_t i = 0; i < window->mLabelDes.size(); i++)
		window->mLabelDes[i]->SetText(texts.GetText(lines[i]));
}
