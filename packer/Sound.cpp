#include "packer/Sound.h"

#include <algorithm>
#include <cmath>
#include <complex>
#include <numbers>
#include <sstream>
#include <stdexcept>
#include <tuple>
#include <vorbis/vorbisenc.h>

namespace packer {

namespace {
constexpr int rate = 32000; // samples a second: enough for soft sounds, and small
constexpr float turn = 2 * std::numbers::pi_v<float>;
constexpr float MusicLoudness = 0.063f; // -24 dB

// Returns the pitch of a note, such as "C4", "F#3" or "Bb5", in hertz; 0 for "hiss".
float ReadPitch(const Line &line, const std::string &name)
{
	if (name == "hiss")
		return 0;
	constexpr int steps[] = {9, 11, 0, 2, 4, 5, 7}; // half tones above C, of the notes from A to G
	std::size_t next = 1;
	if (name.size() < 2 || name[0] < 'A' || name[0] > 'G')
		line.Fail("\"" + name + "\" is no note like C4, F#3 or Bb5");
	int step = steps[name[0] - 'A'];
	if (name[next] == '#' || name[next] == 'b')
		step += name[next++] == '#' ? 1 : -1;
	if (next + 1 != name.size() || name[next] < '0' || name[next] > '8')
		line.Fail("\"" + name + "\" is no note like C4, F#3 or Bb5");
	return 440 * std::exp2((step - 9) / 12.0f + (name[next] - '4'));
}

// Raises a pitch by some steps on the scale C D E G A, in which all notes sound well together and with the music.
float StepHigher(const Line &line, float pitch, int steps)
{
	constexpr int scale[] = {0, 2, 4, 7, 9};
	if (steps == 0 || pitch == 0)
		return pitch;
	const int halfTones = int(std::lround(12 * std::log2(pitch / 440))) + 9 + 12 * 4; // above C0
	const auto *place = std::ranges::find(scale, halfTones % 12);
	if (place == std::end(scale))
		line.Fail("a sound with steps is played on C, D, E, G and A");
	const int step = int(place - scale) + steps;
	return pitch * std::exp2(float(scale[step % 5] - *place) / 12 + float(step / 5));
}

// Makes a tune as loud as all others, which is quieter than everything else.
void SetLoudness(std::vector<float> &wave)
{
	double sum = 0;
	for (float sample : wave)
		sum += sample * sample;
	if (sum <= 0)
		return;
	const float factor = MusicLoudness / float(std::sqrt(sum / double(wave.size())));
	for (float &sample : wave)
		sample *= factor;
}

void AppendNumber(std::string &bytes, std::uint32_t number, int size)
{
	for (int i = 0; i < size; i++)
		bytes += char(number >> 8 * i);
}

std::string ToWav(const std::vector<float> &wave)
{
	std::string bytes = "RIFF";
	AppendNumber(bytes, 36 + wave.size() * 2, 4);
	bytes += "WAVEfmt ";
	AppendNumber(bytes, 16, 4);
	AppendNumber(bytes, 1, 2); // plain samples
	AppendNumber(bytes, 1, 2); // one channel
	AppendNumber(bytes, rate, 4);
	AppendNumber(bytes, rate * 2, 4);
	AppendNumber(bytes, 2, 2);
	AppendNumber(bytes, 16, 2);
	bytes += "data";
	AppendNumber(bytes, wave.size() * 2, 4);
	for (float sample : wave)
		AppendNumber(bytes, std::uint16_t(std::int16_t(std::lround(std::tanh(sample) * 32000))), 2);
	return bytes;
}

// Encodes music, which is long and takes a tenth of the space this way. Unlike sounds, it may begin a moment late.
std::string ToOgg(const std::vector<float> &wave)
{
	constexpr float quality = 0.4f; // of 1
	vorbis_info info;
	vorbis_comment comment;
	vorbis_dsp_state encoder;
	vorbis_block block;
	ogg_stream_state stream;
	vorbis_info_init(&info);
	if (vorbis_encode_init_vbr(&info, 1, rate, quality) != 0)
		throw std::runtime_error("music cannot be packed");
	vorbis_comment_init(&comment);
	vorbis_analysis_init(&encoder, &info);
	vorbis_block_init(&encoder, &block);
	ogg_stream_init(&stream, 1); // always the same number, so that the same music makes the same file

	std::string bytes;
	ogg_page page;
	auto write = [&](int (*next)(ogg_stream_state *, ogg_page *)) {
		while (next(&stream, &page)) {
			bytes.append(reinterpret_cast<const char *>(page.header), page.header_len);
			bytes.append(reinterpret_cast<const char *>(page.body), page.body_len);
		}
	};
	ogg_packet packets[3];
	vorbis_analysis_headerout(&encoder, &comment, &packets[0], &packets[1], &packets[2]);
	for (ogg_packet &packet : packets)
		ogg_stream_packetin(&stream, &packet);
	write(ogg_stream_flush);

	constexpr std::size_t part = 4096;
	for (std::size_t done = 0, count = part; count > 0; done += count) {
		count = std::min(part, wave.size() - done); // 0 tells the encoder that this is the end
		float *samples = *vorbis_analysis_buffer(&encoder, int(part));
		for (std::size_t i = 0; i < count; i++)
			samples[i] = std::tanh(wave[done + i]);
		vorbis_analysis_wrote(&encoder, int(count));
		while (vorbis_analysis_blockout(&encoder, &block) == 1) {
			vorbis_analysis(&block, nullptr);
			vorbis_bitrate_addblock(&block);
			while (vorbis_bitrate_flushpacket(&encoder, &packets[0])) {
				ogg_stream_packetin(&stream, &packets[0]);
				write(ogg_stream_pageout);
			}
		}
	}
	write(ogg_stream_flush);

	ogg_stream_clear(&stream);
	vorbis_block_clear(&block);
	vorbis_dsp_clear(&encoder);
	vorbis_comment_clear(&comment);
	vorbis_info_clear(&info);
	return bytes;
}

constexpr int RoomTail = rate * 9 / 10; // samples until the reverb is over

// Adds the reverb of a small room, by a feedback delay network: an even tail that gets quieter and duller, and in which
// no single echo is heard. In a loop, the tail of the end reaches over into the beginning.
void AddEcho(std::vector<float> &wave, float strength, bool loops)
{
	struct Delay {
		std::vector<float> samples; // a ring, whose oldest sample is at `place`
		float loss;
		std::size_t place = 0;
		float output = 0;
	};
	constexpr float softness = 0.7f, share = 0.2f;
	std::vector<Delay> delays;
	for (int length : {1021, 1187, 1361, 1553, 1709, 1931, 2129, 2357}) // with common factors they would ring
		delays.push_back({std::vector<float>(length), std::pow(0.001f, float(length) / rate)}); // -60 dB in a second
	const int size = int(wave.size());
	for (int i = loops ? -RoomTail : 0; i < size; i++) {
		float sum = 0, heard = 0;
		for (Delay &delay : delays) {
			delay.output += (delay.samples[delay.place] - delay.output) * softness;
			sum += delay.output;
			heard = delay.output - heard;
		}
		// All outputs are mixed into each input, by a Householder matrix: it neither adds nor loses energy.
		const float input = wave[i >= 0 ? i : (i % size + size) % size], shared = sum * 2 / float(delays.size());
		for (Delay &delay : delays) {
			delay.samples[delay.place] = input + (delay.output - shared) * delay.loss;
			delay.place = delay.place + 1 < delay.samples.size() ? delay.place + 1 : 0;
		}
		if (i >= 0)
			wave[i] += heard * strength * share;
	}
}
}

SoundBook::SoundBook(const std::filesystem::path &folder)
{
	for (const auto &file : FilesIn(folder, ".txt"))
		Read(file);
}

void SoundBook::Read(const std::filesystem::path &file)
{
	std::size_t first = mEntries.size(); // the first of the entries to which the next notes belong
	for (Line &line : ReadLines(file)) {
		if (line.Depth() > 0) {
			if (first == mEntries.size())
				line.Fail("a note must stand below a sound");
			for (std::size_t i = first; i < mEntries.size(); i++)
				mEntries[i]->lines.push_back(line);
			continue;
		}
		std::string kind = line.Word();
		if (kind == "instrument") {
			mInstrumentText += line.Text() + "\n";
			std::string name = line.Word();
			mInstruments[name] = ReadInstrument(line);
			continue;
		}
		if (kind != "sound" && kind != "music")
			line.Fail("\"" + kind + "\" is none of instrument, sound, music; notes begin with a tab");
		auto entry = std::make_unique<Entry>();
		entry->isMusic = kind == "music";
		entry->name = line.Word();
		entry->place = line.Place();
		int steps = 0, turns = 0;
		while (!line.IsDone()) {
			std::string word = line.Word();
			if (word == "tempo" && entry->isMusic)
				entry->tempo = line.Number();
			else if (word == "groups" && entry->isMusic)
				entry->group = std::max(line.Whole(), 1);
			else if (word == "echo")
				entry->echo = line.Number();
			else if (word == "steps" && !entry->isMusic)
				steps = line.Whole();
			else if (word == "turns" && !entry->isMusic)
				turns = line.Whole();
			else
				line.Fail("a " + kind + " has no \"" + word + "\"");
		}
		if (entry->isMusic && entry->tempo <= 0)
			line.Fail("music needs a tempo");
		first = mEntries.size();
		for (int i = 0; i < steps; i++) {
			auto step = std::make_unique<Entry>(*entry);
			step->name += std::to_string(i + 1);
			step->higher = i;
			mEntries.push_back(std::move(step));
		}
		if (steps > 0)
			continue;
		for (int i = 1; i < turns; i++) {
			auto turn = std::make_unique<Entry>(*entry);
			turn->name += "~" + std::to_string(i + 1);
			turn->tuned = std::exp2((i % 2 == 1 ? 0.6f : -0.6f) / 12);
			mEntries.push_back(std::move(turn));
		}
		mEntries.push_back(std::move(entry));
	}
}

SoundBook::Instrument SoundBook::ReadInstrument(Line &line) const
{
	Instrument instrument;
	while (!line.IsDone()) {
		std::string word = line.Word();
		if (word == "attack") {
			instrument.attack = line.Number();
		} else if (word == "fade") {
			instrument.fade = line.Number();
		} else if (word == "release") {
			instrument.release = line.Number();
		} else if (word == "wobble") {
			instrument.wobble = line.Number();
		} else if (word == "partials") {
			instrument.partials.clear();
			while (line.IsNumber())
				instrument.partials.push_back(line.Number());
		} else {
			line.Fail("\"" + word + "\" is none of attack, fade, release, wobble, partials");
		}
	}
	return instrument;
}

const SoundBook::Instrument &SoundBook::Find(Line &line) const
{
	std::string name = line.Word();
	auto place = mInstruments.find(name);
	if (place == mInstruments.end())
		line.Fail("there is no instrument " + name);
	return place->second;
}

std::string SoundBook::Recipe(const Entry &entry) const
{
	std::string recipe = mInstrumentText + std::to_string(entry.tempo) + " " + std::to_string(entry.echo) + " " +
						 std::to_string(entry.group) + "\n";
	if (entry.higher > 0)
		recipe += "steps up " + std::to_string(entry.higher) + "\n";
	if (entry.tuned != 1)
		recipe += "tuned " + std::to_string(entry.tuned) + "\n";
	for (const Line &line : entry.lines)
		recipe += line.Text() + "\n";
	return recipe;
}

std::string SoundBook::Play(const Entry &entry) const
{
	Wave wave;
	if (entry.isMusic)
		PlayMusic(wave, entry);
	else
		PlaySound(wave, entry);
	if (entry.echo > 0)
		AddEcho(wave, entry.echo, entry.isMusic);
	if (!entry.isMusic)
		return ToWav(wave);
	SetLoudness(wave);
	return ToOgg(wave);
}

void SoundBook::PlaySound(Wave &wave, const Entry &entry) const
{
	struct Played {
		const Instrument *instrument;
		Note note;
	};
	std::vector<Played> notes;
	float end = 0.05f;
	for (Line line : entry.lines) {
		const Instrument &instrument = Find(line);
		Note note;
		note.pitch = note.endPitch = ReadPitch(line, line.Word());
		note.length = 0.1f;
		note.loudness = 0.5f;
		while (!line.IsDone()) {
			std::string word = line.Word();
			if (word == "at")
				note.start = line.Number();
			else if (word == "for")
				note.length = line.Positive();
			else if (word == "loud")
				note.loudness = line.Number();
			else if (word == "to")
				note.endPitch = ReadPitch(line, line.Word());
			else
				line.Fail("\"" + word + "\" is none of at, for, loud, to");
		}
		if (note.start < 0)
			line.Fail("a sound begins at 0");
		// A long note at one pitch stays in tune with the music.
		const float tuned = note.pitch == note.endPitch && note.length > 0.1f ? 1 : entry.tuned;
		note.pitch = StepHigher(line, note.pitch, entry.higher) * tuned;
		note.endPitch = StepHigher(line, note.endPitch, entry.higher) * tuned;
		note.loudness *= std::exp2(-0.07f * float(entry.higher)); // high notes sound louder
		end = std::max(end, note.start + note.length + instrument.release);
		notes.push_back({&instrument, note});
	}
	wave.resize(std::size_t(end * rate) + (entry.echo > 0 ? RoomTail : 0));
	for (const Played &played : notes)
		Add(wave, played.note.start, Sounding(*played.instrument, played.note));
}

void SoundBook::PlayMusic(Wave &wave, const Entry &entry) const
{
	struct Beat {
		std::string notes;
		float loudness;
	};
	struct Voice {
		const Instrument *instrument;
		std::vector<Beat> beats;
	};
	std::vector<Voice> voices;
	std::size_t beatCount = 0;
	for (Line line : entry.lines) {
		const Instrument &instrument = Find(line);
		float loudness = 0.3f;
		int times = 1;
		for (std::string word = line.Word(); word != ":"; word = line.Word()) {
			if (word == "loud")
				loudness = line.Number();
			else if (word == "times")
				times = line.Whole();
			else
				line.Fail("a line of music has no \"" + word + "\"");
		}
		std::vector<Beat> beats;
		while (!line.IsDone()) {
			const std::string notes = line.Word();
			beats.push_back({notes, loudness});
			if (notes != "-" && notes != ".") {
				std::istringstream chord(notes);
				for (std::string name; std::getline(chord, name, '+');)
					ReadPitch(line, name);
			}
		}
		auto voice = std::find_if(
			voices.begin(), voices.end(), [&](const Voice &other) { return other.instrument == &instrument; });
		if (voice == voices.end())
			voice = voices.insert(voices.end(), {&instrument, {}});
		for (int i = 0; i < times; i++)
			voice->beats.insert(voice->beats.end(), beats.begin(), beats.end());
		beatCount = std::max(beatCount, voice->beats.size());
	}
	if (beatCount == 0)
		throw SourceError(entry.place, "there are no notes below it");
	// As if played by hand: the first eighth of a group is stressed, and no two notes in a row are equally loud or
	// equally late. The lengths of the lists fit no bar, so the same bar sounds different each time.
	constexpr float weak = 0.8f, touches[] = {1, 0.9f, 1.08f, 0.94f, 1.04f, 0.88f, 1.1f};
	constexpr float lateness[] = {0, 0.006f, 0.002f, 0.008f, 0.001f, 0.005f, 0.003f, 0.007f, 0, 0.004f, 0.002f};
	std::size_t strikes = 0;
	const float beat = 30 / entry.tempo;
	wave.resize(std::size_t(beatCount * beat * rate));
	for (const Voice &voice : voices) {
		// Tunes repeat the same notes, so each is computed once.
		std::map<std::tuple<float, std::size_t, float>, Wave> known; // by pitch, beats and loudness
		for (std::size_t i = 0; i < voice.beats.size(); i++) {
			const auto &[notes, loudness] = voice.beats[i];
			if (notes == "-" || notes == ".")
				continue;
			std::size_t end = i + 1;
			while (end < voice.beats.size() && voice.beats[end].notes == "-")
				end++;
			std::istringstream chord(notes);
			for (std::string name; std::getline(chord, name, '+');) {
				const float pitch = ReadPitch(entry.lines.front(), name);
				Wave &sound = known[{pitch, end - i, loudness}];
				if (sound.empty())
					sound = Sounding(*voice.instrument, {pitch, pitch, 0, (end - i) * beat, loudness});
				Add(wave, i * beat + lateness[strikes % std::size(lateness)], sound,
					(i % entry.group == 0 ? 1 : weak) * touches[strikes % std::size(touches)]);
			}
			strikes++;
		}
	}
}

// Adds a note to a wave. What reaches over the end goes on at the beginning, so that music loops without a gap.
void SoundBook::Add(Wave &wave, float start, const Wave &note, float loudness)
{
	std::size_t place = std::size_t(start * rate) % wave.size();
	for (const float sample : note) {
		wave[place] += sample * loudness;
		place = place + 1 < wave.size() ? place + 1 : 0;
	}
}

SoundBook::Wave SoundBook::Sounding(const Instrument &instrument, const Note &note)
{
	const int count = int((note.length + instrument.release) * rate);
	Wave wave(count);
	std::uint32_t noise = 12345;
	float soft = 0, phase = 0;
	for (int i = 0; i < count; i++) {
		const float time = float(i) / rate;
		float strength = note.loudness * std::min(1.0f, time / std::max(instrument.attack, 0.0005f));
		if (instrument.fade > 0)
			strength *= std::exp(-3 * time / instrument.fade);
		if (time > note.length)
			strength *= 1 - (time - note.length) / std::max(instrument.release, 0.0005f);
		float sample = 0;
		if (note.pitch == 0) {
			noise = noise * 1664525 + 1013904223;
			soft += (float(noise >> 8) / (1 << 23) - 1 - soft) * 0.3f;
			sample = soft;
		} else {
			float pitch = note.pitch;
			if (note.endPitch != note.pitch)
				pitch *= std::pow(note.endPitch / note.pitch, std::min(1.0f, time / note.length));
			if (instrument.wobble > 0)
				pitch *= 1 + instrument.wobble * 0.01f * std::sin(turn * 5 * time);
			phase += pitch / rate;
			phase -= std::floor(phase);
			// Partials are multiples of the pitch, so one multiplication leads from each to the next. On strings and
			// bells, the higher ones fade sooner.
			std::complex<float> partial = std::polar(1.0f, turn * phase);
			const std::complex<float> next = partial * (instrument.fade > 0 ? std::exp(-2 * time) : 1);
			for (const float loudness : instrument.partials) {
				sample += loudness * partial.imag();
				partial *= next;
			}
		}
		wave[i] = sample * strength;
	}
	return wave;
}

}
