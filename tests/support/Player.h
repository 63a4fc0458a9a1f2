#pragma once

#include "engine/Object.h"

#include <string>
#include <string_view>

// Plays in a test as a person would: finds things on the screen, touches them with a finger, reads what stands there.
// Time only passes by frames; nothing sleeps.
class Player {
public:
	// Gives the screen the size for which the game is designed. There is no window.
	Player();

	// Lets time pass in frames of a thirtieth of a second, or until a condition holds; false when it never does.
	void Pass(float seconds);
	bool PassUntil(const std::function<bool()> &holds, float longest = 30);

	// Returns an object by its path, as FindObject does. Throws when there is no such active object.
	Object &Find(std::string_view path) const;
	bool Sees(std::string_view path) const;
	std::string Read(std::string_view path) const; // the text of the first label there or below

	// These touch a thing in its middle. They throw when something else lies over it and would be touched instead.
	void Click(std::string_view path) { Click(PlaceOf(path)); }
	void Hold(std::string_view path, float seconds);
	void Drag(std::string_view path, Vec2 by) { Drag(PlaceOf(path), PlaceOf(path) + by); }
	void Roll(std::string_view path, float notches); // the wheel of the mouse
	Vec2 PlaceOf(std::string_view path) const;

	// For these, positions are in pixels from the bottom left.
	void Click(Vec2 position);
	void Drag(Vec2 from, Vec2 to);
	void Press(Vec2 position);
	void MoveTo(Vec2 position, int frames = 5);
	void Release();
	void Type(const std::string &text);

	// Saves what the cameras see now as a PNG picture, for looking at it.
	void SavePicture(const std::string &file) const;

private:
	Vec2 mFinger{0};
};
