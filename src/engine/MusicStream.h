#pragma once

#include <SDL_audio.h>
#include <vorbis/vorbisfile.h>

#include <cstdint>
#include <memory>
#include <string_view>

// Music for the sound card, unpacked while it plays: a whole piece would hold up the game for half a second, and take
// 24 MB.
class MusicStream {
public:
	// An Ogg file, whose bytes must outlive this, and how the sound card wants its samples. Any other file is silent.
	MusicStream(std::string_view file, bool loops, SDL_AudioFormat format, int channels, int rate);
	~MusicStream();
	MusicStream(const MusicStream &) = delete;
	MusicStream &operator=(const MusicStream &) = delete;

	// The next samples; silence after the end. Any thread may ask, one at a time.
	void Read(void *samples, int size);

private:
	void Unpack(int size);
	void FadeIn(std::int16_t *samples, long count);

	std::string_view mBytes;
	std::size_t mPlace = 0;
	OggVorbis_File mFile{};
	std::unique_ptr<SDL_AudioStream, decltype(&SDL_FreeAudioStream)> mSamples{nullptr, &SDL_FreeAudioStream};
	long mFadedIn = 0; // samples
	bool mLoops = false;
	bool mIsOver = true;
};
