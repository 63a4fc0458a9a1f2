#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

class Widget;

// On a screen that is higher than wide, everything is small. So this makes its object larger there: the corners of the
// home screen, whose counters then stand in several rows, and windows, as far as there is room for their frame. Wide
// windows get a narrow, high frame, and their parts another size and place in it.
class UprightLayout : public Component {
public:
	float scale = 1;
	int columns = 0;   // of the grid or list on this object; 0: as on other screens
	Ref<Widget> frame; // of a window
	// Of the frame, or of the widget or the region on this object; 0: as on other screens.
	Vec2 size{0};
	Vec3 place{0}; // 0: stays where it is

	// For a window whose frame follows its content: the frame's size on other screens, and on upright ones.
	void SetSizes(Vec2 usual, Vec2 upright);

protected:
	void OnCreated() override;
	void OnDestroyed() override;

private:
	void HandleScreen();
	void BeginList();
	void Fit();
	void FitSize(bool isUpright);
	void FitColumns(int fitting);

	bool mIsUpright = false;
	// On other screens.
	Vec3 mPlace{0};
	Vec3 mScale{1};
	Vec2 mSize{0};
	int mColumns = 0;

	DESCRIBED(UprightLayout, Component)
};
