#pragma once

#include "engine/draw/DrawList.h"
#include "engine/draw/TextLayout.h"
#include "engine/ui/Widget.h"

#include <string>

// A text on the screens. Its size follows the text at once; with a width set, lines are broken and only the height
// follows. For the mark-up see TextLayout.
class Label : public Widget {
public:
	std::string text;
	float fontSize = 24;
	float lineSpacing = 0;
	TextAlign align = TextAlign::Centre;
	Outline outline = Outline::None;
	Color outlineColor{0, 0, 0, 1};

	void SetText(std::string newText) { text = std::move(newText); }
	Vec2 Size() const override;
	// What stands behind "url=" at a point of the screen, as the UI camera sees it; none where there is no link.
	const std::string *LinkAt(Vec2 position) const;

protected:
	void OnDraw(const DrawContext &context) override;

private:
	const TextLayout &Layout() const;

	mutable TextLayout mLayout;

	DESCRIBED(Label, Widget)
};
