#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

class Widget;

// Changes the layout of its object on an upright screen, where everything would be small. The corners of the home
// screen become larger, and their counters stand in several rows. Windows become larger as far as there is room for
// their frame. Wide windows get a narrow, high frame, and their parts another size and place in it.
class UprightLayout : public Component {
public:
	float scale = 1;
	int columns = 0;   // the columns of the grid or list on this object; 0: as on other screens
	Ref<Widget> frame; // the frame of a window; null for other objects
	// The size of the frame or, without one, of the widget or the region on this object; 0: as on other screens.
	Vec2 size{0};
	Vec3 place{0}; // the local position; 0: stays where it is

	// Sets the size of the frame on wide screens and on upright ones, for a window whose frame follows its content.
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
	// The values on wide screens.
	Vec3 mPlace{0};
	Vec3 mScale{1};
	Vec2 mSize{0};
	int mColumns = 0;

	DESCRIBED(UprightLayout, Component)
};
