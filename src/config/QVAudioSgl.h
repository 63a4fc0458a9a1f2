#pragma once

#include "core/QVMonoSignleton.h"
#include "core/enSound.h"
#include "engine/AudioClip.h"

#include <map>
#include <string>
#include <string_view>

class AudioSource;

// Plays all sounds: one piece of music at a time, short sounds, and the spoken lines of the tutorial. Sounds are given
// by number (enSound) or by the name of their clip; an unknown one plays nothing. The player can switch off music and
// sounds. This is checked when a sound starts, so a change applies from the next sound on.
class QVAudioSgl : public QVMonoSignleton<QVAudioSgl> {
public:
	// Replaces the current music.
	void PlayBGM(int id, bool loop);
	void PlayBGM(std::string_view name, bool loop);
	void Stop();
	// Pauses or resumes the music, as the player has chosen.
	void syncStateByPrefs();

	// Plays a short sound: at the place of `go`, or without one equally loud everywhere. A sound that is repeated
	// quickly, such as coins that arrive, gets softer, and rises in pitch if its clip has steps ("coins1", "coins2").
	void PlayUISoundEffect(int id, Ref<Object> go = nullptr);
	void PlayUISoundEffect(std::string_view name, Ref<Object> go = nullptr);
	void PlayUISoundEffect(const AudioClip &clip);

	// Plays a spoken line. While another one is playing, the new line is left out, or replaces it with forcePlay.
	void PlayVoice(int id);
	void PlayVoice(std::string_view voice, bool forcePlay);
	void StopPlayVoice();

	// Looping sounds. There can be only one by number at a time, but several by name.
	void PlayLoopSoundEffect(int id);
	void StopPlayLoopSoundEffect();
	void PlaySingleLoopSoundEffect(std::string_view name);
	void StopSingleLoopSoundEffect(std::string_view name);

	AudioClip GetAudioClip(std::string_view name) const;
	AudioClip GetAudioClip(int enType) const;
	const std::string &NowBgmName() const { return nowBgmName; }

protected:
	void OnStart() override { syncStateByPrefs(); }

private:
	Ref<AudioSource> NewChannel(const std::string &name);

	Ref<AudioSource> mBgmAS;
	Ref<AudioSource> mPlayVoice;
	Ref<AudioSource> mLoopVoice;
	// A sound that is repeated quickly.
	struct Run {
		AudioClip clip;     // the clip of the current step
		unsigned touch = 0; // how often the sound has been played
		int length = 0;     // how often the sound has been played in this run
		double last = 0;    // when the sound was last played
	};
	void PlayInRun(std::string_view name);

	std::map<std::string, Run, std::less<>> mRuns;
	std::map<std::string, Ref<AudioSource>, std::less<>> singleLoopSoundEffectDic;
	std::string nowBgmName;
	bool isBGMOpen = true; // the player's choice when syncStateByPrefs was last called

	DESCRIBED(QVAudioSgl, Component)
};
