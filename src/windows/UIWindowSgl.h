#pragma once

#include "core/QVMonoSignleton.h"
#include "windows/UIRootCacheManager.h"

// What all openers of older windows do: make the window from its template, hang it below "UIRootCache", keep it on the
// stack of screens when it belongs there, and pass on being hidden and destroyed.
class WindowOpener : public Component {
public:
	const Ref<Object> &Window() const { return mWindow; }

protected:
	// The window, made when there is none. None, and a line in the log, while there is no "UIRootCache".
	Ref<Object> GetWindow(const Ref<Object> &parent);

	void OnEnabled() override;
	void OnDisabled() override;
	void OnDestroyed() override;

	static void Pop(std::string_view className, void (*hide)());

	Ref<Object> mWindow;

	DESCRIBED(WindowOpener, Component)
};

// An older window, and whatever is no screen of the stack: message boxes, toasts, the wait overlay. A row in
// Windows.cpp and this make one:
//
//     class SignInSgl : public UIWindowSgl<SignInSgl, SignInScript> {
//         DESCRIBED(SignInSgl, WindowOpener)
//     };
//     if (Ref<SignInScript> window = SignInSgl::Open())
//         window->Show(days);
template <class Self, class Script>
class UIWindowSgl : public QVMonoSignleton<Self, WindowOpener> {
public:
	// The open one, or a new one. A toast may hang on an object of its own.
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
	// Only when no other screen lies over it.
	static void PopHidden() { WindowOpener::Pop(Self::StaticDescription().Name(), &Self::Hidden); }
};
