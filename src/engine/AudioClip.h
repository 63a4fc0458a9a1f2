#pragma once

#include "engine/FieldText.h"

#include <functional>
#include <memory>
#include <string>

// A sound from the game's data. This is a handle: copies are cheap and share the sound. An empty one plays as silence.
class AudioClip {
public:
	AudioClip() = default;

	// Makes a clip from the bytes of a WAV or Ogg file. Returns an empty one, and logs an error, when they are neither.
	static AudioClip FromFile(const std::string &name, std::string bytes);

	explicit operator bool() const { return mSound != nullptr; }
	bool operator==(const AudioClip &) const = default;

	const std::string &Name() const;
	float Seconds() const;

	// The function that finds the clip that a template names. It is set once at the start.
	using Source = std::function<AudioClip(std::string_view name)>;
	static void SetSource(Source source);
	static AudioClip Find(std::string_view name);

	// The data of a clip, for the sound card. GetSound returns null for an empty clip.
	struct Sound {
		std::string name;
		float seconds = 0;
		std::string file;
		std::shared_ptr<void> samples; // the unpacked sound; made, and `file` emptied, when it is first played

		// Whether this is an Ogg file: a long one, which stays packed.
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
