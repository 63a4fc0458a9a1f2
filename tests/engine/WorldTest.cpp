#include "engine/World.h"
#include "engine/Handler.h"
#include "engine/Log.h"
#include "engine/Routine.h"
#include "engine/Time.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {
std::vector<std::string> heard;

std::vector<std::string> Heard()
{
	return std::exchange(heard, {});
}
}

// Records all of its callbacks.
class Witness : public Component {
public:
	std::string mark;
	Ref<Object> other;
	std::vector<Ref<Witness>> others;
	Handler<> onDestroyed;

	void Say(std::string_view what) { heard.push_back(GetObject().Name() + " " + std::string(what)); }
	void Tick() { Say("tick"); }
	void Again()
	{
		Say("again");
		CallLater<&Witness::Tick>(0);
	}
	int Add(int a, Ref<Witness> who) { return a + int(who->mark.size()); }

protected:
	void OnCreated() override { Say(FindAny<Witness>() ? "created" : "created alone"); }
	void OnEnabled() override { Say("enabled"); }
	void OnDisabled() override { Say("disabled"); }
	void OnStart() override { Say("start"); }
	void OnFixedStep() override { Say("fixed"); }
	void OnLate() override { Say("late"); }
	void OnDestroyed() override
	{
		Say("destroyed");
		onDestroyed();
	}

	DESCRIBED(Witness, Component)
};
DESCRIBE(Witness, mark, other, others, Tick, Add)

// Has only a frame callback.
class Runner : public Component {
public:
	int frames = 0;

protected:
	void OnFrame() override { frames++; }

	DESCRIBED(Runner, Component)
};
DESCRIBE(Runner)

class WorldTest : public testing::Test {
protected:
	void SetUp() override { Heard(); }
	void TearDown() override
	{
		World::End();
		World::SetSceneSource(nullptr);
	}
};

TEST_F(WorldTest, CallbacksComeInTheirOrder)
{
	Object &parent = NewObject("a");
	parent.SetActive(false);
	parent.Add<Witness>();
	Object &child = NewObject("b");
	child.SetParent(parent);
	child.Add<Witness>().SetEnabled(false);
	EXPECT_THAT(Heard(), IsEmpty());

	parent.SetActive(true);
	EXPECT_THAT(Heard(), ElementsAre("a created", "b created", "a enabled"));
	World::Frame(0.03f);
	EXPECT_THAT(Heard(), ElementsAre("a start", "a fixed", "a late"));
	child.Get<Witness>()->SetEnabled(true);
	World::Frame(0);
	EXPECT_THAT(Heard(), ElementsAre("b enabled", "b start", "a late", "b late"));
	parent.SetActive(false);
	parent.SetActive(false);
	World::Frame(1);
	EXPECT_THAT(Heard(), ElementsAre("a disabled", "b disabled"));
	DestroyNow(parent);
	EXPECT_THAT(Heard(), ElementsAre("a destroyed", "b destroyed"));
}

TEST_F(WorldTest, ACopyPointsIntoItself)
{
	Object &source = World::NewTemplate("source");
	Object &inside = World::NewTemplate("inside");
	inside.SetParent(source);
	inside.SetLocalPosition({1, 2, 3});
	Object &outside = NewObject("outside");
	auto &witness = source.Add<Witness>();
	witness.mark = "x";
	witness.other = inside;
	witness.others = {inside.Add<Witness>(), outside.Add<Witness>(), nullptr};
	Heard();

	Ref<Object> copy = Copy(source);
	EXPECT_THAT(Heard(), ElementsAre("source created", "inside created", "source enabled", "inside enabled"));
	Ref<Witness> copied = copy->Get<Witness>();
	EXPECT_EQ(copied->mark, "x");
	EXPECT_EQ(copied->other, copy->Find("inside"));
	EXPECT_EQ(copied->others[0], copy->Find("inside")->Get<Witness>());
	EXPECT_EQ(copied->others[1], outside.Get<Witness>());
	EXPECT_EQ(copied->others[2], nullptr);
	EXPECT_EQ(copied->other->Position(), Vec3(1, 2, 3));

	outside.SetLayer(LayerOf("UI"));
	source.SetActive(false);
	Ref<Object> child = AddChild(outside, source);
	EXPECT_TRUE(child->IsActive());
	EXPECT_EQ(child->GetLayer(), LayerOf("UI"));
	EXPECT_EQ(child->Parent(), Ref<Object>(outside));
	EXPECT_FALSE(Copy(nullptr));
	EXPECT_FALSE(FindObject("nothing"));
	EXPECT_EQ(FindObject("outside/source/inside"), child->Find("inside"));
}

