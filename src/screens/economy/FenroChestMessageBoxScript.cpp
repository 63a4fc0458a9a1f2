#include "screens/economy/FenroChestMessageBoxScript.h"

#include "board/TileMapEdit.h"
#include "board/TileMapEditorManager.h"
#include "config/LocManager.h"
#include "core/GlobalEventManager.h"
#include "engine/Text.h"
#include "engine/World.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "garden/ElementFactory.h"
#include "model/ElementNames.h"
#include "tilemap/OrientedBlock.h"
#include "tutorial/GuideManager.h"
#include "ui/UITextureInfo.h"
#include "windows/enFuncName.h"

#include <utility>

DESCRIBE(FenroChestMessageBoxScript, Open, mTextureInfoChest, mItem, mGrid, mPanel, mOpenBtn, OnOpenChectClick)

namespace {
// Texts with the chest's name in them: the title, and the two lines below.
constexpr std::pair<const char *, int> texts[] = {
	{"Root/Frame/Title/Label", 521}, {"Root/Frame/Label", 61900}, {"Root/Frame/LabelDes", 61901}};
}

void FenroChestMessageBoxScript::OpenTask(Ref<Object> chestObj, const std::vector<int> &elementIdList)
{
	const UIRootCacheManager &windows = UIRootCacheManager::GetInstance();
	if (!windows.IsWindowOpen())
		return Open(chestObj, elementIdList);
	if (!windows.isExistTask(enFuncName_FenroChestMessageBox))
		UIRootCacheManager::OpenTask(enFuncName_FenroChestMessageBox, [=] { Open(chestObj, elementIdList); });
}

void FenroChestMessageBoxScript::Open(Ref<Object> chestObj, const std::vector<int> &elementIdList)
{
	if (Ref<FenroChestMessageBoxScript> window = UIRootCacheManager::GetFunc<FenroChestMessageBoxScript>())
		window->SetDisplay(chestObj, elementIdList);
}

Vec3 FenroChestMessageBoxScript::GetOpenBtn()
{
	const Ref<FenroChestMessageBoxScript> window = UIRootCacheManager::GetFuncNoCreate<FenroChestMessageBoxScript>();
	return window ? window->mOpenBtn->Position() : Vec3(0);
}

void FenroChestMessageBoxScript::SetDisplay(Ref<Object> chestObj, const std::vector<int> &elementIdList)
{
	const Board *board = TheBoard();
	const Piece *chest = board && chestObj ? board->Find(TileMapEdit::PieceOf(*chestObj)) : nullptr;
	mPlace = chest ? chest->area.anchor : Cell{-1, -1};
	isClickBlock = false;
	if (const Ref<OrientedBlock> block = chestObj ? chestObj->GetBelow<OrientedBlock>() : nullptr)
		ShowName(block->m_blockID);
	for (int i = mGrid->GetObject().ChildCount() - 1; i >= 0; i--)
		Destroy(mGrid->GetObject().Child(i));
	for (int element : elementIdList) {
		const Ref<Object> cell = AddChild(mGrid->GetObject(), *mItem);
		cell->SetActive(true);
		cell->GetBelow<UITextureInfo>()->SetDisplay(element);
	}
	mGrid->LayOut();
	mPanel->Get<ScrollView>()->ResetPosition();
	CallLater<&FenroChestMessageBoxScript::OnCheckGuide>(0.5f);
}

void FenroChestMessageBoxScript::OnCheckGuide()
{
	GuideManager::GuideJumpStep(enGuide_GuideOpenChest, 5);
}

void FenroChestMessageBoxScript::ShowName(int element)
{
	mTextureInfoChest->SetDisplay(element);
	const auto &row = ElementFactory::GetInstance().ElementItem(element);
	if (!row)
		return;
	const LocManager &language = LocManager::GetInstance();
	const std::string name = language.GetText(ElementNameLocID(row->mBlockName));
	for (const auto &[path, text] : texts)
		if (const Ref<Object> label = GetObject().Find(path))
			label->Get<Label>()->SetText(Format(language.GetText(text), name));
}

void FenroChestMessageBoxScript::OnOpenChectClick()
{
	isClickBlock = true;
	Close();
}

// Opens the chest after the box has closed, so that the player sees it. The chest is looked up before, as the base
// class may already open the next window.
void FenroChestMessageBoxScript::OnCloseAnimation()
{
	CancelAllCalls();
	const bool isWanted = std::exchange(isClickBlock, false) && TheBoard();
	const Ref<Object> chest = isWanted ? TileMapEditorManager::instance->Elements()->GetBlock(mPlace) : nullptr;
	FenroUI::OnCloseAnimation();
	if (chest)
		GlobalEventManager::GetInstance().SetEvent(EVENT_CLICK_BLOCK_CONFIRM_OK, chest);
	GuideManager::GuideJumpStep(enGuide_GuideOpenChest, 7);
}
