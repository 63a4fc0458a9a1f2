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
	Multicast<QVBaseCellScript &> onSetCell; // shows the item of the cell's index
	Multicast<> onSetCellFinish;
	Multicast<QVBaseCellScript &> onCellClick;
	// Of cells that can be held. The second one comes in each frame while the finger rests there.
	Multicast<QVBaseCellScript &> onCellPressStart, onCellPress, onCellPressEnd;

	// With `bResetMode` the list starts anew with new cells; without, existing cells stay and are filled anew.
	void SetCount(int count, bool bResetMode = true);
	// When the list is filled next, its cells appear one after the other; later they are there at once.
	void FadeInOnce() { mFadesIn = true; }
	// The distance from cell to cell, in place of the cells' own.
	void SetCellSize(int iWidth, int iHeight) { mCellSize = {iWidth, iHeight}; }

	// Shows all cells as not chosen, or this one as chosen.
	void SetAllCellNormal();
	void SetHightLight(int row, int col);
	// Chooses a cell as a touch does: alone, unless several may be chosen.
	void LoogPressSetHightLight(int row, int col);

	// Sets how many cells stand in a row; existing cells are arranged anew.
	void SetColumns(int columns);

	// Back to the beginning, with the first cell chosen.
	void ResetInitPos();
	// Moves the cells up by `iIndex` rows of `iHeight` units.
	void MoveTargetPosByIndex(int iIndex, int iHeight);
	// A single row of cells stands in the middle of the list.
	void FixedContainerPos(int cellHeight);

	const std::vector<Ref<QVBaseCellScript>> &Cells() const { return mCellList; }
	Ref<QVBaseCellScript> GetData(int index) const; // none when there are fewer
	// Another cell takes the place of this one, which is not destroyed.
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
	Ref<Object> mGrid; // the parent of the cells; the first one stands at its place
	Ref<Object> mCell;
	int mCacheCol = 1;        // cells in a row
	bool mIsEditMode = false; // several may be chosen
	bool mIsStopAdd = false;  // with mIsEditMode: a touch chooses no more cells

	Vec2 mCellSize{0};
	bool mFadesIn = false;
	std::vector<Ref<QVBaseCellScript>> mCellList;

	DESCRIBED(QVGridScript, Component)
};
