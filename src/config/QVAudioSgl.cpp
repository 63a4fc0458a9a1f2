#include "config/QVAudioSgl.h"

#include "config/SoundManager.h"
#include "core/AssetBundleMgr.h"
#include "core/Audio3D.h"
#include "core/LocalConstKey.h"
#include "engine/AudioSource.h"
#include "engine/Log.h"
#include "engine/Preferences.h"
#include "engine/Time.h"
#include "engine/World.h"

#include <algorithm>
#include <cmath>
#include <iterator>

DESCRIBE(QVAudioSgl)

namespace {
bool IsMusicOn()
{
	return Preferences::GetInt(LocalConstKey::MusicMute) == 0;
}

// Returns the name of the next step, as "coins2" after "coins1"; empty when there can be none.
std::string NextStep(std::string name)
{
	if (name.empty() || name.back() < '1' || name.back() >= '9')
		return {};
	name.back()++;
	return name;
}

bool AreSoundsOn()
{
	return Preferences::GetInt(LocalConstKey::SoundMute) == 0;
}
}

void QVAudioSgl::PlayBGM(int id, bool loop)
{
	PlayBGM(SoundManager::GetInstance().GetSoundStr(id), loop);
}

void QVAudioSgl::PlayBGM(std::string_view name, bool loop)
{
	nowBgmName = name;
	mBgmAS = GetObject().GetOrAdd<AudioSource>();
	mBgmAS->Stop();
	mBgmAS->clip = GetAudioClip(name);
	mBgmAS->loops = loop;
	if (IsMusicOn())
		mBgmAS->Play();
}

void QVAudioSgl::Stop()
{
	if (mBgmAS)
		mBgmAS->Stop();
	else
		LogInfo("mBgmAS  is null!!!!");
}

void QVAudioSgl::syncStateByPrefs()
{
	const bool isOpen = IsMusicOn();
	if (mBgmAS && isOpen != isBGMOpen)
		mBgmAS->SetPaused(!isOpen);
	isBGMOpen = isOpen;
}

void QVAudioSgl::PlayUISoundEffect(int id, Ref<Object> go)
{
	PlayUISoundEffect(SoundManager::GetInstance().GetSoundStr(id), go);
}

void QVAudioSgl::PlayUISoundEffect(std::string_view name, Ref<Object> go)
{
	if (!AreSoundsOn())
		return;
	if (go)
		Audio3D::Play3DSoundEffect(GetAudioClip(name), *go);
	else
		PlayInRun(name);
}

void QVAudioSgl::PlayInRun(std::string_view name)
{
	constexpr double moment = 0.3;   // seconds
	constexpr double tooSoon = 0.04; // a third sound so soon is left out: nobody could tell it from the second
	constexpr float softer = 0.75f, softest = 0.4f;
	// Repeated sounds vary a little: some are softer, and where there are clips such as "click~2" and "click~3", they
	// take turns with "click".
	constexpr float touches[] = {1, 0.86f, 0.94f, 0.8f};
	const AudioClip first = GetAudioClip(name);
	if (!first)
		return;
	const double now = Time::Real();
	Run &run = mRuns[std::string(name)];
	if (run.length == 0 || now - run.last > moment) {
		const AudioClip turn = GetAudioClip(std::string(name) + "~" + std::to_string(run.touch % 3 + 1));
		run = {.clip = turn ? turn : first, .touch = run.touch};
	} else if (run.length >= 2 && now - run.last < tooSoon) {
		return;
	} else if (const AudioClip higher = GetAudioClip(NextStep(run.clip.Name()))) {
		run.clip = higher;
	}
	run.last = now;
	const float volume = std::max(softest, std::pow(softer, float(run.length++)));
	Audio::PlayOnce(run.clip, volume * touches[run.touch++ % std::size(touches)]);
}

void QVAudioSgl::PlayUISoundEffect(const AudioClip &clip)
{
	if (AreSoundsOn())
		Audio::PlayOnce(clip);
}

void QVAudioSgl::PlayVoice(int id)
{
	PlayVoice(SoundManager::GetInstance().GetSoundStr(id), false);
}

void QVAudioSgl::PlayVoice(std::string_view voice, bool forcePlay)
{
	if (!AreSoundsOn())
		return;
	if (!mPlayVoice)
		mPlayVoice = NewChannel("voice");
	if (forcePlay)
		mPlayVoice->Stop();
	if (!mPlayVoice->IsPlaying())
		mPlayVoice->PlayOnce(GetAudioClip(voice));
}

void QVAudioSgl::StopPlayVoice()
{
	if (mPlayVoice)
		mPlayVoice->Stop();
}

void QVAudioSgl::PlayLoopSoundEffect(int id)
{
	if (!AreSoundsOn())
		return;
	if (!mLoopVoice)
		mLoopVoice = NewChannel("loop");
	mLoopVoice->clip = GetAudioClip(id);
	mLoopVoice->loops = true;
	mLoopVoice->Play();
}

void QVAudioSgl::StopPlayLoopSoundEffect()
{
	if (mLoopVoice)
		mLoopVoice->Stop();
}

void QVAudioSgl::PlaySingleLoopSoundEffect(std::string_view name)
{
	if (!AreSoundsOn())
		return;
	Ref<AudioSource> &channel = singleLoopSoundEffectDic[std::string(name)];
	if (!channel)
		channel = NewChannel(std::string(name));
	if (channel->IsPlaying())
		return;
	channel->clip = GetAudioClip(name);
	channel->loops = true;
	channel->Play();
}

void QVAudioSgl::StopSingleLoopSoundEffect(std::string_view name)
{
	auto channel = singleLoopSoundEffectDic.find(name);
	if (channel != singleLoopSoundEffectDic.end() && channel->second)
		channel->second->Stop();
}

AudioClip QVAudioSgl::GetAudioClip(std::string_view name) const
{
	return AssetBundleMgr::GetAssetObject(BundleKind::Sound, name).Clip();
}

AudioClip QVAudioSgl::GetAudioClip(int enType) const
{
	return GetAudioClip(SoundManager::GetInstance().GetSoundStr(enType));
}

Ref<AudioSource> QVAudioSgl::NewChannel(const std::string &name)
{
	Object &channel = NewObject(name);
	channel.SetParent(GetObject());
	return channel.Add<AudioSource>();
}
