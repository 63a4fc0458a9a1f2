#pragma once

#include "engine/Description.h"
#include "engine/motion/Curve.h"

#include <cstdint>
#include <functional>
#include <limits>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// A movement of what lies below an object: where each thing is at which moment, how large, how visible, and what is
// called on the way.
struct AnimationClip {
	enum class Target : std::uint8_t { Position, Rotation, Scale, Alpha, Color, Active, Field };
	struct Track {
		std::string path; // the path from the animated object to the one that moves; "." is the animated object
		Target target;
		std::vector<Curve> values;
		const Description *component = nullptr; // the class that has the field
		const Field *field = nullptr;
	};
	static constexpr float AtEnd = std::numeric_limits<float>::infinity();
	struct Event {
		float time;
		std::string operation;
	};

	std::string name;
	bool isLooping = false;
	float length = 0; // the time of the last key or event
	std::vector<Track> tracks;
	std::vector<Event> events; // sorted by time
};

// The clips of one file, `content/clips/Window.clip`, which a template names in one line: `clips = Window`. They are
// the states of an animator, which begins with the first, or the movements of a figure.
//
//     clip WindowOpen
//         Root scale 0:0.7 0.15:1.05 0.2:1        an object, what changes, and the curve in seconds
//         Root alpha 0:0 0.1:1
//     clip WindowClose
//         Root alpha 0:1 0.15:0
//         end OnCloseAnimation                    an operation, called at the end or at a number of seconds
//     clip Shake loop                             runs until another is played
//         "Item (1)" rotation 0:-5 0.2:5 0.4:-5
//     clip NewTaskClose : WindowClose             begins as a copy, of this file or of another (Window/WindowClose)
//
// What changes is the position (two or three numbers), the rotation in degrees (one, about z, or three), the scale (one
// for all directions, two or three), alpha, color (#rrggbb), active (yes, no), or a field of a component with one to
// four numbers, like Sprite.fill. For the curves see Curve.h.
class AnimationClips {
public:
	// Reads the text of a clip file. Throws a FormatError that names the line.
	static AnimationClips FromText(const std::string &fileName, std::string_view text);

	const std::vector<std::shared_ptr<const AnimationClip>> &All() const { return mClips; }
	// Returns null when there is no clip of this name.
	std::shared_ptr<const AnimationClip> Find(std::string_view name) const;

	// The function that returns the text of a clip file by its name. It is set once at the start.
	using Source = std::function<std::optional<std::string>(std::string_view name)>;
	static void SetSource(Source source);
	// Reads a clip file. Throws a FormatError when there is no such file.
	static AnimationClips Load(std::string_view name);

private:
	std::vector<std::shared_ptr<const AnimationClip>> mClips;
};

// Reads the clips that a template names, and makes sure that the template has all that they move and call.
template <>
struct FieldText<AnimationClips> {
	static void Read(AnimationClips &field, std::string_view text, FieldReader &reader);
};
