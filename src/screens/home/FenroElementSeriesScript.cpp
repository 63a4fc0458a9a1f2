#include "screens/home/FenroElementSeriesScript.h"

#include "config/LocManager.h"
#include "config/TextOf.h"
#include "engine/Device.h"
#include "engine/World.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Sprite.h"
#include "garden/ElementFactory.h"
#include "garden/FoundElements.h"
#include "garden/OpenMap.h"
#include "model/ElementNames.h"
#include "screens/home/ElementSeriesSmallItemScript.h"
#include "tutorial/GuideManager.h"
#include "ui/UITabList.h"

#include <algorithm>

DESCRIBE(FenroElementSeriesItemScript, mLabelSeriesName, mGrid, mCell, mSpriteBg)
DESCRIBE(MESeriesTypeScript, mGrid, mRow)
DESCRIBE(
	SeriesShopTypeScript, mLabelShopName, mLabelShopDes, mShopDetailItem, mItem, mGrid, mSeriesItem, OnShopTypeClick)
DESCRIBE(FenroElementSeriesScript, Open, mShopObj, mContextObjs, mTabList)

namespace {
enum Series { FenroSeriesType_Shop = 1, FirstOfHome = 2, FirstOfIsland = 11, Pages = 6 };

constexpr int SeriesNotOpenYet = 457; // the number of a text
constexpr int FirstTitle = 93100;     // the title of a series is the text with this number plus the series' own number
constexpr int HeadHeight = 60;        // the height of a chain's title
constexpr int RowHeight = 125;
constexpr int Gap = 10;

// The pictures on the tabs. The chosen tab's has a 2 at the end of its name.
const std::map<int, std::string> seriesIconDic = {{1, "shangdian"}, {2, "huaduo"}, {3, "niao"}, {4, "jianzhu"},
	{5, "pangxie"}, {6, "qianbi"}, {11, "beike"}, {12, "conglin"}, {13, "denglong"}, {14, "tangguo"}, {15, "shicai"},
	{16, "niao"}, {17, "fubenDao"}};

std::string NameOf(const QVGame::ElementItem &element)
{
	return TextOf(ElementNameLocID(element.mBlockName));
}
}

void FenroElementSeriesItemScript::SetDisplay(const Elements &elements)
{
	for (const auto &old : std::exchange(mCells, {}))
		DestroyNow(old->GetObject());
	const int count = elements.size();
	if (count > 0)
		mLabelSeriesName->SetText(
			elements[0]->mElementTypeName > 0 ? TextOf(elements[0]->mElementTypeName) : NameOf(*elements[0]));
	for (int i = 0; i < count; i++) {
		const Ref<Object> cell = AddChild(mGrid->GetObject(), *mCell);
		cell->SetActive(true);
		mCells.push_back(cell->Get<ElementSeriesSmallItemScript>());
		mCells.back()->SetDisplay(elements[i]->mBlockID, false);
	}
	LayOut();
}

void FenroElementSeriesItemScript::LayOut()
{
	mGrid->LayOut();
	const int columns = std::max(1, mGrid->columns), rows = (int(mCells.size()) + columns - 1) / columns;
	iHeight = rows * RowHeight + HeadHeight;
	mSpriteBg->SetHeight(rows * RowHeight + Gap);
	for (int i = 0; i < int(mCells.size()); i++) {
		const bool leadsOn = ElementFactory::GetInstance().KindItem(mCells[i]->ElementID()).mNextId > 0;
		mCells[i]->ShowArrow(leadsOn && (i + 1) % columns != 0 && i + 1 < int(mCells.size()));
	}
}

void FenroElementSeriesItemScript::UpdateData()
{
	for (const auto &cell : mCells)
		cell->UpdateData();
}

bool FenroElementSeriesItemScript::isHaveNewElement() const
{
	return std::ranges::any_of(mCells, [](const auto &cell) { return cell->IsNewElement(); });
}

void MESeriesTypeScript::SetDisplay(int series)
{
	GetObject().SetActive(true); // an inactive page does not know the shape of the screen
	for (const auto &chain : ElementFactory::GetInstance().GetElementItemListBySeriesType(series)) {
		const Ref<Object> row = AddChild(*mGrid, *mRow);
		row->SetActive(true);
		mRows.push_back(row->Get<FenroElementSeriesItemScript>());
		mRows.back()->SetDisplay(chain);
	}
	LayOut();
}

