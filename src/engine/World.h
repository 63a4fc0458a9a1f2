#pragma once

#include "engine/Object.h"

#include <functional>
#include <string>
#include <string_view>

// Making, finding and destroying scene objects, and changing scenes. All of it works on the one running world.

Object &NewObject(std::string name);
// Makes a deep copy of an object with its components and field values. Handles inside the copied tree point into the
// copy. The copy has the placement of its source and no parent. Returns null when the source is null.
Ref<Object> Copy(Ref<Object> source);
// Makes the same copy, but an inactive one: place it first, then activate it.
Ref<Object> CopyInactive(Ref<Object> source);
// Resets a copy to its source, so that it can be reused: it gets the placement of the source and the values of all
// fields that templates can fill in, and is inactive. Objects that were added to it are destroyed. Returns false, and
// changes nothing, when the copy lacks an object of its source by now, or has other components.
bool Renew(Object &copy, Object &source);
// Adds an active copy below the parent, at its origin. The copy itself gets the parent's layer; what lies below it
// keeps its own.
Ref<Object> AddChild(Object &parent, Ref<Object> source);

// Destroys an object or a component at once. When the call returns, its callbacks have run, no look-up finds it any
// more, and handles to it are null.
void DestroyNow(Ref<Object> object);
void DestroyNow(Ref<Component> component);
// Marks an object or a component, which is then destroyed at the end of the frame, before drawing.
void Destroy(Ref<Object> object);
void Destroy(Ref<Component> component);
void DestroyLater(Ref<Object> object, float seconds);

// Returns the first component of a class on an active object in all loaded scenes, or null.
Component *FindAnyComponent(const Description &kind);
template <class T>
Ref<T> FindAny()
{
	return static_cast<T *>(FindAnyComponent(T::StaticDescription()));
}
// Finds an active object by its name, or by a path "A/B/C" that may begin at any object. With a leading "/", the path
// begins at the top of a scene.
Ref<Object> FindObject(std::string_view path);

// Scenes. Requests are carried out at the end of the frame, in the order asked.
void LoadScene(std::string_view name); // unloads all others; persistent objects stay
void LoadSceneOnTop(std::string_view name);
void UnloadScene(std::string_view name);
bool IsSceneLoaded(std::string_view name);

// Ends the program after this frame.
void Quit();

// The frame loop and what it needs from outside. The program's main function and the tests use it; the game does not.
class World {
public:
	// The function that makes scenes: it returns the top objects of a scene's template, and none for an unknown name.
	using SceneSource = std::function<std::vector<Ref<Object>>(std::string_view name)>;
	static void SetSceneSource(SceneSource source);
	// Set the functions that are called in each frame: at its beginning for window and touch events, and near its end
	// to draw.
	static void SetInput(std::function<void()> input);
	static void SetDrawing(std::function<void()> draw);

	// Runs one frame, in which some seconds pass.
	static void Frame(float seconds);
	static bool HasQuit();
	// Tell all components that the application goes to the background or comes back, and that it loses or gains the
	// focus.
	static void SetPaused(bool isPaused);
	static void SetFocus(bool hasFocus);

	// Visits the hidden top objects: one for each scene, and one for the persistent objects.
	static void ForEachTop(const std::function<void(Object &top)> &visit);

	// Destroys everything. What is made afterwards belongs to a new run that begins like the first.
	static void End();

	// Makes a new object that is a template: nothing on it runs, no look-up finds it, and copies are made from it.
	static Object &NewTemplate(std::string name);
	// Makes a template that begins as a copy of another one, below a parent within a template or by itself.
	static Object &CopyTemplate(Object &source, Ref<Object> parent = nullptr);

private:
	friend class Object;

	friend struct Trees;

	static Object &TopOf(const Object &object);
	static Object &TopFor(const Object &object);
	static Object &Templates();
};
