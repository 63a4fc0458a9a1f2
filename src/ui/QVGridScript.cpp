#include "ui/QVGridScript.h"

#include "engine/World.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/TouchBox.h"
#include "ui/QVBaseCellScript.h"

DESCRIBE(QVGridScript, mGrid, mCell, mCacheCol)

void QVGridScript::SetCount(int count, bool bResetMode)
{
	const std::size_t kept = bResetMode ? 0 : count;
	while (mCellList.size() > kept) {
		// Out of sight at once: those that stay are measured before the end of the frame.
		if (Ref<QVBaseCellScript> cell = mCellList.back()) {
			cell->GetObject().SetActive(false);
			Destroy(Ref<Object>(cell->GetObject()));
		}
		mCellList.pop_back();
	}
	for (int i = 0; i < count; i++) {
		if (i == int(mCellList.size()))
			AddCell();
		onSetCell.Raise(*mCellList[i]);
	}
	if (bResetMode)
		ResetInitPos();
	onSetCellFinish.Raise();
}

void QVGridScript::AddCell()
{
	Ref<QVBaseCellScript> cell = AddChild(*mGrid, mCell)->Get<QVBaseCellScript>();
	const int index = mCellList.size();
	cell->mGrid = *this;
	cell->mRow = index / mCacheCol;
	cell->mCol = index % mCacheCol;
	if (!cell->GetObject().Get<Collider>())
		cell->GetObject().Add<TouchBox>();
	cell->GetObject().SetLocalPosition({cell->mCol * cell->mWidth, -cell->mRow * cell->mHeight, 0});
	mCellList.push_back(cell);
}

void QVGridScript::ResetInitPos()
{
	if (Ref<ScrollView> view = GetObject().Get<ScrollView>())
		view->ResetPosition();
}
