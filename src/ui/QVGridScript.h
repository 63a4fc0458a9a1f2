#pragma once

#include "engine/Component.h"
#include "engine/Handler.h"
#include "engine/Math.h"

#include <vector>

class QVBaseCellScript;

// A list in a window: as many copies of a cell as there are items, in rows. Its window fills the cells:
//
//     mGrid->onSetCell.Set(Bind<&UILanguageSelect::SetCell>(this));
//     mGrid->onCellClick.Set(Bind<&UILanguageSelect::OnCellClick>(this));
//     mGrid->SetCount(languages.size());
//
// A template begins with the piece List, which can be scrolled, and gives it a cell.
class QVGridScript : public Component {
public:
	Multicast<QVBaseCellScript &> onSetCell; // raised for each cell; the handler shows the item of the cell's index
	Multicast<> onSetCellFinish;
	Multicast<QVBaseCellScript &> onCellClick;
	// For cells that can be held down. The first is raised when the finger comes down. The others are raised only if it
	// stays for longer than a tap: in each frame while it rests there, and when it lifts.
	Multicast<QVBaseCellScript &> onCellPressStart, onCellPress, onCellPressEnd;

	// Sets the number of items, and has all cells filled. With `bResetMode` the cells are new, and the list goes back
	// to its beginning; without it, existing cells stay.
	void SetCount(int count, bool bResetMode = true);
	// Makes the cells appear one after the other, but only when the list is filled next.
	void FadeInOnce() { mFadesIn = true; }
	// Sets the distance from cell to cell, in place of the one that the cells bring along.
	void SetCellSize(int iWidth, int iHeight) { mCellSize = {iWidth, iHeight}; }

	// Show all cells as not chosen, or one cell as chosen.
	void SetAllCellNormal();
	void SetHightLight(int row, int col);
	// Chooses a cell as a touch does: alone, unless several may be chosen.
	void LoogPressSetHightLight(int row, int col);

	// Sets how many cells stand in a row; existing cells are rearranged.
	void SetColumns(int columns);

	// Scrolls back to the beginning, and shows the first cell as chosen.
	void ResetInitPos();
	// Moves the cells up by `iIndex` rows of `iHeight` units.
	void MoveTargetPosByIndex(int iIndex, int iHeight);
	// Centres the cells in the height of the list, for a list with a single row.
	void FixedContainerPos(int cellHeight);

	const std::vector<Ref<QVBaseCellScript>> &Cells() const { return mCellList; }
	Ref<QVBaseCellScript> GetData(int index) const; // null when there are fewer cells
	// Puts another cell in the place of the one at `index`, which is not destroyed.
	void SetData(int index, QVBaseCellScript &cell);
	int Columns() const { return mCacheCol; }

private:
	friend class QVBaseCellScript;

	void AddCell();
	void Place(QVBaseCellScript &cell) const;
	void Join(QVBaseCellScript &cell, int index);
	void FadeIn();
	void ToBeginning();
	void HandleCellClick(QVBaseCellScript &cell);

	// Filled in by the template.
	Ref<Object> mGrid; // the parent of the cells; the first cell stands at its place
	Ref<Object> mCell;
	int mCacheCol = 1;        // cells in a row
	bool mIsEditMode = false; // whether several cells may be chosen
	bool mIsStopAdd = false;  // with mIsEditMode: whether a touch chooses no more cells

	Vec2 mCellSize{0};
	bool mFadesIn = false;
	std::vector<Ref<QVBaseCellScript>> mCellList;

	DESCRIBED(QVGridScript, Component)
};
