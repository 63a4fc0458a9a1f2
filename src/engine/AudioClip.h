#pragma once

#include "engine/FieldText.h"

#include <functional>
#include <memory>
#include <string>

// A sound from the game's data. This is a handle: copies are cheap and share the sound. Playing none is silence.
class AudioClip {
public:
	AudioClip() = default;

	// None, and one line in the log, when the bytes are neither a WAV nor an Ogg file.
	static AudioClip FromFile(const std::string &name, std::string bytes);

	explicit operator bool() const { return mSound != nullptr; }
	bool operator==(const AudioClip &) const = default;

	const std::string &Name() const;
	float Seconds() const;

	// Templates name their clips; this finds them. Set once at the start.
	using Source = std::function<AudioClip(std::string_view name)>;
	static void SetSource(Source source);
	static AudioClip Find(std::string_view name);

	// What the sound card works with. GetSound gives null for an empty clip.
	struct Sound {
		std::string name;
		float seconds = 0;
		std::string file;
		std::shared_ptr<void> samples; // unpacked when it is first heard, in place of the file

		// An Ogg file: long, and kept packed.
		bool IsMusic() const { return file.starts_with("OggS"); }
	};
	Sound *GetSound() const { return mSound.get(); }

private:
	std::shared_ptr<Sound> mSound;
};

template <>
struct FieldText<AudioClip> {
	static void Read(AudioClip &field, std::string_view text, FieldReader &);
};
