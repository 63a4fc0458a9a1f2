#pragma once

#include <SDL_audio.h>
#include <vorbis/vorbisfile.h>

#include <cstdint>
#include <memory>
#include <string_view>

// Music that is unpacked while it plays. To unpack a whole piece at once would hold up the game for half a second, and
// take 24 MB.
class MusicStream {
public:
	// Takes an Ogg file, whose bytes must outlive this object, and the format in which the sound card wants its
	// samples. Any other file plays as silence.
	MusicStream(std::string_view file, bool loops, SDL_AudioFormat format, int channels, int rate);
	~MusicStream();
	MusicStream(const MusicStream &) = delete;
	MusicStream &operator=(const MusicStream &) = delete;

	// Writes the next samples, and silence after the end. Any thread may call this, one at a time.
	void Read(void *samples, int size);

private:
	void Unpack(int size);
	void FadeIn(std::int16_t *samples, long count);

	std::string_view mBytes;
	std::size_t mPlace = 0;
	OggVorbis_File mFile{};
	std::unique_ptr<SDL_AudioStream, decltype(&SDL_FreeAudioStream)> mSamples{nullptr, &SDL_FreeAudioStream};
	long mFadedIn = 0; // the number of samples that were faded in
	bool mLoops = false;
	bool mIsOver = true;
};
