#pragma once

#include "board/GameElements.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "login/GameRes.h"
#include "login/LoginManager.h"
#include "support/PackedGame.h"

// The home screen with the real data and tables, for tests that open windows over it.
class ScreenTest : public PackedGame {
protected:
	ScreenTest() : PackedGame("UILogin")
	{
		LoginManager::GetInstance(); // usually created by the logo scene; keeps the server's clock running
		GameRes::Init();
		GameElements::GetInstance().Load();
	}

	// Saves a picture of the screen in the folder for the tests' own files, for developers to look at.
	void Save(const std::string &name)
	{
		player.Pass(0.3f);
		player.SavePicture(testing::TempDir() + "/" + name + ".png");
	}

	// Checks that no text of a window leaves its frame or its button, that no two texts overlap, and no two buttons.
	// The title and the close button may stand out at the top.
	static void ExpectTidy(const Object &frame, const std::string &what)
	{
		auto holds = [](Rect outer, Rect inner) {
			return inner.left >= outer.left && inner.right <= outer.right && inner.bottom >= outer.bottom &&
				   inner.top <= outer.top;
		};
		auto areApart = [](Rect one, Rect other, float seam) {
			return one.right <= other.left + seam || other.right <= one.left + seam || one.top <= other.bottom + seam ||
				   other.top <= one.bottom + seam;
		};
		Rect paper = frame.Get<Widget>()->LocalArea();
		paper.top += 40;
		std::vector<std::pair<Rect, std::string>> texts;
		for (const Ref<Label> &label : frame.GetAllBelow<Label>()) {
			if (label->Text().empty())
				continue;
			const Object &object = label->GetObject();
			const Rect area = frame.ToLocal(object, label->LocalArea());
			EXPECT_TRUE(holds(paper, area)) << what << ": " << label->Text() << " leaves the frame";
			if (const Ref<Button> button = object.GetAbove<Button>()) {
				const Object &under = button->GetObject();
				EXPECT_TRUE(holds(frame.ToLocal(under, under.Get<Widget>()->LocalArea()), area))
					<< what << ": " << label->Text() << " leaves its button";
			}
			for (const auto &[other, text] : texts)
				EXPECT_TRUE(areApart(area, other, 1)) << what << ": " << label->Text() << " lies over " << text;
			texts.emplace_back(area, label->Text());
		}
		std::vector<std::pair<Rect, const Object *>> buttons;
		for (const Ref<Button> &button : frame.GetAllBelow<Button>()) {
			const Object &object = button->GetObject();
			const Ref<Widget> face = object.Get<Widget>();
			if (!face)
				continue;
			const Rect area = frame.ToLocal(object, face->LocalArea());
			for (const auto &[other, below] : buttons)
				EXPECT_TRUE(object.IsBelow(*below) || areApart(area, other, 8))
					<< what << ": " << object.Name() << " lies over " << below->Name();
			buttons.emplace_back(area, &object);
		}
	}
};
