#include "screens/economy/CoinInfoPanel.h"

#include "board/AreaProgress.h"
#include "board/BlockDescription.h"
#include "board/BoardHints.h"
#include "board/BoardView.h"
#include "board/TileMapEdit.h"
#include "board/TileMapEditorManager.h"
#include "config/AwardList.h"
#include "config/Currencies.h"
#include "config/ItemFactory.h"
#include "config/PlayerFactory.h"
#include "config/TextOf.h"
#include "core/GlobalEventManager.h"
#include "core/NumberLists.h"
#include "elements/CustomerOrders.h"
#include "engine/Camera.h"
#include "engine/Text.h"
#include "engine/World.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "garden/ElementFactory.h"
#include "garden/rules/Search.h"
#include "model/OwnPlayer.h"
#include "model/OwnedItems.h"
#include "screens/economy/CoinInfoPanelSgl.h"
#include "screens/economy/FenroMarketScript.h"
#include "screens/economy/FunctionItemScript.h"
#include "tutorial/ShownMove.h"
#include "ui/UITextureInfo.h"
#include "windows/HomeScreen.h"
#include "windows/SampleTipsSgl.h"
#include "windows/enFuncName.h"

#include <algorithm>

DESCRIBE(CoinInfoPanel, mLabelTips, mLabelLv, mProgressBar, mTextureInfo, mFunctionOpenItemPrefab, mSourceGrid,
	mUseGrid, Close)

namespace {
constexpr int NotOpenYet = 1814, DropsFloatBy = 93015; // numbers of texts

struct ItemDescription {
	std::string picture, sources, uses;
	int name = 0;
};

ItemDescription Describe(int item)
{
	const ItemFactory &items = ItemFactory::GetInstance();
	if (const auto &row = items.GetItem(item))
		return {row->mSmallArtID, row->mSource, row->mUseFunction, row->mNameLocID};
	if (const auto &row = items.GetEquipItemByID(item))
		return {row->mUIArtID, row->mSource, row->mUseFunction, row->mEquipNameLoc};
	return {};
}

// How many the player can have; 0 where there is no limit.
int LimitOf(int item)
{
	const RecordRef<PlayInfoData> profile = OwnProfile();
	if (!profile)
		return 0;
	return item == CounterItem::Gold ? profile->mGoldMax : item == 1043 ? profile->mIronMax : 0;
}

void ShowLine(int text)
{
	SampleTipsSgl::Open(TextOf(text));
}

// Moves the view to the first closed area of a list that still has a marker.
Ref<Object> ShowClosedLand(const std::string &areas)
{
	for (const std::string &area : Split(areas, '#'))
		if (Ref<Object> mark = FindObject("unlock_" + area)) {
			GlobalEventManager::GetInstance().SetEvent(EVENT_EDIT_MAP_CAMERA_FOCUS_ON, mark);
			return mark;
		}
	ShowLine(enLanguage::KEY_WEAPON_5_USE_DESC);
	return nullptr;
}

// Returns how many elements have to be combined at once, for a place that asks for nothing else, such as "601#5|602#5".
// Returns 0 for all others.
int TogetherAtOnce(int iFunctionID)
{
	const auto &place = PlayerFactory::GetInstance().GetFunctionOpenItem(iFunctionID);
	const std::vector<std::string> kinds = Split(place ? place->mFindElements : "", '|');
	const std::vector<int> first = kinds.size() > 1 ? Global::SplitToIntArray(kinds[0], '#') : std::vector<int>();
	return first.size() == 2 ? first[1] : 0;
}

Ref<Object> ShowOnBoard(const std::string &elements)
{
	const Ref<Object> block = BoardHints::GetInstance().FindBlockTarget(elements);
	if (!block)
		ShowLine(enLanguage::KEY_WEAPON_6_USE_DESC);
	return block;
}

// Shows how to combine plants that will bear berries. Returns false when there are no such plants, or while berries lie
// ready to be taken.
bool ShowBerriesToGrow()
{
	constexpr int plantInFruit = 854, ready[] = {741, 855, plantInFruit};
	const Board *board = TheBoard();
	return board && std::ranges::none_of(ready, [&](int element) { return FindOpen(*board, element) != 0; }) &&
		   ShownMove::Show(plantInFruit);
}

bool LacksBerries(int shop)
{
	constexpr int berries = 5001;
	const auto order = CustomerOrders::CustomerOrder(shop);
	const auto row = ElementFactory::GetInstance().ElementProduceItem(order ? order->iOrderID : 0);
	return row && std::ranges::any_of(ReadAwardList(row->mNeedMaterial), [](const Award &needed) {
		return needed.id == berries && OwnedItems::CountOf(berries) < needed.value;
	});
}

// Returns the shop in which an order can go on: one with goods that lie ready, with a customer who can be served or who
// tells what is missing, or else one that is at work. 0 when berries have to be found first.
int ShopToVisit()
{
	using Orders = CustomerOrders;
	for (const auto state : {Orders::FenroOrderState_Finish, Orders::FenroOrderState_Ready,
			 Orders::FenroOrderState_NoWork, Orders::FenroOrderState_Cooking})
		for (int shop : ElementFactory::GetInstance().ShopOrderIDs())
			if (const auto order = Orders::ShopOrderState(shop);
				order && order->mCurrentElement > 0 && order->mType == state)
				return state == Orders::FenroOrderState_NoWork && LacksBerries(shop) ? 0 : order->mCurrentElement;
	return 0;
}
}

