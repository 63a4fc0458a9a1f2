#pragma once

#include "engine/Object.h"

#include <functional>
#include <string>
#include <string_view>

// Making, finding and destroying scene objects, and changing scenes. All of it works on the one running world.

Object &NewObject(std::string name);
// A deep copy with its components and field values; handles inside the copied tree point into the copy. It has the
// placement of its source and no parent. Copying none gives none.
Ref<Object> Copy(Ref<Object> source);
// The same, but switched off: place it first, then activate it.
Ref<Object> CopyInactive(Ref<Object> source);
// Gives a copy the placement of its source again, and the values of all fields that templates can fill in, and switches
// it off. Objects that were added to it are destroyed. False, and nothing has changed, when it lacks an object of its
// source by now, or has other components.
bool Renew(Object &copy, Object &source);
// A copy below the parent, at its origin and active. The copy itself is on the parent's layer; what lies below it keeps
// its own.
Ref<Object> AddChild(Object &parent, Ref<Object> source);

// When the call returns, no look-up finds the object any more, its callbacks have run, and handles to it are null.
void DestroyNow(Ref<Object> object);
void DestroyNow(Ref<Component> component);
// Only marks it; all of the above happens at the end of the frame, before drawing.
void Destroy(Ref<Object> object);
void Destroy(Ref<Component> component);
void DestroyLater(Ref<Object> object, float seconds);

// The first component of a kind on an active object, in all loaded scenes.
Component *FindAnyComponent(const Description &kind);
template <class T>
Ref<T> FindAny()
{
	return static_cast<T *>(FindAnyComponent(T::StaticDescription()));
}
// An active object by its name or by a path "A/B/C" that may begin at any object; with a leading "/" it begins at the
// top of a scene.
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
	// Where scenes come from: the top objects of the scene's template, none for an unknown name.
	using SceneSource = std::function<std::vector<Ref<Object>>(std::string_view name)>;
	static void SetSceneSource(SceneSource source);
	// Called at the beginning of each frame for window and touch events, and near its end to draw.
	static void SetInput(std::function<void()> input);
	static void SetDrawing(std::function<void()> draw);

	// One frame forward by some seconds.
	static void Frame(float seconds);
	static bool HasQuit();
	// The application went to the background or came back; it lost or gained the focus.
	static void SetPaused(bool isPaused);
	static void SetFocus(bool hasFocus);

	// For drawing: the hidden top objects, one for each scene and one for what persists.
	static void ForEachTop(const std::function<void(Object &top)> &visit);

	// Tears everything down. What is made afterwards belongs to a new run that begins like the first.
	static void End();

	// A new object that is a template: nothing on it runs, no look-up finds it, copies are made from it.
	static Object &NewTemplate(std::string name);
	// A template that begins as a copy of another one, below a parent within a template or by itself.
	static Object &CopyTemplate(Object &source, Ref<Object> parent = nullptr);

private:
	friend class Object;

	friend struct Trees;

	static Object &TopOf(const Object &object);
	static Object &TopFor(const Object &object);
	static Object &Templates();
};
