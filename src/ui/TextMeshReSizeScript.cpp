#include "ui/TextMeshReSizeScript.h"

#include "config/LocManager.h"
#include "core/GlobalEventManager.h"
#include "engine/Object.h"
#include "engine/Text.h"
#include "engine/WorldText.h"

#include <algorithm>

DESCRIBE(TextMeshReSizeScript, mType, mCharacterWidth, isNumber, iMinFontSize)

namespace {
// As the table of languages numbers them.
enum Language { Chinese = 1, English, TraditionalChinese = 5, Japanese = 8, Korean };

bool HasWideLetters()
{
	const int language = LocManager::GetLanguage();
	return language == Chinese || language == TraditionalChinese || language == Japanese || language == Korean;
}
}

void TextMeshReSizeScript::OnCreated()
{
	iFontSize = GetObject().Get<WorldText>()->fontSize;
	GlobalEventManager::GetInstance().SubscribeEvent(
		EVENT_LANGUAGE_CONFIG_CHANGE, Bind<&TextMeshReSizeScript::DoUpdate>(this));
}

void TextMeshReSizeScript::OnFrame()
{
	if (GetObject().Get<WorldText>()->text != strText)
		DoUpdate();
}

void TextMeshReSizeScript::DoUpdate()
{
	WorldText &text = *GetObject().Get<WorldText>();
	if (text.text != strText)
		mWhole = text.text;
	text.text = mWhole;
	if (mType == TextMeshReSizeType::NewLine)
		BreakLines(text);
	else
		FitLetters(text);
	strText = text.text;
}

int TextMeshReSizeScript::WidthOf(std::string_view text, int fontSize) const
{
	return fontSize * TextLength(text) * (HasWideLetters() && !isNumber ? 2 : 1);
}

void TextMeshReSizeScript::BreakLines(WorldText &text) const
{
	const bool isNarrow = isNumber || LocManager::GetLanguage() == English;
	const int letters = std::max(mCharacterWidth / std::max(text.fontSize, 1), 1) * (isNarrow ? 2 : 1);
	std::string lines;
	std::string_view rest = text.text;
	while (TextLength(rest) > letters) {
		const std::string line = TextStart(rest, letters);
		lines += line + "\n";
		rest.remove_prefix(line.size());
	}
	text.text = lines + std::string(rest);
}

// Shrinking stops one size before the text fits; growing stops at the template's size.
void TextMeshReSizeScript::FitLetters(WorldText &text) const
{
	while (WidthOf(text.text, text.fontSize) > mCharacterWidth) {
		if (text.fontSize == iMinFontSize && text.text.find(' ') != std::string::npos)
			return segmentationMesh(text);
		if (text.fontSize <= 1 || WidthOf(text.text, text.fontSize - 1) <= mCharacterWidth)
			return;
		text.fontSize--;
	}
	while (text.fontSize < iFontSize && WidthOf(text.text, text.fontSize + 1) < mCharacterWidth)
		text.fontSize++;
}

void TextMeshReSizeScript::segmentationMesh(WorldText &text) const
{
	std::string lines, line;
	for (const std::string &word : Split(text.text, ' ')) {
		if (!line.empty() && WidthOf(line + word, text.fontSize) > mCharacterWidth) {
			lines += line + "\n";
			line.clear();
		}
		line += (line.empty() ? "" : " ") + word;
	}
	text.text = lines + line;
}
