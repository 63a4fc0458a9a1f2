#include "board/BlockDescription.h"

#include "board/BoardHints.h"
#include "board/BoardLife.h"
#include "board/GameElements.h"
#include "board/PurchaseBlock.h"
#include "board/Reached.h"
#include "board/TileClouds.h"
#include "board/TileMapEdit.h"
#include "board/TileMapEditorManager.h"
#include "config/PlayerFactory.h"
#include "config/TextOf.h"
#include "core/NumberLists.h"
#include "engine/PerRun.h"
#include "engine/Text.h"
#include "garden/BoardCounters.h"
#include "garden/ElementFactory.h"
#include "garden/MapLimits.h"
#include "garden/OpenMap.h"
#include "garden/rules/Search.h"
#include "model/ElementNames.h"
#include "tilemap/OrientedBlock.h"
#include "ui/TileMapSampleTipsSgl.h"
#include "windows/SampleTipsSgl.h"
#include "windows/UIRootCacheManager.h"
#include "windows/enFuncName.h"

namespace {
enum DescriptionKind { Notice, Window, NextCombination, NoticeWithIcons };

// Returns the notice about sick land. Each map has its own, because something else heals the land there.
int SickLandNotice()
{
	constexpr int home = 7, island = 23, festival = 24;
	return OpenMap::IsMainGame() ? home : OpenMap::IsActivityMap() ? festival : island;
}

// Opens the window with what closed land asks for: its elements, and its level if the player has not reached that.
void TellWhatIsMissing(int land)
{
	const Ref<OrientedBlock> rule = GameElements::Template(land);
	OpenWindow(
		enFuncName_UnLockFenroTip, {rule ? rule->m_UnlockBlockId : std::vector<int>(),
									   rule && rule->m_UnlockLevel > reached::Level() ? rule->m_UnlockLevel : 0});
}

PerRun<std::string> lastSaid;
PerRun<bool> isAnswered = false; // whether the running tap has opened a notice

void Say(const std::string &text)
{
	lastSaid = text;
	isAnswered = true;
	SampleTipsSgl::Open(text);
}

// Shows the name of an element, and its description if it has one. For elements that do nothing when they are tapped.
void SayWhatItIs(const QVGame::ElementItem &row)
{
	const std::string name = TextOf(ElementNameLocID(row.mBlockName)), description = TextOf(row.mBlockDes);
	if (!name.empty())
		Say(description.empty() ? name : name + "\n" + description);
}

// Tells what a closed area still needs: elements and a level, or magic sticks.
void DescribeArea(int area)
{
	constexpr int waysToSticks = 55;                               // in the table "FunctionOpen"
	constexpr int whatSticksAreFor = 90018, whatGivesMore = 90019; // texts
	const Ref<OrientedBlock> rule = GameElements::Template(area);
	// On a festival's map, an area can lie in mist and still need its element, which may have left the board again.
	if (TileMapEditorManager::instance->GetBoard()->GetLand().IsInMist(area) && TileClouds::IsBlockCanUnlock(area)) {
		if (rule && BoardCounters::GetInstance().Get(eP_MagicStick) >= rule->m_UnlockRequireMagicStick)
			return; // nothing is missing: the button opens it
		const auto &sticks = PlayerFactory::GetInstance().GetFunctionOpenItem(waysToSticks);
		if (sticks)
			Say(TextOf(
				BoardHints::GetInstance().FindBlockTarget(sticks->mFindElements) ? whatGivesMore : whatSticksAreFor));
	} else if (rule && rule->m_UnlockLevel >= MapLimits::LevelLock()) {
		OpenWindow(enFuncName_FenroStaytuned);
	} else {
		ShowClickDes(ElementFactory::GetInstance().KindItem(area).mOnClickDes, area);
	}
}
}

void ShowClickDes(const std::string &text, int blockId)
{
	const std::vector<int> numbers = Global::SplitToIntArray(text, '#');
	if (numbers.size() < 2)
		return;
	const ElementFactory &elements = ElementFactory::GetInstance();
	switch (numbers[0]) {
	case Notice: { // a text, in which {0} is the level that opens closed land
		const Ref<OrientedBlock> rule = GameElements::Template(blockId);
		return Say(Format(TextOf(numbers[1]), rule ? rule->m_UnlockLevel : 0));
	}
	case Window:
		if (const auto &notice = elements.NoticeBoxItem(numbers[1]))
			UIRootCacheManager::OpenBlockUI(notice->mFunc, notice->mID, blockId);
		return;
	case NextCombination:
		if (const auto &row = elements.ElementItem(numbers[1]); row && row->mTypeId <= 0)
			OpenWindow(enFuncName_FenroStaytuned);
		else
			TellWhatIsMissing(blockId);
		return;
	case NoticeWithIcons:
		if (numbers.size() >= 4)
			TileMapSampleTipsSgl::Open(FormatList(
				TextOf(numbers[1]), {"<" + std::to_string(numbers[2]) + ">", "<" + std::to_string(numbers[3]) + ">"}));
		return;
	}
}

void DescribeBlock(Object &block)
{
	const Ref<TileMapEditorManager> manager = TileMapEditorManager::instance;
	const Board &board = *manager->GetBoard();
	const PieceId piece = TileMapEdit::PieceOf(block);
	const Land &land = board.GetLand();
	const Cell cell = board.Find(piece)->area.anchor;
	if (!land.IsUnlocked(cell) || !land.IsHealed(cell))
		return; // clouds lie over it
	const Land::Patch &ground = land.At(cell);
	manager->Elements()->PlayScaleEffect(block);
	const int kind = elementId::KindOf(TileMapEdit::GetBlockId(block));
	if (ground.fog == 0) {
		const QVGame::ElementItem &row = ElementFactory::GetInstance().KindItem(kind);
		return row.mOnClickDes.empty() && !boardLife::AnswersTap(block) ? SayWhatItIs(row)
																		: ShowClickDes(row.mOnClickDes, kind);
	}
	if (ground.fog > 1)
		return PurchaseBlock::OfferLand(ground.fog);
	if (Ref<Object> holder = manager->Elements()->BlockOf(WhatHoldsFog(board, piece))) {
		BoardHints::GetInstance().PointAt(*holder);
		Say(TextOf(enLanguage::KEY_CLEAR_BESIDE));
	}
}

void DescribeLand(Cell cell, std::optional<Vec3> finger)
{
	if (const int area = TileMapEditorManager::instance->Clouds()->CloudBlocksClicked(cell, finger))
		return DescribeArea(area);
	const Board &board = *TileMapEditorManager::instance->GetBoard();
	const Land &land = board.GetLand();
	if (land.IsUnlocked(cell) && !land.IsHealed(cell))
		OpenWindow(enFuncName_FenroLandcape, {SickLandNotice()});
	else if (land.IsUnlocked(cell) && land.At(cell).fog > 1 && !board.At(cell))
		PurchaseBlock::OfferLand(land.At(cell).fog);
}

void HideDescription()
{
	const Ref<SampleTipsScript> notice = SampleTipsSgl::GetOpen();
	if (notice && notice->Context() == *lastSaid)
		SampleTipsSgl::Hidden();
}

void DescribeAnew(const std::function<void()> &tap)
{
	isAnswered = false;
	tap();
	if (!*isAnswered)
		HideDescription();
}
