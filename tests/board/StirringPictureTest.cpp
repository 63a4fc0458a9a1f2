#include "board/StirringPicture.h"
#include "engine/Camera.h"
#include "engine/World.h"
#include "engine/draw/Pixels.h"
#include "support/Scene.h"

#include <gtest/gtest.h>

#include <algorithm>

// A row of clouds from west to east, of which the last one lies far inside.
TEST(StirringPicture, ABreezePassesOverTheClouds)
{
	constexpr int count = 12;
	Camera &camera = *MakeScene(R"(object Camera
	position = 0 10 0
	rotation = 90 0 0
	Camera
		orthographicSize = 10
)")
						  ->Get<Camera>();
	for (int i = 0; i < count; i++) {
		Object &cloud = NewObject("cloud");
		cloud.SetPosition({i - 6, 0, 0});
		auto &picture = cloud.Add<StirringPicture>();
		picture.material.texture = Texture::FromPixels(std::to_string(i), {1, 1, {~0u}});
		picture.isSheltered = i + 1 == count;
	}
	auto places = [&camera] {
		std::vector<float> left(count);
		Camera::CollectAll();
		for (const DrawList::Shown &shown : camera.Shown().Entries())
			left.at(std::stoi(shown.name)) = shown.area.left;
		return left;
	};
	std::vector<int> lastMoved(count, -1);
	std::vector<float> before = places();
	const std::vector<float> first = before;
	const float cloud = first[1] - first[0];
	int mostAtOnce = 0;
	for (int step = 0; step < 48; step++) {
		World::Frame(0.25f);
		const std::vector<float> now = places();
		int moving = 0;
		for (int i = 0; i < count; i++) {
			if (now[i] == before[i])
				continue;
			moving++;
			lastMoved[i] = step;
			EXPECT_NEAR(now[i], before[i], cloud * 0.05f) << "it glides";
			EXPECT_NEAR(now[i], first[i], cloud * 0.25f) << "it stays over its land";
		}
		mostAtOnce = std::max(mostAtOnce, moving);
		before = now;
	}
	EXPECT_EQ(std::ranges::count(lastMoved, -1), 1) << "all but the sheltered one stir within twelve seconds";
	EXPECT_EQ(lastMoved.back(), -1);
	EXPECT_LT(mostAtOnce, count - 1) << "while some stir, others rest";
	World::End();
}
