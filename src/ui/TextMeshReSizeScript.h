#pragma once

#include "engine/Component.h"

#include <string>

class WorldText;

enum class TextMeshReSizeType { FontSize, NewLine };
template <>
struct EnumNames<TextMeshReSizeType> {
	static constexpr std::string_view names[] = {"font-size", "new-line"};
};

// Fits the WorldText on the same object into a width: with smaller letters, or with more lines. It follows the text and
// the language.
class TextMeshReSizeScript : public Component {
public:
	void DoUpdate();

protected:
	void OnCreated() override;
	void OnFrame() override;

private:
	void FitLetters(WorldText &text) const;
	void BreakLines(WorldText &text) const;
	void segmentationMesh(WorldText &text) const;
	int WidthOf(std::string_view text, int fontSize) const;

	// Filled in by the template.
	TextMeshReSizeType mType = TextMeshReSizeType::FontSize;
	int mCharacterWidth = 100; // in units of the font size
	bool isNumber = false;     // digits are narrow in every language
	int iMinFontSize = 15;     // from here on lines are broken where there are spaces

	std::string mWhole;  // as it was given
	std::string strText; // as it was fitted last
	int iFontSize = 0;   // of the template

	DESCRIBED(TextMeshReSizeScript, Component)
};
