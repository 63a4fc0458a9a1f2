#include "engine/MusicStream.h"

#include <algorithm>
#include <cstdio>
#include <cstring>

MusicStream::MusicStream(std::string_view file, bool loops, SDL_AudioFormat format, int channels, int rate)
	: mBytes(file), mLoops(loops)
{
	ov_callbacks reader{};
	reader.read_func = [](void *to, std::size_t size, std::size_t count, void *self) {
		auto &stream = *static_cast<MusicStream *>(self);
		const std::size_t part = std::min(size * count, stream.mBytes.size() - stream.mPlace);
		std::memcpy(to, stream.mBytes.data() + stream.mPlace, part);
		stream.mPlace += part;
		return part / size;
	};
	reader.seek_func = [](void *self, ogg_int64_t by, int from) {
		auto &stream = *static_cast<MusicStream *>(self);
		const std::size_t start = from == SEEK_SET ? 0 : from == SEEK_CUR ? stream.mPlace : stream.mBytes.size();
		const ogg_int64_t place = ogg_int64_t(start) + by;
		if (place < 0 || place > ogg_int64_t(stream.mBytes.size()))
			return -1;
		stream.mPlace = std::size_t(place);
		return 0;
	};
	reader.tell_func = [](void *self) { return long(static_cast<MusicStream *>(self)->mPlace); };
	if (ov_open_callbacks(this, &mFile, nullptr, 0, reader) != 0)
		return;
	const vorbis_info *info = ov_info(&mFile, -1);
	mSamples.reset(
		SDL_NewAudioStream(AUDIO_S16SYS, Uint8(info->channels), int(info->rate), format, Uint8(channels), rate));
	mIsOver = !mSamples;
}

MusicStream::~MusicStream()
{
	ov_clear(&mFile);
}

void MusicStream::Read(void *samples, int size)
{
	Unpack(size);
	const int count = mSamples ? std::max(SDL_AudioStreamGet(mSamples.get(), samples, size), 0) : 0;
	std::memset(static_cast<char *>(samples) + count, 0, std::size_t(size - count));
}

// Fades in the first samples of a piece. A piece that loops begins with notes that still sound from its end; the first
// time nothing comes before them, and such a sudden start would click.
void MusicStream::FadeIn(std::int16_t *samples, long count)
{
	constexpr long length = 400;
	for (long i = 0; i < count && mFadedIn < length; i++)
		samples[i] = std::int16_t(samples[i] * mFadedIn++ / length);
}

void MusicStream::Unpack(int size)
{
	std::int16_t part[4096];
	bool hasBegunAnew = false; // a piece without a single sample would restart for ever
	while (!mIsOver && SDL_AudioStreamAvailable(mSamples.get()) < size) {
		int section = 0;
		const long count = ov_read(
			&mFile, reinterpret_cast<char *>(part), sizeof part, SDL_BYTEORDER == SDL_BIG_ENDIAN, 2, 1, &section);
		if (count > 0) {
			FadeIn(part, count / long(sizeof *part));
			SDL_AudioStreamPut(mSamples.get(), part, int(count));
			hasBegunAnew = false;
		} else if (count == 0 && mLoops && !hasBegunAnew) {
			hasBegunAnew = ov_pcm_seek(&mFile, 0) == 0;
			mIsOver = !hasBegunAnew;
		} else if (count != OV_HOLE) {
			mIsOver = true;
			SDL_AudioStreamFlush(mSamples.get());
		}
	}
}