void MESeriesTypeScript::LayOut()
{
	mHeight = 0;
	for (const auto &row : mRows) {
		row->LayOut();
		row->GetObject().SetLocalPosition({0, -mHeight, 0});
		mHeight += row->Height() + Gap;
	}
}

void MESeriesTypeScript::UpdateData()
{
	LayOut();
	GetObject().GetBelow<ScrollView>(true)->ResetPosition();
	for (const auto &row : mRows)
		row->UpdateData();
}

bool MESeriesTypeScript::isHaveNewElement() const
{
	return std::ranges::any_of(mRows, [](const auto &row) { return row->isHaveNewElement(); });
}

// Scrolls to the first row with something new, unless that is in view.
void MESeriesTypeScript::MoveRed()
{
	const auto news = std::ranges::find_if(mRows, [](const auto &row) { return row->isHaveNewElement(); });
	if (news == mRows.end())
		return;
	const Ref<ScrollView> view = GetObject().GetBelow<ScrollView>();
	const float seen = view->GetObject().Get<Panel>()->clipSize.y;
	const float below = -(*news)->GetObject().LocalPosition().y;
	const float up = below + (*news)->Height() <= seen ? 0 : std::min(below, mHeight - seen);
	view->ResetPosition();
	view->SpringTo(view->Position() + Vec2(0, up));
}

void SeriesShopTypeScript::SetDisplay()
{
	for (const Ref<Object> &old : mGrid->GetObject().Children())
		DestroyNow(old);
	int first = 0;
	for (const auto &shop : ElementFactory::GetInstance().GetElementItemListBySeriesType(FenroSeriesType_Shop)) {
		if (shop.empty())
			continue;
		const int id = shop.back()->mBlockID;
		elementDic[id] = shop;
		first = first == 0 ? id : first;
		const Ref<Object> cell = AddChild(mGrid->GetObject(), *mItem);
		cell->SetActive(true);
		const auto item = cell->Get<ElementSeriesSmallItemScript>();
		item->SetDisplay(id, false, true);
		const bool isLocked = FoundElements::IsElementLocked(id);
		item->SetAlpha(isLocked ? 0.5f : 1);
		if (isLocked && iUnLockingShopID == 0)
			iUnLockingShopID = id;
	}
	mGrid->LayOut();
	SetShopDetail(first);
	CheckHaveUnLock();
}

void SeriesShopTypeScript::SetShopDetail(int iElementID)
{
	const auto &row = ElementFactory::GetInstance().ElementItem(iElementID);
	if (!row)
		return;
	const LocManager &texts = LocManager::GetInstance();
	const bool isLocked = FoundElements::IsElementLocked(iElementID);
	const bool isNext = isLocked && iElementID == iUnLockingShopID;
	mLabelShopName->SetText(NameOf(*row));
	mShopDetailItem->SetDisplay(iElementID, false, true);
	mSeriesItem->GetObject().SetActive(isNext || HasAward(iElementID));
	if (isNext || HasAward(iElementID))
		mSeriesItem->SetDisplay(elementDic[iElementID]);
	mLabelShopDes->SetText(isNext ? "" : texts.GetText(isLocked ? SeriesNotOpenYet : row->mBlockDes));
	for (const auto &cell : mGrid->GetObject().GetAllBelow<ElementSeriesSmallItemScript>())
		cell->SetSelectState(cell->ElementID() == iElementID);
}

void SeriesShopTypeScript::OnShopTypeClick(const Ref<Object> &cell)
{
	if (const auto item = cell ? cell->GetAbove<ElementSeriesSmallItemScript>() : nullptr)
		SetShopDetail(item->ElementID());
}

bool SeriesShopTypeScript::HasAward(int shop) const
{
	const auto elements = elementDic.find(shop);
	return elements != elementDic.end() && std::ranges::any_of(elements->second, [](const auto &element) {
		return FoundElements::CanGetElementAward(element->mBlockID);
	});
}

bool SeriesShopTypeScript::CheckHaveUnLock()
{
	for (const auto &cell : mGrid->GetObject().GetAllBelow<ElementSeriesSmallItemScript>())
		cell->SetTipState(HasAward(cell->ElementID()));
	return isHaveUnLock();
}

