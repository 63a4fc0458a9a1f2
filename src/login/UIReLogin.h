#pragma once

#include "engine/Component.h"

class Label;

// Tells the player that the connection was lost, and connects again when he taps the button.
class UIReLogin : public Component {
public:
	void OnReLoginEvent();

protected:
	void OnStart() override;

private:
	Ref<Label> mContent; // filled in by the template

	DESCRIBED(UIReLogin, Component)
};
