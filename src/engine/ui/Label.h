#pragma once

#include "engine/draw/DrawList.h"
#include "engine/draw/TextLayout.h"
#include "engine/ui/Widget.h"

#include <string>
#include <vector>

// A text on the screens. Its size follows the text at once; with a width set, lines are broken and only the height
// follows; with a height too, the text stands in that area as its pivot says. For the mark-up see TextLayout.
class Label : public Widget {
public:
	FontKind font = FontKind::Text;
	TextAlign align = TextAlign::Centre;
	Outline outline = Outline::None;
	Color outlineColor{0, 0, 0, 1};
	Color topColor, bottomColor; // the label's colour is multiplied by these, from the top of the letters to their foot
	bool isItalic = false;
	bool hasMarkup = true; // no: brackets are shown as text
	// The least distance between the text and the sides of the widget on the parent object, such as a button or a
	// ribbon. A text that is too long is shrunk to fit, unless this is 0 or the text is broken into lines.
	float fitMargin = 0;

	const std::string &Text() const { return text; }
	void SetText(std::string newText);
	float FontSize() const { return fontSize; }
	void SetFontSize(float newSize);

	// Return the link (what follows "url=") at the place that was touched last, or at a point of the screen. Null when
	// there is none.
	const std::string *TouchedLink() const;
	const std::string *LinkAt(Vec2 position) const;

	// Places returns where a cursor can stand, in the label's own plane. PlaceAt returns the one of them that lies
	// nearest to a point of the screen.
	std::vector<TextLayout::Place> Places() const;
	TextLayout::Place PlaceAt(Vec2 position) const;

protected:
	void OnDraw(const DrawContext &context) override;
	Vec2 OwnSize() const override;

private:
	const TextLayout &Layout() const;
	float FittingSize() const;
	Vec2 TopLeft() const;
	std::vector<Vec2> InOwnPlane(Vec2 position) const;

	std::string text;
	float fontSize = 24;
	float lineSpacing = 0;
	mutable TextLayout mLayout;
	mutable TextLayout mNatural; // the text at its full size, to see whether it fits

	DESCRIBED(Label, Widget)
};
