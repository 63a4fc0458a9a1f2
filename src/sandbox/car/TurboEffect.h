#pragma once

#include "engine/Component.h"

#include <vector>

class ParticleSystem;

// The flames behind a car that has its turbo on.
class TurboEffect : public Component {
public:
	void Play();
	void Stop();
	void ResetLevel() { level = 0; }

private:
	void PlayTurboParticle();
	void PlayMainTurboParticle();
	void StopMainTurboParticle();

	Ref<ParticleSystem> mainTurboParticle;
	std::vector<Ref<ParticleSystem>> turboParticles;
	int level = 0;
	bool isPlaying = false;

	DESCRIBED(TurboEffect, Component)
};
