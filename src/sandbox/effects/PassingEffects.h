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
	std::vector<Ref<Renderer>> mMaterials; // those of the object itself when none are named
	float mDissolveThreshold = 1;

	DESCRIBED(DissolveEffectPlay, Component)
};

// Takes its object away when its particles are over.
class ParticleRecycleSelf : public Component {
protected:
	void OnStart() override;
	void OnFrame() override;

private:
	double startTime = 0;
	float d = 0; // how long they last

	DESCRIBED(ParticleRecycleSelf, Component)
};

// Ends its object some seconds after its start.
class DestroyAfterTime : public Component {
public:
	float lifetime = 0;

	void DestroyMe();

protected:
	void OnStart() override { CallLater<&DestroyAfterTime::DestroyMe>(lifetime); }

	DESCRIBED(DestroyAfterTime, Component)
};

// Has an effect appear here after a while, once. It lasts for some time, or for good.
class PlayEffectScript : public Component {
protected:
	void OnFrame() override;

private:
	Ref<ParticleSystem> mEffect; // of a template
	float fdelayTime = 0;
	float fTime = 1; // how long it lasts; 0: for good
	Ref<Object> mInstanceEffect;
	bool isFinish = false;

	DESCRIBED(PlayEffectScript, Component)
};
