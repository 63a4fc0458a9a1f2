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
// Opening a window that is open already updates it. The template's close control is bound to OnCloseClick, and the end
// of its state "WindowClose" to OnCloseAnimation; a window without an animator closes at once.
class FenroUI : public Component {
public:
	virtual void CloseUI();
	void OnCloseClick() { CloseUI(); }
	// Called at the end of the closing animation: takes the window off the stack.
	virtual void OnCloseAnimation();
	bool IsClosing() const { return mIsClosing; }

protected:
	// Registers `pay`, which is called once when the window ends, whatever ends it: a button, a jump elsewhere, another
	// board. It does what the end of the window brings, such as new tasks or open land. The window may be gone by then.
	void AtEnd(std::function<void()> pay) { UIRootCacheManager::PayAtEnd(GetObject(), std::move(pay)); }
	// Closes a window with a closing animation of its own: `state` is a state of its animator, whose end is bound to
	// OnCloseAnimation.
	void CloseWith(std::string_view state);

private:
	bool mIsClosing = false;

	DESCRIBED(FenroUI, Component)
};
