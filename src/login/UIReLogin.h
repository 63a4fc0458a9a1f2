#pragma once

#include "engine/Component.h"

class Label;

// Tells that the connection was lost, and tries to get it back when the player wants.
class UIReLogin : public Component {
public:
	void OnReLoginEvent();

protected:
	void OnStart() override;

private:
	Ref<Label> mContent; // filled in by the template

	DESCRIBED(UIReLogin, Component)
};
