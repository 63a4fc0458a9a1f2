#pragma once

#include "engine/AudioClip.h"
#include "engine/AudioSource.h"

// A sound at a place in the scene. It moves along with the object that it comes from, and is destroyed when it is over.
class Audio3D : public Component {
public:
	static Ref<AudioSource> Play3DSoundEffect(const AudioClip &clip, Object &go);

protected:
	void OnStart() override { m_AudioSource->Play(); }
	void OnFrame() override;

private:
	Ref<AudioSource> m_AudioSource;

	DESCRIBED(Audio3D, Component)
};