bool SeriesShopTypeScript::isHaveUnLock() const
{
	return std::ranges::any_of(elementDic, [this](const auto &shop) { return HasAward(shop.first); });
}

void FenroElementSeriesScript::Open()
{
	if (GuideManager::GetInstance().HidesMapScreen())
		return;
	if (const auto window = UIRootCacheManager::GetFunc<FenroElementSeriesScript>())
		window->_Open();
}

void FenroElementSeriesScript::OnCreated()
{
	ThisDevice().screenSizeChanged.Add(Bind<&FenroElementSeriesScript::OnScreenTurned>(this));
}

void FenroElementSeriesScript::OnDestroyed()
{
	ThisDevice().screenSizeChanged.Remove(Bind<&FenroElementSeriesScript::OnScreenTurned>(this));
}

// Rearranges the pages in the next frame: by then the grids have changed their columns, on which the heights of the
// rows depend.
void FenroElementSeriesScript::OnScreenTurned()
{
	CallLater<&FenroElementSeriesScript::LayOut>(0);
}

void FenroElementSeriesScript::LayOut()
{
	for (const auto &page : mContextObjs)
		page->LayOut();
}

void FenroElementSeriesScript::_Open()
{
	const bool isIsland = OpenMap::IsInstanceGame();
	const int first = isIsland ? int(FirstOfIsland) : int(FenroSeriesType_Shop);
	if (!std::exchange(isInited, true)) {
		std::vector<int> tabs;
		for (int series = first; series < first + Pages; series++)
			if (!ElementFactory::GetInstance().GetElementItemListBySeriesType(series).empty())
				tabs.push_back(series);
		const int firstPage = isIsland ? int(FirstOfIsland) : int(FirstOfHome);
		for (int i = 0; i < int(mContextObjs.size()) && firstPage + i < first + Pages; i++)
			mContextObjs[i]->SetDisplay(firstPage + i);
		mTabList->SetTabList(tabs);
	} else {
		for (const auto &page : mContextObjs)
			page->UpdateData();
	}
	if (!isIsland)
		mShopObj->SetDisplay();
	mTabList->SetDisplay(
		isIsland ? int(FirstOfIsland) : int(FirstOfHome), Bind<&FenroElementSeriesScript::OnTabStateChange>(this));
	ShowRed();
}

void FenroElementSeriesScript::OnTabStateChange(UITabListItem &tab, bool bSelected)
{
	const auto icon = seriesIconDic.find(tab.mIndex);
	tab.mTitle->SetText(TextOf(FirstTitle + tab.mIndex));
	tab.mSprite->SetSprite(bSelected ? "side_tab_on" : "side_tab");
	if (icon != seriesIconDic.end())
		tab.mSpriteIcon->SetSprite(icon->second + (bSelected ? "2" : ""));
	if (const Ref<Object> red = tab.GetObject().Find("Red"))
		red->SetActive(!bSelected);
	if (!bSelected)
		return;
	const int firstPage = tab.mIndex >= FirstOfIsland ? int(FirstOfIsland) : int(FirstOfHome);
	mShopObj->GetObject().SetActive(tab.mIndex == FenroSeriesType_Shop);
	for (int i = 0; i < int(mContextObjs.size()); i++)
		mContextObjs[i]->GetObject().SetActive(firstPage + i == tab.mIndex);
}

void FenroElementSeriesScript::SetRedState()
{
	if (const auto window = UIRootCacheManager::GetFuncNoCreate<FenroElementSeriesScript>())
		window->ShowRed();
}

void FenroElementSeriesScript::ShowRed()
{
	for (const Ref<UITabListItem> &tab : mTabList->mListItem) {
		const int series = tab->mIndex;
		const int page = series - (series >= FirstOfIsland ? int(FirstOfIsland) : int(FirstOfHome));
		const bool isNew = series == FenroSeriesType_Shop
							   ? mShopObj->isHaveUnLock()
							   : page >= 0 && page < int(mContextObjs.size()) && mContextObjs[page]->isHaveNewElement();
		tab->GetObject().Find("Red/SpriteRed")->SetActive(isNew);
	}
	mShopObj->CheckHaveUnLock();
}