void CoinInfoPanel::Open(int iItemID, bool isMoreTips, int curNum)
{
	const ItemDescription item = Describe(iItemID);
	mTextureInfo->SetDisplay(item.picture);
	mLabelTips->SetText(isMoreTips ? OwnedItems::TooLittleOf(item.name) : TextOf(item.name));

	const int count = curNum != 0 ? curNum : OwnedItems::CountOf(iItemID), limit = LimitOf(iItemID);
	mLabelLv->SetText(limit > 0 ? Format("{0}/{1}", count, limit) : ToText(count));
	mProgressBar->SetValue(limit > 0 ? float(count) / limit : 0);

	InstantiateFunctionItem(item.sources, *mSourceGrid);
	InstantiateFunctionItem(item.uses, *mUseGrid);
	// If there is only one list, it stands in the middle.
	constexpr float upper = 2, lower = -116, middle = (upper + lower) / 2;
	Object &sources = *mSourceGrid->GetObject().Parent(), &uses = *mUseGrid->GetObject().Parent();
	const bool areBoth = sources.IsActive() && uses.IsActive();
	sources.SetLocalPosition({0, areBoth ? upper : middle, 0});
	uses.SetLocalPosition({0, areBoth ? lower : middle, 0});
}

void CoinInfoPanel::InstantiateFunctionItem(std::string_view functions, Grid &grid)
{
	for (const Ref<Object> &old : grid.GetObject().Children())
		Destroy(old);
	bool isEmpty = true;
	for (const std::string &function : Split(functions, '#')) {
		Ref<Object> entry = AddChild(grid.GetObject(), mFunctionOpenItemPrefab);
		if (entry->Get<FunctionItemScript>()->SetDisplay(TryReadInt(function).value_or(0)))
			isEmpty = false;
		else
			DestroyNow(entry);
	}
	grid.LayOut();
	grid.GetObject().Parent()->SetActive(!isEmpty);
}

void CoinInfoPanel::Close()
{
	CoinInfoPanelSgl::PopHidden();
}

