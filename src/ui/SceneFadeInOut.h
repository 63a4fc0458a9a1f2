#pragma once

#include "engine/Component.h"
#include "engine/Handler.h"

// Beside the image that covers a whole scene: the scene comes out of the dark, and goes back into it.
class SceneFadeInOut : public Component {
public:
	// The last one that was made; none without such a scene.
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