TEST_F(WorldTest, DestructionAtOnceAndAtTheEndOfTheFrame)
{
	Object &object = NewObject("a");
	Ref<Witness> witness = object.Add<Witness>();
	Ref<Object> late;
	witness->onDestroyed = [&] {
		EXPECT_TRUE(witness) << "handles answer until the callbacks are over";
		EXPECT_FALSE(FindObject("a"));
		EXPECT_FALSE(FindAny<Witness>());
		Object &left = NewObject("left");
		left.SetParent(object);
		left.Add<Witness>();
		late = left;
	};
	witness->CallLater<&Witness::Tick>(0);
	Heard();
	DestroyNow(object);
	EXPECT_FALSE(witness);
	EXPECT_FALSE(late);
	EXPECT_THAT(Heard(), ElementsAre("a disabled", "a destroyed", "left created alone", "left enabled", "left disabled",
							 "left destroyed"))
		<< "what is hung below something that goes is in no look-up either";
	EXPECT_EQ(witness, nullptr);
	World::Frame(1);
	EXPECT_THAT(Heard(), IsEmpty());

	Ref<Object> second = NewObject("b");
	second->Add<Witness>();
	Ref<Component> runner = second->Add<Runner>();
	Destroy(runner);
	Destroy(second);
	Destroy(second);
	EXPECT_TRUE(second->IsMarked());
	EXPECT_EQ(FindObject("b"), second);
	World::Frame(0);
	EXPECT_THAT(Heard(), ElementsAre("b created", "b enabled", "b start", "b late", "b disabled", "b destroyed"));
	EXPECT_FALSE(second);

	Ref<Object> third = NewObject("c");
	DestroyLater(third, 1);
	World::Frame(0.9f);
	EXPECT_TRUE(third);
	World::Frame(0.2f);
	EXPECT_FALSE(third);
}

TEST_F(WorldTest, ChildrenOfOneNameAreFoundInTheirOrder)
{
	for (int others : {0, 50}) {
		Object &parent = NewObject("parent");
		for (int i = 0; i < others; i++)
			NewObject(std::to_string(i)).SetParent(parent);
		Ref<Object> first = NewObject("twin"), second = NewObject("x"), third = NewObject("twin");
		for (Ref<Object> child : {first, second, third})
			child->SetParent(parent);
		second->SetName("twin");
		EXPECT_EQ(parent.Find("twin"), first);
		DestroyNow(first);
		EXPECT_EQ(parent.Find("twin"), second);
		second->SetParent(nullptr);
		EXPECT_EQ(parent.Find("twin"), third);
		EXPECT_EQ(parent.ChildCount(), others + 1);
	}
}

TEST_F(WorldTest, PlacementSurvivesAChangeOfParent)
{
	Object &parent = NewObject("parent");
	parent.SetLocalPosition({5, 0, 0});
	parent.SetLocalAngles({0, 90, 0});
	parent.SetLocalScale({2, 2, 2});
	Object &child = NewObject("child");
	child.SetLocalPosition({1, 2, 3});
	child.SetParent(parent, true);
	EXPECT_NEAR(glm::distance(child.Position(), Vec3(1, 2, 3)), 0, 1e-4);
	EXPECT_NEAR(child.WorldScale().x, 1, 1e-5);
	child.SetParent(nullptr);
	child.SetParent(parent);
	child.SetLocalPosition({0, 0, 1});
	EXPECT_NEAR(glm::distance(child.Position(), Vec3(7, 0, 0)), 0, 1e-4);
	EXPECT_NEAR(glm::distance(parent.ToLocal({7, 0, 0}), Vec3(0, 0, 1)), 0, 1e-4);
	parent.SetLocalScale(Vec3(0));
	EXPECT_EQ(parent.ToLocal({7, 0, 0}), Vec3(0));
	child.SetForward({0, 1, 1});
	EXPECT_THROW(parent.SetParent(child), std::logic_error);
}

TEST_F(WorldTest, TimedCallsKeepTheirRhythm)
{
	Ref<Witness> witness = NewObject("a").Add<Witness>();
	witness->SetEnabled(false);
	Heard();
	witness->CallLater<&Witness::Again>(0);
	World::Frame(0);
	EXPECT_THAT(Heard(), ElementsAre("a again")) << "what the step itself adds waits for the next frame";
	World::Frame(0);
	EXPECT_THAT(Heard(), ElementsAre("a tick"));

	witness->CallLater<&Witness::Tick>(1);
	CallLater(*witness, "Tick", 1);
	EXPECT_TRUE(witness->IsCallPending<&Witness::Tick>());
	witness->CancelCalls<&Witness::Tick>();
	EXPECT_FALSE(witness->IsAnyCallPending());
	EXPECT_THROW(CallLater(*witness, "Tock", 1), std::invalid_argument);

	witness->CallEvery<&Witness::Tick>(1, 1);
	World::Frame(3.5f);
	EXPECT_THAT(Heard(), ElementsAre("a tick")) << "missed beats are dropped";
	World::Frame(0.4f);
	EXPECT_THAT(Heard(), IsEmpty());
	World::Frame(0.2f);
	EXPECT_THAT(Heard(), ElementsAre("a tick")) << "the others keep the rhythm";
	Time::SetScale(0);
	World::Frame(5);
	EXPECT_THAT(Heard(), IsEmpty());
}

