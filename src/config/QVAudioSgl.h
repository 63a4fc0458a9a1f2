#pragma once

#include "core/QVMonoSignleton.h"
#include "core/enSound.h"
#include "engine/AudioClip.h"

#include <map>
#include <string>
#include <string_view>

class AudioSource;

// Everything that the game lets us hear: one piece of music at a time, short sounds, and the spoken lines of the
// tutorial. Sounds are known by number (enSound) or by the name of their clip; an unknown one is silence. The player
// can switch off music and sounds; that is looked up at every sound, so a change counts from the next one on.
class QVAudioSgl : public QVMonoSignleton<QVAudioSgl> {
public:
	// In place of the music so far.
	void PlayBGM(int id, bool loop);
	void PlayBGM(std::string_view name, bool loop);
	void Stop();
	// Pauses or resumes the music, as the player has chosen.
	void syncStateByPrefs();

	// Without an object the sound is as loud everywhere, else it comes from there. What comes again and again within a
	// moment, such as coins that arrive, climbs a scale where its clip has steps ("coins1", "coins2"), and is softer.
	void PlayUISoundEffect(int id, Ref<Object> go = nullptr);
	void PlayUISoundEffect(std::string_view name, Ref<Object> go = nullptr);
	void PlayUISoundEffect(const AudioClip &clip);

	// A voice never cuts another one short, unless it is forced.
	void PlayVoice(int id);
	void PlayVoice(std::string_view voice, bool forcePlay);
	void StopPlayVoice();

	// Sounds that go on until they are stopped: one by number, and any number of them by name.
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
	// A sound that comes again and again.
	struct Run {
		AudioClip clip; // the step that it has reached
		unsigned touch = 0;
		int length = 0;
		double last = 0;
	};
	void PlayInRun(std::string_view name);

	std::map<std::string, Run, std::less<>> mRuns;
	std::map<std::string, Ref<AudioSource>, std::less<>> singleLoopSoundEffectDic;
	std::string nowBgmName;
	bool isBGMOpen = true; // the player's choice when syncStateByPrefs last followed it

	DESCRIBED(QVAudioSgl, Component)
};
