#include "engine/motion/AnimationClip.h"

#include "engine/Colored.h"
#include "engine/Component.h"
#include "engine/FormatError.h"
#include "engine/Object.h"
#include "engine/TextLine.h"

#include <algorithm>

namespace {
AnimationClips::Source animationSource;

struct TargetWord {
	std::string_view word;
	AnimationClip::Target target;
	std::vector<std::size_t> counts; // how many values a key may have
};
const TargetWord targetWords[] = {
	{"position", AnimationClip::Target::Position, {2, 3}},
	{"rotation", AnimationClip::Target::Rotation, {1, 3}},
	{"scale", AnimationClip::Target::Scale, {1, 2, 3}},
	{"alpha", AnimationClip::Target::Alpha, {1}},
	{"color", AnimationClip::Target::Color, {4}},
	{"active", AnimationClip::Target::Active, {1}},
};

// Takes the first word off the text, or what stands in quotes there, and returns it.
std::string TakeWord(std::string_view &text)
{
	text = Trim(text);
	const bool isQuoted = text.starts_with('"');
	const std::size_t end = isQuoted ? text.find('"', 1) : text.find(' ');
	const std::string_view word = text.substr(0, end == std::string_view::npos ? end : end + isQuoted);
	text = Trim(text.substr(word.size()));
	return Unquote(word);
}

AnimationClip FindBase(const AnimationClips &earlier, const std::string &name)
{
	const std::size_t slash = name.rfind('/');
	const bool isElsewhere = slash != std::string::npos;
	const auto base =
		isElsewhere ? AnimationClips::Load(name.substr(0, slash)).Find(name.substr(slash + 1)) : earlier.Find(name);
	if (!base)
		throw FieldError("there is no clip " + name + (isElsewhere ? "" : " before this one"));
	return *base;
}

AnimationClip ReadHead(std::string_view text, const AnimationClips &earlier)
{
	if (TakeWord(text) != "clip" || text.empty())
		throw FieldError("a clip must begin here, like \"clip WindowOpen\"");
	const std::string name = TakeWord(text);
	AnimationClip clip;
	if (text.starts_with(": ")) {
		text.remove_prefix(2);
		clip = FindBase(earlier, TakeWord(text));
	}
	clip.name = name;
	if (text == "loop")
		clip.isLooping = true;
	else if (!text.empty())
		throw FieldError("\"" + std::string(text) + "\" means nothing here");
	return clip;
}

// Returns how many numbers a field consists of, or 0 when no curve can change it.
int CountOfNumbers(const Field &field)
{
	const std::pair<const FieldKind *, int> kinds[] = {{&fieldKind<float>, 1}, {&fieldKind<int>, 1},
		{&fieldKind<Vec2>, 2}, {&fieldKind<Vec3>, 3}, {&fieldKind<Color>, 4}};
	for (const auto &[kind, count] : kinds)
		if (field.kind == kind)
			return count;
	return 0;
}

// Reads the curves of a field, which is written `Class.field`.
AnimationClip::Track ReadFieldTrack(const std::string &path, std::string_view name, std::string_view text)
{
	const std::string_view className = name.substr(0, name.find('.'));
	const Description *component = Description::Find(className);
	const Field *field = component ? component->FindField(name.substr(className.size() + 1)) : nullptr;
	if (!field)
		throw FieldError("there is no field " + std::string(name));
	AnimationClip::Track track{path, AnimationClip::Target::Field, ReadCurves(text), component, field};
	if (track.values.empty() || CountOfNumbers(*field) != int(track.values.size()))
		throw FieldError(std::string(name) + " does not have " + std::to_string(track.values.size()) + " values");
	return track;
}

AnimationClip::Track ReadTrack(const std::string &path, std::string_view text)
{
	const std::string word = TakeWord(text);
	if (word.find('.') != std::string::npos)
		return ReadFieldTrack(path, word, text);
	const auto target = std::ranges::find(targetWords, word, &TargetWord::word);
	if (target == std::end(targetWords))
		throw FieldError("there is no \"" + word + "\" that could change");
	AnimationClip::Track track{path, target->target, ReadCurves(text)};
	if (std::ranges::count(target->counts, track.values.size()) == 0)
		throw FieldError(word + " does not have " + std::to_string(track.values.size()) + " values");
	if (track.target == AnimationClip::Target::Active)
		track.values[0].between = Curve::InSteps;
	return track;
}

void ReadLine(AnimationClip &clip, std::string_view text)
{
	const std::string first = TakeWord(text);
	const bool isAtEnd = first == "end";
	const bool isEvent = isAtEnd || (text.find(' ') == std::string_view::npos && std::isdigit(first[0]));
	if (!isEvent) {
		clip.tracks.push_back(ReadTrack(first, text));
		clip.length = std::max(clip.length, clip.tracks.back().values[0].keys.back().time);
		return;
	}
	const float time = isAtEnd ? AnimationClip::AtEnd : ReadNumber(first);
	clip.events.insert(
		std::ranges::upper_bound(clip.events, time, {}, &AnimationClip::Event::time), {time, std::string(text)});
	if (!isAtEnd)
		clip.length = std::max(clip.length, time);
}

// Whether a component of the object or of one above it has the operation.
bool CanCall(const Object &object, std::string_view operation)
{
	for (const auto &component : object.Components())
		if (component->GetDescription().FindOperation(operation))
			return true;
	const Ref<Object> parent = object.Parent();
	return parent && CanCall(*parent, operation);
}

void Check(const AnimationClip &clip, FieldReader &reader)
{
	for (const AnimationClip::Track &track : clip.tracks) {
		const bool isOwn = track.path == ".";
		auto &target = static_cast<Object &>(reader.FindTarget(isOwn ? "." : "./" + track.path, ""));
		const bool needsColor =
			track.target == AnimationClip::Target::Alpha || track.target == AnimationClip::Target::Color;
		if (needsColor && !Colored::On(target))
			throw FieldError(track.path + " has nothing with a colour");
		if (track.component && !target.FindComponent(*track.component))
			throw FieldError(track.path + " has no " + track.component->Name());
	}
	const auto &self = static_cast<Object &>(reader.FindTarget(".", ""));
	for (const AnimationClip::Event &event : clip.events)
		if (!CanCall(self, event.operation))
			throw FieldError("no component here or above has an operation " + event.operation);
}
}

