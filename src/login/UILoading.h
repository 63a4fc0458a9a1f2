#pragma once

#include "engine/Component.h"
#include "windows/HeldTasks.h"

#include <optional>

class Label;

// Covers a board until it is ready. When that takes too long, returns to the logo scene.
class UILoading : public Component {
protected:
	void OnStart() override;

private:
	void ReturnToLogo();

	Ref<Label> mTips;                    // filled in by the scene
	std::optional<HeldTasks> mHeldTasks; // no window opens by itself below the picture

	DESCRIBED(UILoading, Component)
};
