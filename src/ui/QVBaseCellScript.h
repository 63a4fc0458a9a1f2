#pragma once

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/ui/TouchListener.h"

class QVGridScript;

// A cell of a list (QVGridScript). Each kind of cell is a class of its own, which shows one item. The list reports the
// touches. A cell outside a list only shows something.
class QVBaseCellScript : public Component, public TouchListener {
public:
	int Row() const { return mRow; }
	int Col() const { return mCol; }
	int Index() const; // in the list, from 0

	// Give the cell its normal look, or the look of a chosen cell. Most kinds always look the same.
	virtual void SetNormal() {}
	virtual void SetHightLight() {}

	void TouchPressed(bool isPressed) override;
	void TouchClicked() override;
	// Does what a touch does.
	void OnCellOnClick();
	bool IsSelected() const { return mIsSelected; } // whether it was ever touched
	bool GetIfPress() const { return mIsPress; }    // whether a finger rests on it

protected:
	void OnFrame() override;

private:
	friend class QVGridScript;

	bool IsHeldLong() const;

	// Filled in by the template.
	float mWidth = 100; // the distance from one cell to the next
	float mHeight = 100;
	bool mIsSupportLongTap = false; // whether holding the cell is reported apart from touching it

	Ref<QVGridScript> mGrid;
	int mRow = 0;
	int mCol = 0;
	bool mIsSelected = false;
	bool mIsPress = false;
	Vec2 mPressStartPos{0};
	double mPressTime = 0;

	DESCRIBED(QVBaseCellScript, Component)
};
