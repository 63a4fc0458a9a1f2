#include "engine/Math.h"

#include <gtest/gtest.h>

TEST(Euler, TurnsAboutZThenXThenY)
{
	Vec3 turned = FromEuler({0, 90, 0}) * Vec3(0, 0, 1);
	EXPECT_NEAR(turned.x, 1, 1e-5);

	for (Vec3 angles : {Vec3(10, 20, 30), Vec3(-80, 170, 5), Vec3(90, 40, 0), Vec3(0, 0, -120)}) {
		Vec3 back = ToEuler(FromEuler(angles));
		EXPECT_NEAR(glm::length(back - angles), 0, 0.05) << angles.x << " " << angles.y << " " << angles.z;
	}
}
