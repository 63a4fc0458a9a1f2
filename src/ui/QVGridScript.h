#pragma once

#include "engine/Component.h"
#include "engine/Handler.h"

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

	// All cells are made anew and the list is at its beginning, or the cells that there are stay and are filled anew.
	void SetCount(int count, bool bResetMode = true);
	// Back to the beginning.
	void ResetInitPos();

	const std::vector<Ref<QVBaseCellScript>> &Cells() const { return mCellList; }
	int Columns() const { return mCacheCol; }

private:
	void AddCell();

	// Filled in by the template.
	Ref<Object> mGrid; // the parent of the cells; the first one stands at its place
	Ref<Object> mCell;
	int mCacheCol = 1; // cells in a row

	std::vector<Ref<QVBaseCellScript>> mCellList;

	DESCRIBED(QVGridScript, Component)
};
