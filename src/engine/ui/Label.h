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
	bool hasMarkup = true; // no: brackets are shown as they are typed
	// On a button or a ribbon: a text becomes smaller where it would come nearer than this to the sides of the widget
	// on the parent object. 0: never. A text that is broken into lines never becomes smaller.
	float fitMargin = 0;

	const std::string &Text() const { return text; }
	void SetText(std::string newText);
	float FontSize() const { return fontSize; }
	void SetFontSize(float newSize);

	// The link, which is what follows "url=", where the player touched last or at a point of the screen; or null.
	const std::string *TouchedLink() const;
	const std::string *LinkAt(Vec2 position) const;

	// Where a cursor can stand, in the label's own plane, and which of these places lies nearest to a point of the
	// screen.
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
	mutable TextLayout mNatural; // of a text that has to fit

	DESCRIBED(Label, Widget)
};
