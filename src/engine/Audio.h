#pragma once

#include "engine/AudioClip.h"

#include <memory>

// The output that sounds are played on: the sound card, or what a test puts in its place.
class AudioOutput {
public:
	virtual ~AudioOutput() = default;

	// Starts a sound and returns its number for the calls below, or 0 when it cannot be played. Those calls ignore the
	// numbers of sounds that have ended.
	virtual int Start(const AudioClip &clip, bool loops, float volume) = 0;
	virtual void SetVolume(int sound, float volume) = 0;
	// Sets the stereo position of a sound: -1 is the left, 0 the middle, 1 the right.
	virtual void SetSide(int sound, float side) { (void)sound, (void)side; }
	virtual void SetPaused(int sound, bool isPaused) = 0;
	virtual void Stop(int sound) = 0;
	// Mutes everything, or makes it heard again. The sounds go on meanwhile.
	virtual void SetSilent(bool isSilent) { (void)isSilent; }
};

// Opens the sound card. Never returns null: when the machine has none, logs it, and later sounds look for one again.
std::unique_ptr<AudioOutput> OpenSoundCard();

// The sounds of the whole game. Without an output the game is silent, and nothing else changes: each sound still counts
// as playing for its whole length.
class Audio {
public:
	static void Open(std::unique_ptr<AudioOutput> output);
	static void Close();
	// Mutes the whole game, or makes it heard again. The program mutes it while its window is minimised.
	static void SetSilent(bool isSilent);

	// Plays a sound once, equally loud wherever the listener is. It interrupts no other sound.
	static void PlayOnce(const AudioClip &clip, float volume = 1);
};

// One sound that is being played, until it is over or this object is destroyed.
class Voice {
public:
	explicit Voice(const AudioClip &clip, bool loops = false, float volume = 1);
	Voice(Voice &&other) noexcept;
	Voice &operator=(Voice &&other) noexcept;
	~Voice();

	// Returns false while the sound is paused.
	bool IsPlaying() const { return !mIsPaused && !IsOver(); }
	bool IsOver() const;
	void SetPaused(bool isPaused);
	void SetVolume(float volume);
	void SetSide(float side);

private:
	AudioClip mClip;
	int mNumber = 0;
	bool mLoops = false;
	bool mIsPaused = false;
	double mBegin = 0; // the start by Time::Real, moved on by the length of each pause
	double mPausedAt = 0;
};
