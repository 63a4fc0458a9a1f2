#pragma once

#include "core/QVMonoSignleton.h"
#include "engine/Object.h"

// Help for somebody who asks how a wanted element is made: the view goes to the nearest move that brings him nearer to
// it, and a finger shows it again and again until he touches something on the board himself.
class ShownMove : public QVMonoSignleton<ShownMove> {
public:
	// False when there is no such move now, or a tutorial leads already.
	static bool Show(int wanted);

protected:
	void OnCreated() override;

private:
	void HandleTouch(const Ref<Object> &block);

	bool mIsShown = false;

	DESCRIBED(ShownMove, Component)
};
