#pragma once

#include "engine/Audio.h"
#include "engine/Component.h"

#include <optional>
#include <vector>

// A place in the scene from which sounds come: the music, a voice, a creature. It falls silent when its object is
// switched off or destroyed.
class AudioSource : public Component {
public:
	// Plays the clip from its beginning.
	void Play();
	// Plays a clip beside everything else that comes from here, and interrupts nothing.
	void PlayOnce(const AudioClip &once);
	// These three also hold for clips that PlayOnce has begun. What is paused is not playing.
	void Stop();
	void SetPaused(bool isPaused);
	bool IsPlaying() const;

	AudioClip clip;
	bool loops = false;
	bool playsOnCreation = false;
	float volume = 1;
	// 0: as loud everywhere; 1: from its side of the listener, full up to the least distance, then less, and silent
	// from the greatest distance on.
	float spatialBlend = 0;
	float leastDistance = 1;
	float greatestDistance = 500;

protected:
	void OnCreated() override;
	void OnLate() override;
	void OnDisabled() override { Stop(); }

private:
	// How the listener hears what comes from here.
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

// Where the player's ears are. Without one, no sound changes with its place.
class AudioListener : public Component {
	DESCRIBED(AudioListener, Component)
};
