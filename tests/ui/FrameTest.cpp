#include "config/LocManager.h"
#include "engine/Preferences.h"
#include "engine/WorldText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "support/ScreenTest.h"
#include "ui/LocLabelScript.h"

// Checks every window that is made of the piece Window, in every language.
class FrameTest : public ScreenTest {
protected:
	// Lists may be longer than their window: they are cut off and can be moved.
	static bool IsInList(const Object &part, const Object &frame)
	{
		const Ref<Panel> panel = part.GetAbove<Panel>();
		return panel && panel->IsClipping() && panel->GetObject().IsBelow(frame);
	}
	static std::string TextOutside(const Object &frame)
	{
		constexpr float standsOut = 40; // the ribbon above the frame, the main button below it
		const Rect area = frame.Get<Widget>()->LocalArea();
		for (const Ref<Label> &label : frame.GetAllBelow<Label>()) {
			const Rect text = frame.ToLocal(label->GetObject(), label->LocalArea());
			const float foot = label->GetObject().GetAbove<Button>() ? standsOut : 0;
			const bool isInside = text.left >= area.left && text.right <= area.right &&
								  text.bottom >= area.bottom - foot && text.top <= area.top + standsOut;
			if (!isInside && !IsInList(label->GetObject(), frame))
				return label->Text();
		}
		return "";
	}
};

TEST_F(FrameTest, TextsStayInTheirWindow)
{
	const Ref<Object> root = FindObject("UIRootCache");
	for (const auto &language : LocManager::GetInstance().GetAllLanguageList()) {
		Preferences::SetInt("LanguageType", language->mID);
		for (const Ref<Object> &window : AssetBundleMgr::GetAllTemplates("ui")) {
			if (!window->Find("Root/Frame"))
				continue;
			const Ref<Object> open = AddChild(*root, window);
			EXPECT_EQ(TextOutside(*open->Find("Root/Frame")), "") << window->Name() << ", " << language->mLanguage;
			DestroyNow(open);
		}
	}
}

TEST_F(FrameTest, WhatIsSaidHasALabelToStandIn)
{
	for (const Ref<Object> &piece : AssetBundleMgr::GetAllTemplates("ui"))
		for (const Ref<LocLabelScript> &text : piece->GetAllBelow<LocLabelScript>(true)) {
			const Object &place = text->GetObject();
			EXPECT_TRUE(place.Get<Label>() || place.Get<WorldText>()) << piece->Name() << ": " << place.Name();
		}
}
