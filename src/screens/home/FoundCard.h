#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

class Label;
class UITextureInfo;

// When the player finds a new element, a card with its name rises from it and flies into the book of elements, where
// its present waits. Play goes on meanwhile.
class FoundCard : public Component {
public:
	// Shows the card of a new element. Several cards come one after the other, each beside those that still show. Of
	// many elements at once only the first ones get a card; none does while `book`, the button of the book, is hidden.
	static void Rise(int element, const Ref<Object> &book);

private:
	void Show(int element, const Ref<Object> &book, float delay);
	void FindRoom();
	void OnLanded(Object &);

	// Filled in by the template.
	Ref<UITextureInfo> mPicture;
	Ref<Label> mName;

	Ref<Object> mBook;
	Rect mArea; // where it stands until it flies, measured from the middle of the screen

	DESCRIBED(FoundCard, Component)
};
