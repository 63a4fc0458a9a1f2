#include "engine/Math.h"

#include <cmath>

Quat FromEuler(Vec3 degrees)
{
	Vec3 half = glm::radians(degrees) * 0.5f;
	Quat x(std::cos(half.x), std::sin(half.x), 0, 0);
	Quat y(std::cos(half.y), 0, std::sin(half.y), 0);
	Quat z(std::cos(half.z), 0, 0, std::sin(half.z));
	return y * x * z;
}

Vec3 ToEuler(Quat rotation)
{
	glm::mat3 m = glm::mat3_cast(rotation);
	// Column-major: m[column][row]. For y * x * z the entry (row 1, column 2) is -sin x.
	float sine = glm::clamp(-m[2][1], -1.0f, 1.0f);
	float x = std::asin(sine);
	float y, z;
	if (std::abs(sine) > 0.99999f) {
		y = std::atan2(-m[0][2], m[0][0]);
		z = 0;
	} else {
		y = std::atan2(m[2][0], m[2][2]);
		z = std::atan2(m[0][1], m[1][1]);
	}
	return glm::degrees(Vec3(x, y, z));
}
