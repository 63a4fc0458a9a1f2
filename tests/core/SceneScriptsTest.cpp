#include "core/CGWallShaderControlScript.h"
#include "core/DeveloperTests.h"
#include "core/EffectTimeScript.h"
#include "core/ManagedHeapTest.h"
#include "core/ModifyMaterialColor.h"
#include "core/QVFPSCounter.h"
#include "engine/Log.h"
#include "engine/MeshRenderer.h"
#include "engine/World.h"
#include "engine/input/Touches.h"
#include "engine/ui/Label.h"

#include <gmock/gmock.h>

class SceneScripts : public testing::Test {
protected:
	void TearDown() override { World::End(); }

	Object &thing = NewObject("thing");
};

TEST_F(SceneScripts, MaterialsFollowTheirCurveAndColour)
{
	Material &material = thing.Add<MeshRenderer>().material;
	thing.Add<CGWallShaderControlScript>().StartControl("_FillPhase", 2);
	thing.Add<ModifyMaterialColor>();
	material.SetColor("_Color", Color{1, 0, 0});
	World::Frame(0.251f);
	EXPECT_NEAR(material.GetNumber("_FillPhase"), 0.5f, 0.01f);
	EXPECT_EQ(material.GetColor("_Color"), Color());
	World::Frame(0.25f);
	EXPECT_NEAR(material.GetNumber("_FillPhase"), 0, 0.01f);
}

TEST_F(SceneScripts, AnEffectIsShownForItsTimeAgainAndAgain)
{
	thing.Add<EffectTimeScript>();
	for (int time = 0; time < 2; time++) {
		thing.SetActive(true);
		for (int i = 0; i < 5; i++)
			World::Frame(0.5f);
		EXPECT_TRUE(thing.IsActive());
		World::Frame(0.5f);
		EXPECT_FALSE(thing.IsActive());
	}
}

TEST_F(SceneScripts, AKeyTellsHowMuchMemoryTheGameHolds)
{
	std::vector<std::string> log;
	const LogListener listener([&](LogLevel, std::string_view line) { log.emplace_back(line); });
	thing.Add<ManagedHeapTest>();
	for (char key : {'a', 'x', 'b'}) {
		Input::Letter(key);
		for (int frame = 0; frame < 2; frame++) {
			Input::HandOn();
			World::Frame(0);
		}
	}
	EXPECT_THAT(log, testing::ElementsAre(testing::HasSubstr("used"), testing::HasSubstr("used")));
}

TEST_F(SceneScripts, ABodyIsPushedFasterAndFaster)
{
	RigidBody &body = thing.Add<RigidBody>();
	body.isFalling = false;
	thing.Add<TestMoveScript>();
	for (int i = 0; i < 10; i++)
		World::Frame(0.1f);
	EXPECT_NEAR(body.Velocity().x, 3, 0.1f);
	EXPECT_NEAR(thing.Position().x, 1.5f, 0.1f);
}

TEST_F(SceneScripts, TheCounterShowsFramesAndSteps)
{
	Label &label = thing.Add<Label>();
	thing.Add<QVFPSCounter>();
	const std::tuple<float, const char *, Color> cases[] = {
		{64, "64/50", {0, 1, 0}}, {16, "16/50", {1, 1, 0}}, {8, "8/50", {1, 0, 0}}};
	for (auto [rate, text, color] : cases) {
		label.SetText("");
		while (label.Text().empty())
			World::Frame(1 / rate);
		EXPECT_EQ(label.color, color);
		EXPECT_EQ(label.Text(), text);
	}
}
