#pragma once

#include "engine/Audio.h"
#include "engine/Component.h"

#include <optional>
#include <vector>

// A place in the scene from which sounds come: the music, a voice, a creature. It falls silent when its object is
// deactivated or destroyed.
class AudioSource : public Component {
public:
	// Plays the clip from its beginning.
	void Play();
	// Plays a clip once, beside the other sounds of this source.
	void PlayOnce(const AudioClip &once);
	// Stop, SetPaused and IsPlaying also cover the clips that PlayOnce has started. A paused sound is not playing.
	void Stop();
	void SetPaused(bool isPaused);
	bool IsPlaying() const;

	AudioClip clip;
	bool loops = false;
	bool playsOnCreation = false;
	float volume = 1;
	// How much the place of this source matters. At 0 it is equally loud everywhere. At 1 it is heard from its side, at
	// full volume up to leastDistance, then ever less, and not at all from greatestDistance on.
	float spatialBlend = 0;
	float leastDistance = 1;
	float greatestDistance = 500;

protected:
	void OnCreated() override;
	void OnLate() override;
	void OnDisabled() override { Stop(); }

private:
	// The volume and the stereo position at which the listener hears this source.
	struct Hearing {
		float volume = 1;
		float side = 0;
		bool operator==(const Hearing &) const = default;
	};
	Hearing Hear() const;

	std::optional<Voice> mVoice;
	std::vector<Voice> mOnce;
	Hearing mHearing;

	DESCRIBED(AudioSource, Component)
};

// The place from which the player hears the scene. Without a listener, all sounds are equally loud everywhere.
class AudioListener : public Component {
	DESCRIBED(AudioListener, Component)
};
