#pragma once

#include "records/qv_element.h"
#include "windows/FenroUI.h"

#include <map>
#include <vector>

class ElementSeriesSmallItemScript;
class Grid;
class Label;
class ScrollView;
class Sprite;
class UITabList;
class UITabListItem;

// The elements of one chain, in rows: which of them the player has found.
class FenroElementSeriesItemScript : public Component {
public:
	using Elements = std::vector<RecordRef<QVGame::ElementItem>>;
	void SetDisplay(const Elements &elements);
	void LayOut();
	void UpdateData();
	bool isHaveNewElement() const;
	int Height() const { return iHeight; }

private:
	// Filled in by the template.
	Ref<Label> mLabelSeriesName;
	Ref<Grid> mGrid;
	Ref<Object> mCell;
	Ref<Sprite> mSpriteBg;

	std::vector<Ref<ElementSeriesSmallItemScript>> mCells;
	int iHeight = 0;

	DESCRIBED(FenroElementSeriesItemScript, Component)
};

// A page of the book: the chains of one series.
class MESeriesTypeScript : public Component {
public:
	void SetDisplay(int series);
	void LayOut();
	void UpdateData();
	bool isHaveNewElement() const;

protected:
	void OnEnabled() override { CallLater<&MESeriesTypeScript::MoveRed>(0.1f); }

private:
	void MoveRed();

	// Filled in by the template.
	Ref<Object> mGrid;
	Ref<Object> mRow;

	std::vector<Ref<FenroElementSeriesItemScript>> mRows;
	int mHeight = 0;

	DESCRIBED(MESeriesTypeScript, Component)
};

// The page of the shops: the signs of all of them, and a text about the chosen one. For the next shop to be built, its
// parts are shown.
class SeriesShopTypeScript : public Component {
public:
	void SetDisplay();
	void SetShopDetail(int iElementID);
	// Whether an award for a shop waits to be collected. The first function also marks the shops that have one.
	bool CheckHaveUnLock();
	bool isHaveUnLock() const;

private:
	void OnShopTypeClick(const Ref<Object> &cell);
	bool HasAward(int shop) const;

	// Filled in by the template.
	Ref<Label> mLabelShopName;
	Ref<Label> mLabelShopDes;
	Ref<ElementSeriesSmallItemScript> mShopDetailItem;
	Ref<Object> mItem;
	Ref<Grid> mGrid;
	Ref<FenroElementSeriesItemScript> mSeriesItem;

	std::map<int, FenroElementSeriesItemScript::Elements> elementDic; // the chains, by their last element
	int iUnLockingShopID = 0;

	DESCRIBED(SeriesShopTypeScript, Component)
};

// The book of all elements, a page for each series. What is new has a chest on it.
class FenroElementSeriesScript : public FenroUI {
public:
	static void Open();
	static void Close() { UIRootCacheManager::Close<FenroElementSeriesScript>(); }
	// Updates the red marks after a chest has been opened. Does nothing while the book is closed.
	static void SetRedState();

protected:
	void OnCreated() override;
	void OnDestroyed() override;

private:
	void _Open();
	void OnScreenTurned();
	void LayOut();
	void ShowRed();
	void OnTabStateChange(UITabListItem &tab, bool bSelected);

	// Filled in by the template.
	Ref<SeriesShopTypeScript> mShopObj;
	std::vector<Ref<MESeriesTypeScript>> mContextObjs;
	Ref<UITabList> mTabList;

	bool isInited = false;

	DESCRIBED(FenroElementSeriesScript, FenroUI)
};
