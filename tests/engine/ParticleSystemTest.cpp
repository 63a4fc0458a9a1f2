#include "engine/motion/ParticleSystem.h"
#include "engine/Camera.h"
#include "engine/World.h"
#include "engine/draw/Pixels.h"
#include "support/Scene.h"

#include <gtest/gtest.h>

class ParticleSystemTest : public testing::Test {
protected:
	void SetUp() override
	{
		Texture::SetSource([](std::string_view name) {
			return Texture::FromPixels(std::string(name), {2, 2, std::vector<std::uint32_t>(4, ~0u)});
		});
		camera = NewObject("camera").Add<Camera>();
	}
	void TearDown() override
	{
		World::End();
		Texture::SetSource(nullptr);
	}

	static Ref<Object> Make(const std::string &fields)
	{
		return MakeScene(
			"object effect\n\tposition = 0 0 1\n\tParticleSystem\n\t\tmaterial = texture spark\n" + fields);
	}
	int Seen() const
	{
		Camera::CollectAll();
		return camera->Shown().Entries().size();
	}
	static void Pass(int tenths)
	{
		for (int i = 0; i < tenths; i++)
			World::Frame(0.1f);
	}

	Ref<Camera> camera;
};

TEST_F(ParticleSystemTest, ABurstLivesForItsTimeAndCanBeShownAgain)
{
	Ref<Object> effect = Make("\t\tburst = 7\n\t\tlife = 0.5 0.5\n\t\tduration = 0.7\n");
	for (int round = 0; round < 2; round++) {
		EXPECT_EQ(Seen(), 7);
		Pass(4);
		EXPECT_EQ(Seen(), 7);
		Pass(2);
		EXPECT_EQ(Seen(), 0);
		EXPECT_TRUE(effect->Get<ParticleSystem>()->IsPlaying());
		Pass(2);
		EXPECT_FALSE(effect->Get<ParticleSystem>()->IsPlaying());
		effect->SetActive(false);
		effect->SetActive(true);
	}
}

TEST_F(ParticleSystemTest, AStreamRunsUntilItIsStopped)
{
	Ref<Object> effect = Make(R"(		burst = 0
		rate = 15
		life = 0.5 0.5
		isLooping = yes
		playsByItself = no
	object child
		ParticleSystem
			material = texture spark
			playsByItself = no
			burst = 1
			life = 9 9
			isLooping = yes
)");
	Ref<ParticleSystem> system = effect->Get<ParticleSystem>();
	Pass(1);
	EXPECT_EQ(Seen(), 0);
	system->Play();
	Pass(3);
	EXPECT_EQ(Seen(), 5 + 1);
	Pass(100);
	EXPECT_NEAR(Seen(), 7.5f, 1);
	system->Stop();
	Pass(2);
	EXPECT_NEAR(Seen(), 4.5f, 1);
	Pass(4);
	EXPECT_EQ(Seen(), 0);
	EXPECT_FALSE(system->IsPlaying());
}

TEST_F(ParticleSystemTest, FallsFromWhereItsObjectStands)
{
	Ref<Object> effect = Make(R"(		burst = 1
		speed = 0 0
		pull = 0 -2
		size = 1 1
)");
	effect->Get<ParticleSystem>()->life = Vec2(5);
	effect->SetLocalScale(Vec3(2));
	auto middle = [&] {
		Camera::CollectAll();
		return camera->Shown().Entries().at(0).area.Centre();
	};
	const Vec2 start = middle();
	const Rect area = camera->Shown().Entries().at(0).area;
	EXPECT_NEAR(start.x, camera->WorldToScreen(effect->Position()).x, 0.01f);
	EXPECT_NEAR(area.Width(), 2 * 640 / 10.0f, 0.01f);
	World::Frame(0.1f);
	World::Frame(0.9f);
	// After one second, the particle has fallen by half of its pull, at twice the size.
	EXPECT_NEAR(start.y - middle().y, 2 * 640 / 10.0f, 0.5f);
}
