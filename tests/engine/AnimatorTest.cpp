#include "engine/motion/Animator.h"
#include "engine/FormatError.h"
#include "engine/Log.h"
#include "engine/Template.h"
#include "engine/Time.h"
#include "engine/World.h"
#include "engine/ui/Widget.h"

#include <gmock/gmock.h>

using testing::HasSubstr;

namespace {
constexpr const char *WindowClips = R"(
clip Open
	Root scale 0:0.5 0.2:1
	Root alpha 0:0 0.2:1
	0 OnBegin
clip Close
	Root position 0:0,0 0.4:0,100
	Root/Shine active 0:yes 0.2:no
	0.2 OnHalf
	end OnClosed
clip Wave loop
	Root rotation straight 0:0 0.4:40
	end OnClosed
)";
}

// Records what its animator calls, and how large its root was when it was enabled.
class TestWindow : public Component {
public:
	std::string heard;
	float scaleWhenEnabled = -1;
	std::function<void()> atEnd;

	void OnBegin() { heard += "begin "; }
	void OnHalf() { heard += "half "; }
	void OnClosed()
	{
		heard += "closed ";
		if (atEnd)
			atEnd();
	}

protected:
	void OnEnabled() override { scaleWhenEnabled = GetObject().Find("Root")->LocalScale().x; }

	DESCRIBED(TestWindow, Component)
};
DESCRIBE(TestWindow, OnBegin, OnHalf, OnClosed)

class AnimatorTest : public testing::Test {
protected:
	void SetUp() override
	{
		AnimationClips::SetSource([this](std::string_view name) -> std::optional<std::string> {
			auto text = clips.find(std::string(name));
			return text == clips.end() ? std::nullopt : std::optional(text->second);
		});
	}
	void TearDown() override
	{
		World::End();
		AnimationClips::SetSource(nullptr);
	}

	static Ref<Object> Read(const std::string &animator)
	{
		return ReadTemplates(
			"object window\n\tTestWindow\n\tAnimator\n" + animator + "\tobject Root\n\t\tWidget\n\t\tobject Shine\n",
			"windows.txt", nullptr)
			.at(0);
	}
	void Open()
	{
		object = Copy(Read("\t\tclips = Window\n"));
		window = object->Get<TestWindow>();
		animator = object->Get<Animator>();
		root = object->Find("Root");
	}
	static void Pass(int tenths)
	{
		for (int i = 0; i < tenths; i++)
			World::Frame(0.1f);
	}

	std::map<std::string, std::string> clips = {{"Window", WindowClips}};
	Ref<Object> object, root;
	Ref<TestWindow> window;
	Ref<Animator> animator;
};

TEST_F(AnimatorTest, BeginsWithTheFirstStateWheneverItIsSwitchedOn)
{
	Open();
	EXPECT_EQ(animator->State(), "Open");
	EXPECT_EQ(window->scaleWhenEnabled, 0.5f);
	EXPECT_EQ(window->heard, "");
	Pass(1);
	EXPECT_FLOAT_EQ(root->LocalScale().x, 0.75f);
	EXPECT_FLOAT_EQ(root->Get<Widget>()->Alpha(), 0.5f);
	EXPECT_EQ(window->heard, "begin ");
	Pass(1);
	EXPECT_EQ(root->LocalScale().x, 1);
	// An animation that has ended no longer sets any values.
	root->SetLocalScale(Vec3(3));
	Pass(1);
	EXPECT_EQ(root->LocalScale().x, 3);

	animator->Play("Close");
	Pass(1);
	object->SetActive(false);
	object->SetActive(true);
	EXPECT_EQ(animator->State(), "Open");
	EXPECT_EQ(window->scaleWhenEnabled, 0.5f);
	Pass(5);
	EXPECT_EQ(window->heard, "begin begin ");
}

TEST_F(AnimatorTest, PosesInsideTheCallAndCallsTheEventsOnTheWay)
{
	Open();
	animator->Play("Close", 0.5f);
	EXPECT_EQ(animator->State(), "Close");
	EXPECT_FLOAT_EQ(root->LocalPosition().y, 50);
	EXPECT_FALSE(root->Find("Shine")->IsActive());
	animator->Play("Close");
	EXPECT_TRUE(root->Find("Shine")->IsActive());
	Pass(1);
	EXPECT_EQ(window->heard, "");
	Pass(2);
	EXPECT_EQ(window->heard, "half ");
	EXPECT_FALSE(root->Find("Shine")->IsActive());
	Pass(5);
	EXPECT_EQ(root->LocalPosition().y, 100);
	EXPECT_EQ(window->heard, "half closed ");
	animator->Play("Close", 1);
	Pass(2);
	EXPECT_EQ(window->heard, "half closed ");
}

TEST_F(AnimatorTest, AReplacedStateCallsNothingMore)
{
	Open();
	animator->Play("Close");
	Pass(3);
	animator->Play("Open");
	Pass(5);
	EXPECT_EQ(window->heard, "half begin ");
}

TEST_F(AnimatorTest, TheEndOfAStateMayCloseTheWindowAndOpenItAgain)
{
	Open();
	window->atEnd = [this] {
		object->SetActive(false);
		object->SetActive(true);
		animator->Play("Close");
		window->atEnd = [this] { DestroyNow(object); };
	};
	animator->Play("Close");
	Pass(4);
	EXPECT_EQ(animator->State(), "Close");
	EXPECT_EQ(root->LocalPosition().y, 0);
	Pass(3);
	EXPECT_TRUE(object);
	Pass(1);
	EXPECT_FALSE(object);
	Pass(1);
}

