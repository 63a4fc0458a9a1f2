#pragma once

#include "engine/Component.h"
#include "engine/Handler.h"

// On the object of a FullScreenImage: fades the scene in from black, and out again.
class SceneFadeInOut : public Component {
public:
	// The object that was made last; null when the scene has none.
	inline static Ref<SceneFadeInOut> s_Inst;

	void StartFadeIn(Handler<> action);
	void StartFadeOut(Handler<> action);

protected:
	void OnCreated() override { s_Inst = this; }
	void OnFixedStep() override;

private:
	float fadeSpeed = 5; // filled in by the template

	enum { Still, Starting, Ending } mState = Starting;
	Handler<> mAtEnd;

	DESCRIBED(SceneFadeInOut, Component)
};
