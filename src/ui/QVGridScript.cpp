#include "ui/QVGridScript.h"

#include "engine/World.h"
#include "engine/motion/Tweens.h"
#include "engine/ui/Panel.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/TouchBox.h"
#include "ui/QVBaseCellScript.h"

#include <algorithm>
#include <utility>

DESCRIBE(QVGridScript, mGrid, mCell, mCacheCol, mIsEditMode, mIsStopAdd)

void QVGridScript::SetCount(int count, bool bResetMode)
{
	mCacheCol = std::max(mCacheCol, 1);
	const std::size_t kept = bResetMode ? 0 : count;
	while (mCellList.size() > kept) {
		// Hidden at once: Destroy waits for the end of the frame, and the remaining cells are measured before.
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
		ToBeginning();
	if (count > 0 && std::exchange(mFadesIn, false))
		FadeIn();
	onSetCellFinish.Raise();
}

void QVGridScript::FadeIn()
{
	for (std::size_t i = 0; i < mCellList.size(); i++) {
		AlphaTween &tween = mCellList[i]->GetObject().GetOrAdd<AlphaTween>();
		tween.from = 0;
		tween.to = 1;
		tween.delay = 0.1f + 0.05f * float(i);
		tween.duration = 0.2f;
		tween.Restart();
	}
}

void QVGridScript::AddCell()
{
	Ref<QVBaseCellScript> cell = AddChild(*mGrid, mCell)->Get<QVBaseCellScript>();
	Join(*cell, mCellList.size());
	Place(*cell);
	mCellList.push_back(cell);
}

void QVGridScript::Place(QVBaseCellScript &cell) const
{
	const Vec2 size = mCellSize.x != 0 && mCellSize.y != 0 ? mCellSize : Vec2(cell.mWidth, cell.mHeight);
	cell.GetObject().SetLocalPosition({cell.mCol * size.x, -cell.mRow * size.y, 0});
}

void QVGridScript::SetColumns(int columns)
{
	mCacheCol = std::max(columns, 1);
	for (std::size_t i = 0; i < mCellList.size(); i++) {
		Join(*mCellList[i], i);
		Place(*mCellList[i]);
	}
}

void QVGridScript::Join(QVBaseCellScript &cell, int index)
{
	cell.mGrid = *this;
	cell.mRow = index / mCacheCol;
	cell.mCol = index % mCacheCol;
	if (!cell.GetObject().Get<Collider>())
		cell.GetObject().Add<TouchBox>();
}

Ref<QVBaseCellScript> QVGridScript::GetData(int index) const
{
	return index >= 0 && index < int(mCellList.size()) ? mCellList[index] : nullptr;
}

void QVGridScript::SetData(int index, QVBaseCellScript &cell)
{
	if (!GetData(index))
		return;
	Join(cell, index);
	mCellList[index] = cell;
}

void QVGridScript::SetAllCellNormal()
{
	for (const Ref<QVBaseCellScript> &cell : mCellList)
		cell->SetNormal();
}

void QVGridScript::SetHightLight(int row, int col)
{
	if (Ref<QVBaseCellScript> cell = GetData(col + row * mCacheCol))
		cell->SetHightLight();
}

void QVGridScript::LoogPressSetHightLight(int row, int col)
{
	if (!mIsEditMode)
		SetAllCellNormal();
	SetHightLight(row, col);
}

void QVGridScript::HandleCellClick(QVBaseCellScript &cell)
{
	if (!mIsEditMode || !mIsStopAdd)
		LoogPressSetHightLight(cell.Row(), cell.Col());
	onCellClick.Raise(cell);
}

void QVGridScript::ToBeginning()
{
	if (Ref<ScrollView> view = GetObject().Get<ScrollView>())
		view->ResetPosition();
}

void QVGridScript::ResetInitPos()
{
	ToBeginning();
	SetAllCellNormal();
	SetHightLight(0, 0);
}

void QVGridScript::MoveTargetPosByIndex(int iIndex, int iHeight)
{
	mGrid->SetLocalPosition(mGrid->LocalPosition() + Vec3(0, iIndex * iHeight, 0));
}

void QVGridScript::FixedContainerPos(int cellHeight)
{
	if (Ref<Panel> panel = GetObject().Get<Panel>())
		mGrid->SetLocalPosition({0, (int(panel->Region().Height()) - cellHeight) / 2, 0});
}