Ref<Object> CoinInfoPanel::JumpToFunction(int iFunctionID)
{
	ShownMove::ClearTheView();
	const auto &function = PlayerFactory::GetInstance().GetFunctionOpenItem(iFunctionID);
	switch (iFunctionID) {
	case 6: // the board itself
		break;
	case 9:
		OpenWindow(enFuncName_FenroMarket);
		break;
	case 10:
		OpenWindow(enFuncName_FenroStore);
		break;
	case 17:
		return function ? ShowClosedLand(function->mFindElements) : nullptr;
	case 25:
		OpenWindow(enFuncName_NoticeSuperFenro);
		break;
	case 35:
		OpenWindow(enFuncName_FenroSetUp);
		break;
	case 37:
		if (!homeScreen::PointAtMaps())
			OpenWindow(enFuncName_FenroStaytuned);
		break;
	case 205: // drops of water, which come by themselves
		ShowLine(DropsFloatBy);
		break;
	case 206: // what is bought for gold
		FenroMarketScript::Open(FenroMarket_Material);
		break;
	case 162: // an order: the shop in which one can go on, or else plants with berries
		if (const int shop = ShopToVisit())
			return ShowOnBoard(ToText(shop));
		return ShowOnBoard(function->mFindElements);
	case 150: // berries: first from plants, as a bush also needs a worker who picks them
		if (ShowBerriesToGrow())
			break;
		[[fallthrough]];
	default:
		return function ? ShowOnBoard(function->mFindElements) : nullptr;
	}
	return nullptr;
}

void CoinInfoPanel::ShowTask(int iFunctionID, int wanted)
{
	const int together = TogetherAtOnce(iFunctionID);
	if (wanted ? ShownMove::Show(wanted) : together && ShownMove::ShowGathering(together))
		return;
	const Ref<Object> shown = JumpToFunction(iFunctionID);
	if (!shown || together)
		return;
	// If the element only waits to be combined, a tap on it would do nothing.
	const int element = TileMapEdit::GetBlockId(*shown);
	const ElementFactory &elements = ElementFactory::GetInstance();
	if (!wanted || !elements.IsCanCombine(element) || elements.KindItem(element).mIsDevourer > 0)
		ShownMove::ShowTap(*shown);
}

// A finger points at the button that opens the land. Until there is a button, the player sees what is missing on the
// sign over the land; a tap there leads to where he can find it.
void CoinInfoPanel::ShowLand(int area)
{
	ShownMove::ClearTheView();
	const Ref<Object> mark = FindObject("unlock_" + ToText(area));
	const Ref<AreaProgress> progress = mark ? mark->GetBelow<AreaProgress>() : nullptr;
	const Board *board = TheBoard();
	const std::vector<Cell> cells = board ? board->GetLand().CellsOf(area) : std::vector<Cell>();
	if (cells.empty() || (progress && progress->OpenButton())) {
		if (ShowClosedLand(ToText(area)))
			ShownMove::ShowTap(*mark);
		return;
	}
	const Land &land = board->GetLand();
	const Cell middle = cells[cells.size() / 2];
	if (mark && land.IsInMist(area))
		return BoardHints::GetInstance().PointAt(*mark);
	const Vec2 seen(boardView::Eye()->WorldToViewport(boardView::PlaceOf(land, middle)));
	GlobalEventManager::GetInstance().SetEvent(EVENT_EDIT_MAP_CAMERA_FOCUS_ON, seen - Vec2(0.5f));
	ShowClickDes(ElementFactory::GetInstance().KindItem(area).mOnClickDes, area);
}

void CoinInfoPanel::ExecuteJumpToFunction()
{
	const int waiting = std::exchange(*pendingJump, -1);
	if (waiting > 0)
		JumpToFunction(waiting);
}

bool CoinInfoPanel::isFuncitonOpen(int functionOpenID, bool isTips)
{
	enum { Closed = 0, FromLevel = 3 };
	const auto &function = PlayerFactory::GetInstance().GetFunctionOpenItem(functionOpenID);
	const std::vector<int> condition = Global::SplitToIntArray(function ? function->mOpenCondition : "", '#');
	if (condition.size() < 2)
		return true;
	if (condition[0] == Closed) {
		if (isTips)
			SampleTipsSgl::Open(Format(TextOf(NotOpenYet), TextOf(function->mFunctionNameLoc)));
		return false;
	}
	const RecordRef<PlayInfoData> profile = OwnProfile();
	if (condition[0] != FromLevel || !profile || profile->mPlayerLevel >= condition[1])
		return true;
	if (isTips)
		OpenWindow(enFuncName_Tuvo_FunctionLockPanel, {functionOpenID, condition[1]});
	return false;
}
