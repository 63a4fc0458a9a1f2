#pragma once

#include "engine/Component.h"

// Keeps the grid on its object in order while buttons in it come and go. Code that shows or hides a button need do no
// more: at the end of the frame all of them get their places.
class DoorShelf : public Component {
public:
	// Places the buttons at once, for code that points to one of them.
	void LayOut();

protected:
	void OnLate() override;

private:
	unsigned Shown() const;

	unsigned mPlaced = 0; // the buttons that were shown at the last layout, a bit for each

	DESCRIBED(DoorShelf, Component)
};
