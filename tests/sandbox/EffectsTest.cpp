#include "engine/Log.h"
#include "engine/MeshRenderer.h"
#include "engine/motion/ParticleSystem.h"
#include "login/CurrentBattle.h"
#include "sandbox/effects/MapStyle.h"
#include "sandbox/effects/PassingEffects.h"
#include "support/Scene.h"
#include "support/Toy.h"

namespace {

struct Effects : testing::Test {
	~Effects() override { World::End(); }

	Player player;
};

TEST_F(Effects, AppearLateAndGoByThemselves)
{
	MakeScene(R"(
object Place
	position = 3 0 0
	object Spark
		active = no
		ParticleSystem
	PlayEffectScript
		mEffect = Spark
		fdelayTime = 0.5
		fTime = 1
)");
	player.Pass(0.4f);
	EXPECT_FALSE(player.Sees("Spark"));
	player.Pass(0.3f);
	EXPECT_EQ(player.Find("Spark").Position(), Vec3(3, 0, 0));
	player.Pass(1.1f);
	EXPECT_FALSE(player.Sees("Spark"));
	player.Pass(1);
	EXPECT_FALSE(player.Sees("Spark")) << "once only";
}

TEST_F(Effects, ParticlesTakeTheirObjectAlong)
{
	std::string log;
	const LogListener listener([&](LogLevel, std::string_view line) { log += line; });
	MakeScene("object Long\n\tParticleRecycleSelf\n\tParticleSystem\n\t\tduration = 1\n");
	MakeScene("object None\n\tParticleRecycleSelf\n");
	player.Pass(0.1f);
	EXPECT_TRUE(player.Sees("Long"));
	EXPECT_FALSE(player.Sees("None"));
	EXPECT_EQ(log, "This gameObject don't have Component ParticleSystem");
	player.Pass(1.1f);
	EXPECT_FALSE(player.Sees("Long"));
}

TEST_F(Effects, APictureDissolvesWithinASecond)
{
	MakeScene("object Leaf\n\tMeshRenderer\n\tDissolveEffectPlay\n");
	MakeScene("object Empty\n\tDissolveEffectPlay\n");
	const Material &leaf = player.Find("Leaf").Get<MeshRenderer>()->material;
	player.Pass(0.5f);
	EXPECT_NEAR(leaf.GetBrush().color.a, 0.5f, 0.1f);
	player.Pass(0.7f);
	EXPECT_NEAR(leaf.GetBrush().color.a, 0, 0.05f);
}

class Backdrop : public Toy {
protected:
	Backdrop() : Toy("Walk") {}
};

TEST_F(Backdrop, ABattleWithoutALevelHasTheFirstOne)
{
	MakeScene(R"(
object Battle
	MapStyle
		mMap2D = Map
		m2DMapObj = Map
	object Map
		active = no
		MeshRenderer
)");
	for (const int level : {-1, 999999}) {
		currentBattle->level = level;
		MapStyle::GetInstance().InitMap();
		EXPECT_EQ(player.Find("Battle/Map").Get<MeshRenderer>()->material.texture.Name(), "map1");
	}
}

}
