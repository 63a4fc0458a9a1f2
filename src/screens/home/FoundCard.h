#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

class Label;
class UITextureInfo;

// The player has something for the first time: its card rises from it with its name, and flies into the Book, where its
// present waits. Play goes on meanwhile.
class FoundCard : public Component {
public:
	// Several come one after the other, each beside those that can still be read. Where new land brings many, or the
	// Book has no door yet, its mark is enough.
	static void Rise(int element, const Ref<Object> &book);

private:
	void Show(int element, const Ref<Object> &book, float delay);
	void FindRoom();
	void OnLanded(Object &);

	// Filled in by the template.
	Ref<UITextureInfo> mPicture;
	Ref<Label> mName;

	Ref<Object> mBook;
	Rect mArea; // around the middle of the screens, until it flies

	DESCRIBED(FoundCard, Component)
};
