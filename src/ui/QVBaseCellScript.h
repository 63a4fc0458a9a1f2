#pragma once

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/ui/TouchListener.h"

class QVGridScript;

// One item of a list. Each kind of cell is a class of its own that shows what the item is; its list tells when the
// player touches it. Outside a list it only shows something.
class QVBaseCellScript : public Component, public TouchListener {
public:
	int Row() const { return mRow; }
	int Col() const { return mCol; }
	int Index() const; // in the list, from 0

	// How the cell looks normally, and as the chosen one of its list. Most kinds always look the same.
	virtual void SetNormal() {}
	virtual void SetHightLight() {}

	void TouchPressed(bool isPressed) override;
	void TouchClicked() override;
	// The same from code.
	void OnCellOnClick();
	bool IsSelected() const { return mIsSelected; } // it was touched once
	bool GetIfPress() const { return mIsPress; }    // the finger rests on it

protected:
	void OnFrame() override;

private:
	friend class QVGridScript;

	bool IsHeldLong() const;

	// Filled in by the template.
	float mWidth = 100; // from one cell to the next
	float mHeight = 100;
	bool mIsSupportLongTap = false; // holding the cell is reported apart from touching it

	Ref<QVGridScript> mGrid;
	int mRow = 0;
	int mCol = 0;
	bool mIsSelected = false;
	bool mIsPress = false;
	Vec2 mPressStartPos{0};
	double mPressTime = 0;

	DESCRIBED(QVBaseCellScript, Component)
};