AnimationClips AnimationClips::FromText(const std::string &fileName, std::string_view text)
{
	AnimationClips clips;
	AnimationClip open;
	auto close = [&] {
		if (!open.name.empty())
			clips.mClips.push_back(std::make_shared<AnimationClip>(std::move(open)));
	};
	for (const TextLine &line : SplitLines(text)) {
		try {
			if (line.depth == 0) {
				close();
				open = ReadHead(line.text, clips);
			} else if (line.depth == 1 && !open.name.empty()) {
				ReadLine(open, line.text);
			} else {
				throw FieldError("it stands too far in");
			}
		} catch (const FieldError &error) {
			throw FormatError(fileName + ":" + std::to_string(line.number) + ": " + error.what());
		}
	}
	close();
	return clips;
}

std::shared_ptr<const AnimationClip> AnimationClips::Find(std::string_view name) const
{
	const auto clip = std::ranges::find(mClips, name, [](const auto &clip) -> std::string_view { return clip->name; });
	return clip == mClips.end() ? nullptr : *clip;
}

void AnimationClips::SetSource(Source newSource)
{
	animationSource = std::move(newSource);
}

AnimationClips AnimationClips::Load(std::string_view name)
{
	const std::optional<std::string> text = animationSource ? animationSource(name) : std::nullopt;
	if (!text)
		throw FormatError("there are no clips " + std::string(name));
	static std::vector<std::string_view> open;
	if (std::ranges::count(open, name) != 0)
		throw FormatError("the clips " + std::string(name) + " begin with copies of themselves");
	open.push_back(name);
	struct Closer {
		~Closer() { open.pop_back(); }
	} closer;
	return FromText("clips/" + std::string(name) + ".clip", *text);
}

void FieldText<AnimationClips>::Read(AnimationClips &field, std::string_view text, FieldReader &reader)
{
	field = AnimationClips::Load(Unquote(text));
	for (const auto &clip : field.All()) {
		try {
			Check(*clip, reader);
		} catch (const FieldError &error) {
			throw FieldError("clip " + clip->name + ": " + error.what());
		}
	}
}
