#pragma once

#include "engine/Component.h"

#include <string>

class WorldText;

enum class TextMeshReSizeType { FontSize, NewLine };
template <>
struct EnumNames<TextMeshReSizeType> {
	static constexpr std::string_view names[] = {"font-size", "new-line"};
};

// Fits the WorldText on the same object into a width: with smaller letters, or with more lines. It does so again when
// the text or the language changes.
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
	int mCharacterWidth = 100; // the width to fit into: letters times the font size
	bool isNumber = false;     // whether it shows a number; digits are narrow in every language
	int iMinFontSize = 15;     // a text that needs smaller letters is broken at its spaces instead

	std::string mWhole;  // the text as it was given
	std::string strText; // the text as it was fitted last
	int iFontSize = 0;   // the template's font size

	DESCRIBED(TextMeshReSizeScript, Component)
};
