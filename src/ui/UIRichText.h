#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

#include <string>
#include <string_view>
#include <vector>

class Label;
class UITextureInfo;
class Widget;

// A short text with pictures and links in it, set into rows around its place. What stands between < and > is an element
// of the board by its number, a texture by its name, or a link (see UIRichLinkClick):
//
//     mTips->Set("Bring 3 <603> to <[url=player#42]Mia[/url]>.");
//
// A template begins with the piece RichText, which has the label, picture and link that the rows are made of.
class UIRichText : public Component {
public:
	enum class Align { Left, Center };
	enum class BasePointType { Center, TopLeft };

	static constexpr Color Brown{174 / 255.f, 74 / 255.f, 25 / 255.f, 1}; // for the light ground of windows

	// Shows a text in place of the earlier one, and returns its size.
	Vec2 Set(const std::string &str, Color color = Brown);

private:
	struct WidgetLine {
		std::vector<Ref<Widget>> widgetList;
		float width = 0;
		float maxHeight = 0;
	};

	void AddText(std::string_view text);
	void AddTextLine(std::string text);
	void AddPicture(std::string_view name);
	void AddLink(std::string_view link);
	void Add(Widget &widget);
	template <class T>
	T &Make(const Ref<T> &pattern);
	Vec2 Place();

	// Filled in by the template.
	Ref<Label> lblPfb;
	Ref<UITextureInfo> textreInfoPfb;
	Ref<Label> urlPfb;
	Ref<Object> mRows; // the parent of the rows
	float MAXWIDTH = 300;
	float MARGIN = 20; // between rows
	Align align = Align::Center;
	BasePointType basePointType = BasePointType::Center; // which point of the text lies at the object's place
	int mDepth = 1;

	// Used only while Set runs.
	std::vector<WidgetLine> mLines;
	float mFontSize = 0;
	Color mColor;

	DESCRIBED(UIRichText, Component)
};

template <>
struct EnumNames<UIRichText::Align> {
	static constexpr std::string_view names[] = {"left", "centre"};
};
template <>
struct EnumNames<UIRichText::BasePointType> {
	static constexpr std::string_view names[] = {"centre", "top-left"};
};
