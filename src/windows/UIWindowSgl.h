#pragma once

#include "core/QVMonoSignleton.h"
#include "windows/UIRootCacheManager.h"

// The part of an older window's opener that does not depend on its class: it makes the window from its template, puts
// it below "UIRootCache" and, if it belongs there, on the stack of screens, and hides and ends the window together with
// itself.
class WindowOpener : public Component {
public:
	const Ref<Object> &Window() const { return mWindow; }

protected:
	// Returns the window, made when there is none yet. Returns null, and logs an error, while there is no
	// "UIRootCache".
	Ref<Object> GetWindow(const Ref<Object> &parent);

	void OnEnabled() override;
	void OnDisabled() override;
	void OnDestroyed() override;

	static void Pop(std::string_view className, void (*hide)());

	Ref<Object> mWindow;

	DESCRIBED(WindowOpener, Component)
};

// The opener of an older window, or of one that is not on the stack of screens: a message box, a toast, the wait
// overlay. A new one takes a row in Windows.cpp and this:
//
//     class SignInSgl : public UIWindowSgl<SignInSgl, SignInScript> {
//         DESCRIBED(SignInSgl, WindowOpener)
//     };
//     if (Ref<SignInScript> window = SignInSgl::Open())
//         window->Show(days);
template <class Self, class Script>
class UIWindowSgl : public QVMonoSignleton<Self, WindowOpener> {
public:
	// Returns the open window, or opens a new one. `parent` only counts for a new one; by default it is "UIRootCache".
	static Ref<Script> Open(const Ref<Object> &parent = nullptr)
	{
		Ref<Object> window = Self::GetInstance().GetWindow(parent);
		return window ? window->template GetBelow<Script>(true) : nullptr;
	}
	static Ref<Script> GetOpen()
	{
		Ref<Self> self = Self::GetInstanceWithoutCreate();
		return self && self->mWindow ? self->mWindow->template GetBelow<Script>(true) : nullptr;
	}
	static void Hidden() { Self::DestroyInstance(); }
	// Like Hidden, but a screen of the stack closes only when no other one lies over it.
	static void PopHidden() { WindowOpener::Pop(Self::StaticDescription().Name(), &Self::Hidden); }
};
