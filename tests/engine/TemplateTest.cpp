#include "engine/Template.h"
#include "engine/Binding.h"
#include "engine/World.h"

#include <gmock/gmock.h>

using testing::HasSubstr;

class Gate : public Component {
public:
	std::string title;
	Color colour;
	Vec3 size{1};
	std::vector<float> steps;
	Ref<Object> handle;
	std::vector<Ref<Gate>> next;
	Binding open;

	int opened = 0;
	void Open() { opened++; }
	void OpenTo(float angle) { opened = angle; }
	void OpenBy(Ref<Gate> who) { opened = who->title.size(); }

	DESCRIBED(Gate, Component)
};
DESCRIBE(Gate, title, colour, size, steps, handle, next, open, Open, OpenTo, OpenBy)

class TemplateTest : public testing::Test {
protected:
	void TearDown() override { World::End(); }

	Ref<Object> Read(std::string_view text)
	{
		return ReadTemplates(text, "house.txt", [this](std::string_view name) {
			return name == "pieces/door" ? mPiece : nullptr;
		}).at(0);
	}

	Ref<Object> mPiece;
};

TEST_F(TemplateTest, ReadsATreeWithItsValues)
{
	mPiece = Read(R"(
object door
	Gate
		title = plain
		handle = handle
	object handle
)");
	Ref<Object> house = Copy(Read(R"(
# A house with two doors.
object house
	layer = UI
	rotation = 0 90 0
	object front : pieces/door
		position = 1 2 3
		Gate
			title = "front\n\"1\""
			colour = #ff000080
			size = 2 3.5 -1
			steps = [1, 2.5]
			next = [back, .]
			open = Gate.OpenTo(30)
		object handle
			active = no
	object back
		Gate
			open = front:Gate.Open
		Gate
			enabled = no
			open = Gate.OpenBy(front)
)"));
	Ref<Gate> front = house->Find("front")->Get<Gate>(), back = house->Find("back")->Get<Gate>();
	EXPECT_EQ(house->Find("front/handle")->GetLayer(), LayerOf("UI"));
	EXPECT_EQ(house->Find("front")->LocalPosition(), Vec3(1, 2, 3));
	EXPECT_EQ(front->title, "front\n\"1\"");
	EXPECT_EQ(front->colour.a, 128 / 255.0f);
	EXPECT_EQ(front->size, Vec3(2, 3.5, -1));
	EXPECT_EQ(front->steps, (std::vector<float>{1, 2.5}));
	EXPECT_EQ(front->handle, house->Find("front/handle"));
	EXPECT_FALSE(front->handle->IsActive());
	EXPECT_EQ(front->next, (std::vector<Ref<Gate>>{back, front}));

	front->open.Call();
	EXPECT_EQ(front->opened, 30);
	back->open.Call();
	EXPECT_EQ(front->opened, 31);
	auto &second = static_cast<Gate &>(*house->Find("back")->Components().at(1));
	EXPECT_FALSE(second.IsEnabled());
	second.open.Call();
	EXPECT_EQ(back->opened, 9);
}

TEST_F(TemplateTest, WhatIsAddedToACopyIsOnItsLayer)
{
	mPiece = Read("object door\n\tlayer = UI");
	EXPECT_EQ(Read("object wide : pieces/door\n\tobject sign")->Find("sign")->GetLayer(), LayerOf("UI"));
}

TEST_F(TemplateTest, TellsWhatIsLeftOpen)
{
	Ref<Object> house =
		Read("object house\n\tGate\n\t\thandle = front\n\tobject front\n\t\tGate\n\t\t\topen = Gate.Open");
	EXPECT_THAT(OpenFields(*house), testing::ElementsAre("house: Gate.open", "house/front: Gate.handle"));
}

TEST_F(TemplateTest, SaysWhereSomethingIsWrong)
{
	const std::pair<const char *, const char *> cases[] = {
		{"object a\n\tWindow", "house.txt:2: a: there is no component class Window"},
		{"object a\n\tobject b\n\t\tGate\n\t\t\tcolor = 1", "house.txt:4: a/b: Gate has no field color"},
		{"object a\n\tGate\n\t\topen = Gate.Close", "house.txt:3: a: Gate has no operation Close"},
		{"object a\n\tGate\n\t\topen = Gate.OpenTo", "OpenTo takes 1 arguments"},
		{"object a\n\tGate\n\t\thandle = b/c", "there is no object \"b/c\" below a"},
		{"object a\n\tobject b\n\tGate\n\t\tnext = [b]", "a/b has no Gate"},
		{"object a\n\tGate\n\t\tsize = 1 2", "needs 3 numbers"},
		{"object a\n\tGate\n\t\tsteps = [1, x]", "\"x\" is not a number"},
		{"object a\n\tGate\n\t\tcolour = red", "\"red\" is no colour"},
		{"object a\n\tobject b : pieces/roof", "house.txt:2: a: there is no template pieces/roof"},
		{"object a\n\t\tGate", "house.txt:2: it stands too far in"},
		{"object a\n\tplace = 1 2 3", "an object has no place"},
		{"Gate", "an object must stand here"},
	};
	for (const auto &[text, message] : cases) {
		try {
			Read(text);
			ADD_FAILURE() << text << " was taken";
		} catch (const TemplateError &error) {
			EXPECT_THAT(error.what(), HasSubstr(message));
		}
	}
}
