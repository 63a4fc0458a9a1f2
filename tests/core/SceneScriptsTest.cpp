#include "core/CGWallShaderControlScript.h"
#include "core/EffectTimeScript.h"
#include "core/ModifyMaterialColor.h"
#include "core/QVFPSCounter.h"
#include "engine/MeshRenderer.h"
#include "engine/World.h"
#include "engine/ui/Label.h"

#include <gtest/gtest.h>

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
