#pragma once

#include "engine/Component.h"
#include "windows/UIRootCacheManager.h"

// A screen of the game: the component on the root of a window's template. A new one is a class like this, a row in
// Windows.cpp, and a template of the row's name. With `Open` in its DESCRIBE line it also opens by its number:
//
//     class FenroRedWorkerScript : public FenroUI {
//     public:
//         static void Open(int seconds)
//         {
//             if (Ref<FenroRedWorkerScript> screen = UIRootCacheManager::GetFunc<FenroRedWorkerScript>())
//                 screen->Show(seconds);
//         }
//     private:
//         void Show(int seconds);
//         Ref<Label> mLabelTime; // filled in by the template
//         DESCRIBED(FenroRedWorkerScript, FenroUI)
//     };
//
// Opening twice shows the open one anew. The template's close control is bound to OnCloseClick, and the end of its
// state "WindowClose" to OnCloseAnimation; a window without an animator goes at once.
class FenroUI : public Component {
public:
	virtual void CloseUI();
	void OnCloseClick() { CloseUI(); }
	// Called when the window has closed before the player's eyes: it leaves the stack.
	virtual void OnCloseAnimation();
	bool IsClosing() const { return mIsClosing; }

protected:
	// `pay` does what the end of the window brings, such as new tasks or open land. It is called once for this opening,
	// whatever ends it: the window's button, a jump elsewhere, another board. The window may be gone by then.
	void AtEnd(std::function<void()> pay) { UIRootCacheManager::PayAtEnd(GetObject(), std::move(pay)); }
	// For windows with a closing animation of their own: `state` is a state of their animator, whose end is bound to
	// OnCloseAnimation.
	void CloseWith(std::string_view state);

private:
	bool mIsClosing = false;

	DESCRIBED(FenroUI, Component)
};
