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

// An unpacked asset: templates, a picture, a sound, or bytes. Only the getter for its kind returns something. Copies
// share the content.
class GameAsset {
public:
	GameAsset() = default;

	explicit operator bool() const { return mContent.index() != 0; }

	// Returns the template, which is there to be copied, not to be used itself.
	Ref<Object> Template() const;
	// Returns all templates at the top level. A scene has several.
	std::vector<Ref<Object>> Templates() const;
	Texture Picture() const;
	AudioClip Clip() const;
	// Returns the content of a table, a text or a behaviour tree; null for other kinds.
	const std::string *Bytes() const;

	// Unpacks an asset. When it is damaged, logs an error and returns an empty GameAsset.
	static GameAsset Unpack(const std::string &name, Asset asset);

private:
	std::variant<std::monostate, std::vector<Ref<Object>>, Texture, AudioClip, std::shared_ptr<const std::string>>
		mContent;
};