TEST_F(AnimatorTest, AnEventThatFailsDoesNotKeepTheNextOneBack)
{
	clips["Window"] = "clip Twice\n\t0.1 OnClosed\n\tend OnHalf\n";
	Open();
	window->atEnd = [] { throw std::runtime_error("on purpose"); };
	World::Frame(1);
	EXPECT_EQ(window->heard, "closed half ");
}

TEST_F(AnimatorTest, FieldsOfComponentsFollowACurve)
{
	clips["Field"] = "clip Grow\n\tRoot Widget.depth 0:0 1:10\n\tRoot Widget.pivot 0:0,0 1:1,2\n";
	object = Copy(Read("\t\tclips = Field\n"));
	object->Get<Animator>()->Play("Grow", 0.5f);
	const Widget &widget = *object->Find("Root")->Get<Widget>();
	EXPECT_EQ(widget.depth, 5);
	EXPECT_EQ(widget.pivot, Vec2(0.5f, 1));
}

TEST_F(AnimatorTest, RestsWhileDisabledAndGoesOnAtItsSpeed)
{
	Open();
	animator->Play("Close");
	animator->SetEnabled(false);
	Pass(5);
	EXPECT_EQ(root->LocalPosition().y, 0);
	root->SetLocalPosition(Vec3(5));
	animator->speed = 2;
	animator->SetEnabled(true);
	Pass(1);
	EXPECT_FLOAT_EQ(root->LocalPosition().y, 50);
	Time::SetScale(0);
	Pass(5);
	EXPECT_FLOAT_EQ(root->LocalPosition().y, 50);
}

TEST_F(AnimatorTest, OneThatIsOffInItsTemplateBeginsWhenItIsEnabled)
{
	object = Copy(Read("\t\tclips = Window\n\t\tenabled = no\n"));
	root = object->Find("Root");
	Pass(3);
	EXPECT_EQ(root->LocalScale().x, 1);
	object->Get<Animator>()->SetEnabled(true);
	EXPECT_EQ(root->LocalScale().x, 0.5f);
	Pass(3);
	EXPECT_EQ(root->LocalScale().x, 1);
	EXPECT_EQ(object->Get<TestWindow>()->heard, "begin ");
}

TEST_F(AnimatorTest, ALoopingStateRunsOn)
{
	Open();
	animator->Play("Wave", 1);
	EXPECT_FLOAT_EQ(root->LocalAngles().z, 40);
	Pass(1);
	EXPECT_FLOAT_EQ(root->LocalAngles().z, 10);
	EXPECT_EQ(window->heard, "");
	Pass(4);
	EXPECT_FLOAT_EQ(root->LocalAngles().z, 10);
	EXPECT_EQ(window->heard, "closed ");
}

TEST_F(AnimatorTest, ClipsBeginAsCopiesOfOthers)
{
	clips["Task"] = "clip TaskClose : Window/Close\n\tRoot alpha 0:1 0.6:0\nclip Late : TaskClose loop\n";
	const AnimationClips task = AnimationClips::Load("Task");
	EXPECT_EQ(task.Find("TaskClose")->tracks.size(), 3u);
	EXPECT_EQ(task.Find("TaskClose")->length, 0.6f);
	EXPECT_FALSE(task.Find("TaskClose")->isLooping);
	EXPECT_TRUE(task.Find("Late")->isLooping);
	EXPECT_EQ(task.Find("Late")->events.size(), 2u);
}

TEST_F(AnimatorTest, SaysWhereSomethingIsWrong)
{
	const std::pair<const char *, const char *> cases[] = {
		{"Root alpha 0:1", "clips/Wrong.clip:1: a clip must begin here"},
		{"clip A\n\n\tRoot size 0:1", "clips/Wrong.clip:3: there is no \"size\""},
		{"clip A\n\tRoot alpha", "alpha does not have 0 values"},
		{"clip A\n\tRoot alpha 0:1,2", "alpha does not have 2 values"},
		{"clip A\n\tRoot alpha 0:1 1:1,2", "\"1:1,2\" has another count of values"},
		{"clip A\n\tRoot alpha 1:1 0:1", "\"0:1\" comes before"},
		{"clip A\n\tRoot alpha 1", "\"1\" is no moment with its value"},
		{"clip A\n\tRoot Widget.weight 0:1", "there is no field Widget.weight"},
		{"clip A\n\tRoot Widget.size 0:1", "Widget.size does not have 1 values"},
		{"clip A\n\tRoot Label.text", "Label.text does not have 0 values"},
		{"clip A looop", "\"looop\" means nothing here"},
		{"clip A : B", "there is no clip B before this one"},
		{"clip A : Wrong/A", "begin with copies of themselves"},
		{"clip A : Elsewhere/A", "there are no clips Elsewhere"},
		// In the following cases the template lacks what the clip moves, so the message names the place in the
		// template.
		{"clip A\n\tRoot/Button alpha 0:1", "windows.txt:4: window: clip A: there is no object \"./Root/Button\""},
		{"clip A\n\tRoot/Shine alpha 0:1", "clip A: Root/Shine has nothing with a colour"},
		{"clip A\n\tRoot/Shine Widget.depth 0:1", "clip A: Root/Shine has no Widget"},
		{"clip A\n\tend OnGone", "clip A: no component here or above has an operation OnGone"},
	};
	for (const auto &[text, message] : cases) {
		clips["Wrong"] = text;
		try {
			Read("\t\tclips = Wrong\n");
			ADD_FAILURE() << text << " was taken";
		} catch (const TemplateError &error) {
			EXPECT_THAT(error.what(), HasSubstr(message));
		}
	}
}
