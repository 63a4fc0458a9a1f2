#pragma once

#include "engine/AudioClip.h"
#include "engine/Ref.h"
#include "engine/draw/Texture.h"

#include <memory>
#include <string>
#include <variant>
#include <vector>

class Object;
struct Asset;

// Something from the game's data, unpacked and ready for use. Copies share it. Only the functions for its kind return
// something.
class GameAsset {
public:
	GameAsset() = default;

	explicit operator bool() const { return mContent.index() != 0; }

	// To be copied, never used itself.
	Ref<Object> Template() const;
	// A scene has several at its top.
	std::vector<Ref<Object>> Templates() const;
	Texture Picture() const;
	AudioClip Clip() const;
	// A table, a text, a behaviour tree; null when it is something else.
	const std::string *Bytes() const;

	// None, and one line in the log, when the asset is damaged.
	static GameAsset Unpack(const std::string &name, Asset asset);

private:
	std::variant<std::monostate, std::vector<Ref<Object>>, Texture, AudioClip, std::shared_ptr<const std::string>>
		mContent;
};
