#include "screens/home/FenroTaskInfoScript.h"

#include "board/GameElements.h"
#include "board/Reached.h"
#include "config/AwardList.h"
#include "config/LocManager.h"
#include "config/PlayerFactory.h"
#include "config/TextOf.h"
#include "engine/Text.h"
#include "engine/World.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "garden/ElementFactory.h"
#include "screens/economy/CoinInfoPanel.h"
#include "screens/home/ElementSeriesSmallItemScript.h"
#include "screens/home/FenroTaskItemScript.h"
#include "screens/home/RewardCells.h"
#include "tilemap/OrientedBlock.h"
#include "ui/UIRichText.h"
#include "ui/VornBagItemScript.h"

#include <algorithm>

DESCRIBE(FenroTaskInfoScript, Open, mBagItem, mLabelName, mLabelNum, mRewardObj, mRewardGrid, mPanel, mItemObj,
	mBottomGrid, mLabelDes, mFind, OnFindClick)

namespace {
constexpr int ClosedLand = 17; // a row of the table "FunctionOpen"
constexpr int OpensAtLevel = 61402;
constexpr float ChainWidth = 590, CellWidth = 68;
constexpr Color Wine = {159 / 255.f, 72 / 255.f, 72 / 255.f, 1};
}

void FenroTaskInfoScript::Open(int iAchievementID, int iCurProgress)
{
	const auto &row = PlayerFactory::GetInstance().GetAchievementItem(iAchievementID);
	if (!row)
		return;
	if (Ref<FenroTaskInfoScript> window = UIRootCacheManager::GetFunc<FenroTaskInfoScript>())
		window->Show(*row, iCurProgress);
}

void FenroTaskInfoScript::Show(const QVGame::AchievementItem &row, int iCurProgress)
{
	const LocManager &texts = LocManager::GetInstance();
	mFunction = row.mFunctionJump;
	mLand = mFunction == ClosedLand ? row.mProgressConditions : 0;
	const std::vector<Award> wanted = ReadAwardList(row.mFindElement);
	mWanted = wanted.empty() ? 0 : wanted[0].id;
	FenroTaskItemScript::ShowIcon(*mBagItem, row);
	mLabelNum->SetText(ToText(iCurProgress) + "/" + ToText(row.mMaxProgress));
	mLabelName->SetText(texts.GetText(row.mAchievementTitleID));
	mFind->SetActive(iCurProgress < row.mMaxProgress);
	rewardCells::Show(*mRewardGrid, mRewardObj, row.mReward);

	const bool isTold = row.mAchievementDesID != 0;
	mLabelDes->GetObject().SetActive(isTold);
	mPanel->SetActive(!isTold);
	if (isTold)
		mLabelDes->Set(LevelOfLand() + texts.GetText(row.mAchievementID == AccountTask ? int(enLanguage::KEY_STR_1101)
																					   : row.mAchievementDesID),
			Wine);
	else
		ShowSeries(row.mFindElement);
}

// Returns the line that says at which level the land opens; empty when the player has reached it.
std::string FenroTaskInfoScript::LevelOfLand() const
{
	const Ref<OrientedBlock> land = mLand ? GameElements::Template(mLand) : nullptr;
	return land && land->m_UnlockLevel > reached::Level() ? Format(TextOf(OpensAtLevel), land->m_UnlockLevel) + "\n"
														  : "";
}

// Shows all elements of the chain, so that the player sees what it begins with. Short chains are shown larger.
void FenroTaskInfoScript::ShowSeries(const std::string &wanted)
{
	for (const Ref<Object> &old : mBottomGrid->GetObject().Children())
		DestroyNow(old);
	const std::vector<Award> awards = ReadAwardList(wanted);
	const ElementFactory &elements = ElementFactory::GetInstance();
	const auto chain = elements.GetElementItemListByType(awards.empty() ? 0 : elements.KindItem(awards[0].id).mTypeId);
	const float place = std::min(ChainWidth / std::max<std::size_t>(chain.size(), 1), 92.f);
	for (const auto &element : chain) {
		const Ref<Object> cell = AddChild(mBottomGrid->GetObject(), mItemObj);
		cell->SetLocalScale(Vec3(place / CellWidth));
		cell->Get<ElementSeriesSmallItemScript>()->SetDisplay(element->mBlockID, element != chain.back());
	}
	mBottomGrid->cell.x = place;
	mBottomGrid->LayOut();
}

void FenroTaskInfoScript::OnFindClick()
{
	if (mLand)
		CoinInfoPanel::ShowLand(mLand);
	else
		CoinInfoPanel::ShowTask(mFunction, mWanted);
}
