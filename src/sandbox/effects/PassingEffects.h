#pragma once

#include "engine/Object.h"

#include <vector>

class ParticleSystem;
class Renderer;

// Short effects that end by themselves.

// Dissolves what its object shows, within a second.
class DissolveEffectPlay : public Component {
protected:
	void OnCreated() override;
	void OnFrame() override;

private:
	std::vector<Ref<Renderer>> mMaterials; // what dissolves; by default the object's own renderer
	float mDissolveThreshold = 1;

	DESCRIBED(DissolveEffectPlay, Component)
};

// Destroys its object when the object's particles have ended.
class ParticleRecycleSelf : public Component {
protected:
	void OnStart() override;
	void OnFrame() override;

private:
	double startTime = 0;
	float d = 0; // how long the particles last, in seconds

	DESCRIBED(ParticleRecycleSelf, Component)
};

// Destroys its object some seconds after its start.
class DestroyAfterTime : public Component {
public:
	float lifetime = 0;

	void DestroyMe();

protected:
	void OnStart() override { CallLater<&DestroyAfterTime::DestroyMe>(lifetime); }

	DESCRIBED(DestroyAfterTime, Component)
};

// Shows an effect at its place once, after `fdelayTime` seconds.
class PlayEffectScript : public Component {
protected:
	void OnFrame() override;

private:
	Ref<ParticleSystem> mEffect; // a template
	float fdelayTime = 0;
	float fTime = 1; // how many seconds the effect lasts; 0: for good
	Ref<Object> mInstanceEffect;
	bool isFinish = false;

	DESCRIBED(PlayEffectScript, Component)
};
