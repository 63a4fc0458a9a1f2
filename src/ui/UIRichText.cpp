#include "ui/UIRichText.h"

#include "engine/Log.h"
#include "engine/Text.h"
#include "engine/World.h"
#include "engine/ui/Label.h"
#include "ui/UITextureInfo.h"

#include <utility>

DESCRIBE(UIRichText, lblPfb, textreInfoPfb, urlPfb, mRows, MAXWIDTH, MARGIN, align, basePointType, mDepth)

namespace {
constexpr int LongText = 100;
constexpr float FontSizeOfLongText = 20;
// The share of a picture's height that counts for its row: pictures may reach into the gaps between the rows.
constexpr float HeightOfPictureInRow = 0.6f;

float HeightInRow(const Widget &widget)
{
	return widget.Height() * (widget.GetObject().Get<UITextureInfo>() ? HeightOfPictureInRow : 1);
}

bool MayBreakBefore(char32_t character)
{
	const bool isIdeograph = character >= 0x4e00 && character <= 0x9fa5;
	const bool isKana = character >= 0x30a0 && character <= 0x312f;
	return character == ' ' || isIdeograph || isKana;
}

// Returns the end of the word that begins at `position`.
std::size_t EndOfWord(std::string_view text, std::size_t position)
{
	NextCharacter(text, position);
	while (position < text.size()) {
		std::size_t next = position;
		if (MayBreakBefore(NextCharacter(text, next)))
			break;
		position = next;
	}
	return position;
}

// Gives the label as many words as there is room for, and at least one. Returns the rest of the text.
std::string FillLabel(Label &label, const std::string &text, float room)
{
	std::size_t end = EndOfWord(text, 0);
	for (std::size_t next = end; next < text.size(); end = next) {
		next = EndOfWord(text, next);
		label.SetText(text.substr(0, next));
		if (label.Width() > room)
			break;
	}
	label.SetText(text.substr(0, end));
	const std::size_t rest = text.find_first_not_of(' ', end);
	return rest == text.npos ? "" : text.substr(rest);
}

// Breaks the text into lines as a centred label would.
std::string Balanced(const std::string &text, const TextStyle &style)
{
	TextLayout layout;
	layout.Set(text, style);
	std::string lines;
	std::size_t done = 0;
	float top = 0;
	for (const TextLayout::Place &place : layout.Places())
		if (std::exchange(top, place.top.y) != place.top.y && text[place.byte - 1] != '\n') {
			lines += text.substr(done, place.byte - done);
			lines.resize(lines.find_last_not_of(' ') + 1);
			lines += '\n';
			done = place.byte;
		}
	return lines + text.substr(done);
}
}

Vec2 UIRichText::Set(const std::string &str, Color color)
{
	for (const Ref<Object> &old : mRows->Children())
		Destroy(old);
	mLines.assign(1, {});
	mFontSize = TextLength(str) > LongText ? FontSizeOfLongText : lblPfb->FontSize();
	mColor = color;
	const bool isPlain = str.find_first_of("<[\r") == str.npos;
	const std::string text =
		isPlain && align == Align::Center
			? Balanced(str, {.size = mFontSize, .width = MAXWIDTH, .align = TextAlign::Centre, .font = lblPfb->font})
			: str;
	std::string_view rest = text;
	while (!rest.empty()) {
		const std::size_t begin = rest.find('<');
		const std::size_t end = rest.find('>', begin);
		if (begin != rest.npos && end == rest.npos)
			LogWarning(Format("富文本标签配置错误：{0}", rest.substr(begin))); // a wrong tag
		if (end == rest.npos) {
			AddText(rest);
			break;
		}
		AddText(rest.substr(0, begin));
		const std::string_view tag = rest.substr(begin + 1, end - begin - 1);
		if (tag.starts_with("[url="))
			AddLink(tag);
		else
			AddPicture(tag);
		rest.remove_prefix(end + 1);
	}
	return Place();
}

void UIRichText::AddText(std::string_view text)
{
	if (text.empty())
		return;
	bool isFirst = true;
	for (const std::string &line : Split(text, '\n')) {
		if (!isFirst)
			mLines.emplace_back();
		isFirst = false;
		AddTextLine(line);
	}
}

void UIRichText::AddTextLine(std::string text)
{
	while (!text.empty()) {
		Label &label = Make(lblPfb);
		label.SetFontSize(mFontSize);
		label.color = mColor;
		std::string rest = FillLabel(label, text, MAXWIDTH - mLines.back().width);
		if (label.Width() > MAXWIDTH - mLines.back().width && !mLines.back().widgetList.empty()) {
			mLines.emplace_back();
			if (text.size() > 1 && text[0] == ' ')
				text.erase(0, 1);
			rest = FillLabel(label, text, MAXWIDTH);
		}
		Add(label);
		if (!rest.empty())
			mLines.emplace_back();
		text = std::move(rest);
	}
}

void UIRichText::AddPicture(std::string_view name)
{
	UITextureInfo &picture = Make(textreInfoPfb);
	if (const std::optional<int> element = TryReadInt(name))
		picture.SetDisplay(*element);
	else
		picture.SetDisplay(name);
	Add(*picture.GetObject().Get<Widget>());
}

void UIRichText::AddLink(std::string_view link)
{
	Label &label = Make(urlPfb);
	label.SetFontSize(mFontSize);
	label.SetText(std::string(link));
	Add(label);
}

template <class T>
T &UIRichText::Make(const Ref<T> &pattern)
{
	return *AddChild(*mRows, pattern->GetObject())->template Get<T>();
}

void UIRichText::Add(Widget &widget)
{
	if (mLines.back().width + widget.Width() > MAXWIDTH && !mLines.back().widgetList.empty())
		mLines.emplace_back();
	WidgetLine &line = mLines.back();
	line.widgetList.push_back(widget);
	line.width += widget.Width();
	line.maxHeight = glm::max(line.maxHeight, HeightInRow(widget));
	widget.depth = mDepth;
}

Vec2 UIRichText::Place()
{
	Vec2 size(mLines.size() == 1 ? 0 : MAXWIDTH, -MARGIN);
	for (const WidgetLine &line : mLines)
		size = {glm::max(size.x, line.width), size.y + line.maxHeight + MARGIN};

	Vec2 topLeft = basePointType == BasePointType::TopLeft ? Vec2(0) : Vec2(-size.x / 2, size.y / 2);
	for (const WidgetLine &line : mLines) {
		float x = topLeft.x + (align == Align::Center ? (size.x - line.width) / 2 : 0);
		const float bottom = topLeft.y - line.maxHeight;
		for (const Ref<Widget> &widget : line.widgetList) {
			widget->GetObject().SetLocalPosition({x + widget->Width() / 2, bottom + HeightInRow(*widget) / 2, 0});
			x += widget->Width();
		}
		topLeft.y = bottom - MARGIN;
	}
	mLines.clear();
	return size;
}
