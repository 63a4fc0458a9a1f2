#include "sandbox/car/TurboEffect.h"

#include "engine/motion/ParticleSystem.h"

#include <utility>

DESCRIBE(TurboEffect, mainTurboParticle, turboParticles, Play, Stop, ResetLevel)

void TurboEffect::Play()
{
	PlayTurboParticle();
	PlayMainTurboParticle();
}

void TurboEffect::Stop()
{
	StopMainTurboParticle();
}

void TurboEffect::PlayTurboParticle()
{
	if (!turboParticles.empty())
		turboParticles.front()->Play();
}

void TurboEffect::PlayMainTurboParticle()
{
	if (!std::exchange(isPlaying, true))
		mainTurboParticle->Play();
}

void TurboEffect::StopMainTurboParticle()
{
	if (std::exchange(isPlaying, false))
		mainTurboParticle->Stop();
}
