#pragma once

#include "engine/Template.h"
#include "engine/World.h"

#include <string>
#include <string_view>

// Small scenes that a test writes down as a template, for which no game data is needed.

// Puts copies of all objects in the text into the scene, and returns the first one.
inline Ref<Object> MakeScene(std::string_view text)
{
	Ref<Object> first;
	for (const Ref<Object> &source : ReadTemplates(text, "scene.txt", nullptr)) {
		const Ref<Object> made = Copy(source);
		first = first ? first : made;
	}
	return first;
}

// Like MakeScene, but puts the objects below "Root", the root of the screens, and adds a camera. All lines must begin
// with a tab, and components must come first.
inline Ref<Object> MakeScreen(std::string_view below)
{
	return MakeScene("object Root\n\tlayer = UI\n\tUIRoot\n" + std::string(below) + R"(
	object Camera
		Camera
			orthographicSize = 1
			layers = UI
		TouchCamera
)");
}