namespace {
Routine Work(Component &owner, std::string &steps, bool &isReady)
{
	(void)owner;
	steps += "a";
	co_await NextFrame();
	steps += "b";
	co_await Seconds(1);
	steps += "c";
	co_await Until([&] { return isReady; });
	steps += "d";
	throw std::runtime_error("no more, on purpose");
}
}

TEST_F(WorldTest, RoutinesWaitAndEndWithTheirOwner)
{
	std::string steps, log;
	bool isReady = false;
	const LogListener listener([&](LogLevel, std::string_view text) { log += text; });
	Object &object = NewObject("a");
	Routine work = Work(object.Add<Runner>(), steps, isReady);
	EXPECT_EQ(steps, "a");
	World::Frame(0);
	EXPECT_EQ(steps, "ab");
	World::Frame(0.5f);
	Time::SetScale(0);
	World::Frame(5);
	EXPECT_EQ(steps, "ab");
	Time::SetScale(1);
	World::Frame(0.6f);
	World::Frame(0);
	EXPECT_EQ(steps, "abc");
	isReady = true;
	World::Frame(0);
	EXPECT_EQ(steps, "abcd");
	EXPECT_FALSE(work.IsRunning());
	EXPECT_THAT(log, HasSubstr("Runner failed in a routine: no more"));

	steps.clear();
	work = Work(*object.Get<Runner>(), steps, isReady);
	Work(*object.Get<Runner>(), steps, isReady).Stop();
	DestroyNow(object);
	EXPECT_FALSE(work.IsRunning());
	World::Frame(1);
	EXPECT_EQ(steps, "aa");
}

namespace {
Routine PictureAll(Component &, std::string &steps)
{
	for (;;) {
		co_await EndOfFrame();
		steps += "after ";
	}
}
}

TEST_F(WorldTest, ARoutineMayWaitUntilTheFrameIsDrawn)
{
	std::string steps;
	World::SetDrawing([&] { steps += "drawn "; });
	PictureAll(NewObject("a").Add<Runner>(), steps);
	World::Frame(0);
	World::Frame(0);
	EXPECT_EQ(steps, "drawn after drawn after ");
	World::SetDrawing(nullptr);
}

TEST_F(WorldTest, ASceneGoesAsAWholeBeforeTheNextComes)
{
	Object &one = World::NewTemplate("one"), &two = World::NewTemplate("two");
	one.Add<Witness>();
	two.Add<Witness>();
	World::SetSceneSource([&](std::string_view name) {
		return name == "both"  ? std::vector<Ref<Object>>{one, two}
			   : name == "two" ? std::vector<Ref<Object>>{two}
							   : std::vector<Ref<Object>>{};
	});
	LoadScene("both");
	World::Frame(0);
	EXPECT_THAT(Heard(), ElementsAre("one created", "two created", "one enabled", "two enabled"));

	Ref<Object> kept = NewObject("kept");
	kept->SetParent(FindObject("one"));
	kept->SetPersistent();
	LoadScene("two");
	LoadSceneOnTop("both");
	EXPECT_FALSE(IsSceneLoaded("two"));
	World::Frame(0);
	EXPECT_THAT(Heard(),
		ElementsAre("one start", "two start", "one late", "two late", "one disabled", "two disabled", "one destroyed",
			"two destroyed", "two created", "two enabled", "one created", "two created", "one enabled", "two enabled"));
	EXPECT_TRUE(kept);
	Ref<Object> made = NewObject("made");
	UnloadScene("both");
	LoadScene("nowhere");
	World::Frame(0);
	EXPECT_TRUE(made) << "it belongs to the scene that was loaded alone";
	EXPECT_TRUE(IsSceneLoaded("two"));
	LoadScene("both");
	World::Frame(0);
	EXPECT_FALSE(made);
	EXPECT_TRUE(kept);
}

TEST_F(WorldTest, OperationsAreCalledByName)
{
	Witness &witness = NewObject("a").Add<Witness>();
	witness.mark = "four";
	const Value arguments[] = {3, witness.GetObject()};
	EXPECT_EQ(CallByName(witness, "Add", arguments).Int(), 7) << "an object stands for its component";
	EXPECT_THROW(CallByName(witness, "Subtract"), std::invalid_argument);
	EXPECT_EQ(Description::Find("Witness")->FindField("mark")->name, std::string("mark"));
	EXPECT_EQ(Description::Find("Nobody"), nullptr);
}
