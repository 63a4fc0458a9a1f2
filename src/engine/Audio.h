#pragma once

#include "engine/AudioClip.h"

#include <memory>

// Where sounds come out. Tests listen by putting their own in.
class AudioOutput {
public:
	virtual ~AudioOutput() = default;

	// Begins a sound and gives it a number for the calls below; 0 when it cannot be heard. Numbers of sounds that have
	// ended do nothing.
	virtual int Start(const AudioClip &clip, bool loops, float volume) = 0;
	virtual void SetVolume(int sound, float volume) = 0;
	// From which side it is heard: -1 the left, 0 the middle, 1 the right.
	virtual void SetSide(int sound, float side) { (void)sound, (void)side; }
	virtual void SetPaused(int sound, bool isPaused) = 0;
	virtual void Stop(int sound) = 0;
	// Everything goes on, and nothing is heard.
	virtual void SetSilent(bool isSilent) { (void)isSilent; }
};

// Never null. When the machine has no sound card, one line in the log says so, and later sounds look for one again.
std::unique_ptr<AudioOutput> OpenSoundCard();

// What the game plays. Without an output it is silent, and nothing else changes: each sound still counts as playing for
// its whole length.
class Audio {
public:
	static void Open(std::unique_ptr<AudioOutput> output);
	static void Close();
	// The program silences the game while its window is minimised.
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

	// False while it is paused.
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
	double mBegin = 0; // by Time::Real; each pause moves it on
	double mPausedAt = 0;
};
