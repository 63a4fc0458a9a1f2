#include "engine/FormatError.h"
#include "engine/Time.h"
#include "engine/World.h"
#include "engine/trees/BehaviourAgent.h"

#include <gmock/gmock.h>

#include <set>

using testing::HasSubstr;

// Records what its behaviour tree calls. Actions in `failing` fail, and those in `busy` never end.
class TestCreature : public BehaviourAgent {
public:
	std::string heard;
	std::set<std::string> failing, busy;
	bool isPaused = false;

	bool Look() { return Do("look") != BehaviourStatus::Failure; }
	BehaviourStatus Walk() { return Do("walk"); }
	void Eat() { Do("eat"); }
	int Count() { return 0; }
	void Play(const std::string &name) { Do(name); }
	void Pause()
	{
		Do("pause");
		isPaused = true;
	}
	void Restart()
	{
		Do("restart");
		ResetTree();
	}
	void Die() { DestroyNow(Ref<Object>(GetObject())); }
	void Leave() { Destroy(Ref<Object>(GetObject())); }

	std::string Ticked()
	{
		heard.clear();
		Tick();
		return heard;
	}

protected:
	bool IsPaused() const override { return isPaused; }

private:
	BehaviourStatus Do(const std::string &what)
	{
		heard += (heard.empty() ? "" : " ") + what;
		return failing.contains(what) ? BehaviourStatus::Failure
			   : busy.contains(what)  ? BehaviourStatus::Running
									  : BehaviourStatus::Success;
	}

	DESCRIBED(TestCreature, BehaviourAgent)
};
DESCRIBE(TestCreature, Look, Walk, Eat, Count, Play, Pause, Restart, Die, Leave)

class BehaviourTreeTest : public testing::Test {
protected:
	void TearDown() override
	{
		World::End();
		BehaviourTree::SetSource(nullptr);
	}

	TestCreature &Make(const std::string &tree)
	{
		BehaviourTree::SetSource(
			[tree](std::string_view name) { return name == "Test" ? std::optional(tree) : std::nullopt; });
		TestCreature &creature = NewObject("creature").Add<TestCreature>();
		EXPECT_TRUE(creature.LoadTree("Test"));
		creature.SetTree("Test");
		return creature;
	}
};

TEST_F(BehaviourTreeTest, GoesOnWhereItTookItsTime)
{
	TestCreature &creature = Make("Look\nWalk\nCount\nEat\n");
	creature.busy = {"walk"};
	EXPECT_EQ(creature.Ticked(), "look walk");
	EXPECT_EQ(creature.Ticked(), "walk");
	creature.busy = {};
	EXPECT_EQ(creature.Ticked(), "walk eat");
	creature.failing = {"walk"};
	EXPECT_EQ(creature.Ticked(), "look walk");
	EXPECT_EQ(creature.Ticked(), "look walk");

	creature.failing = {};
	creature.busy = {"walk"};
	creature.Ticked();
	creature.ResetTree();
	EXPECT_EQ(creature.Ticked(), "look walk");
	creature.SetTree("Other");
	EXPECT_EQ(creature.Ticked(), "");
	EXPECT_FALSE(creature.LoadTree("Other"));
}

TEST_F(BehaviourTreeTest, TakesTheFirstBranchThatDoesNotFail)
{
	TestCreature &creature = Make(R"(
Play start
either
	Look
	either
		Walk
	else
		Play "no way"
else
	Eat
else
	Play never
Play done
)");
	EXPECT_EQ(creature.Ticked(), "start look walk done");
	creature.failing = {"walk"};
	EXPECT_EQ(creature.Ticked(), "start look walk no way done");
	creature.failing = {"look"};
	EXPECT_EQ(creature.Ticked(), "start look eat done");
}

TEST_F(BehaviourTreeTest, TriesAndDoesOnce)
{
	TestCreature &creature = Make("try\n\tLook\n\tWalk\nonce\n\tEat\n\tWalk\nPlay done\n");
	creature.busy = {"walk"};
	EXPECT_EQ(creature.Ticked(), "look walk"); // the tree waits for an action that is still running
	creature.failing = {"look"};
	creature.ResetTree();
	EXPECT_EQ(creature.Ticked(), "look eat walk");
	EXPECT_EQ(creature.Ticked(), "look eat walk");
	creature.busy = {};
	EXPECT_EQ(creature.Ticked(), "look eat walk done");
}

TEST_F(BehaviourTreeTest, Waits)
{
	TestCreature &creature = Make("wait 0.25\nEat\nwait\n");
	std::string heard;
	for (int i = 0; i < 10; i++) {
		heard += creature.Ticked().empty() ? "." : "e";
		World::Frame(0.125f);
	}
	EXPECT_EQ(heard, "..e.......");
	creature.ResetTree();
	EXPECT_EQ(creature.Ticked(), "");
	World::Frame(0.25f);
	EXPECT_EQ(creature.Ticked(), "eat");
}

TEST_F(BehaviourTreeTest, StopsWhenALinePausesResetsOrDestroysItsCreature)
{
	TestCreature &paused = Make("Pause\nEat\n");
	EXPECT_EQ(paused.Ticked(), "pause");
	EXPECT_EQ(paused.Ticked(), "");
	paused.isPaused = false;
	EXPECT_EQ(paused.Ticked(), "eat");

	World::End();
	TestCreature &reset = Make("Restart\nEat\n");
	EXPECT_EQ(reset.Ticked(), "restart");
	EXPECT_EQ(reset.Ticked(), "restart");

	for (const char *tree : {"Die\nEat\n", "Leave\nEat\n"}) {
		World::End();
		TestCreature &gone = Make(tree);
		EXPECT_EQ(gone.Ticked(), "");
		EXPECT_EQ(gone.Ticked(), "");
	}
}

TEST_F(BehaviourTreeTest, SaysWhereSomethingIsWrong)
{
	const std::pair<const char *, const char *> cases[] = {
		{"Look\n\nSleep", "a.tree:3: TestCreature has no operation Sleep"},
		{"Play", "Play takes 1 arguments"},
		{"Eat fish", "Eat takes 0 arguments"},
		{"wait long", "\"long\" is not a number"},
		{"either\n\tLook\nEat", "a.tree:1: this needs an else"},
		{"Look\nelse\n\tEat", "a.tree:2: this else has no either before it"},
		{"else\n\tEat", "a.tree:1: this else has no either before it"},
		{"either\nelse\n\tEat", "a.tree:1: nothing stands below this"},
		{"Look\n\tEat", "a.tree:2: it stands too far in"},
		{"try\n\t\tEat", "a.tree:2: it stands too far in"},
		{"creature Dodo\nLook", "a.tree:1: there is no such creature"},
		{"# nothing", "a.tree: there is no step in it"},
	};
	for (const auto &[text, message] : cases) {
		try {
			BehaviourTree::FromText("a.tree", text, &TestCreature::StaticDescription());
			ADD_FAILURE() << text << " was taken";
		} catch (const FormatError &error) {
			EXPECT_THAT(error.what(), HasSubstr(message));
		}
	}
	EXPECT_THROW(BehaviourTree::FromText("a.tree", "creature TestCreature\nSleep", nullptr), FormatError)
		<< "the text names its creature itself";
}
