#include "elements/Roundabout.h"

#include "engine/Object.h"
#include "engine/Time.h"

#include <algorithm>
#include <cmath>
#include <numbers>

DESCRIBE(Roundabout, mReach, mDepth, mHops, mSeconds)

namespace {
constexpr float Behind = 0.0002f; // less than the difference in height between two cells of the board
constexpr int Hops = 3;           // the number of hops in each turn
constexpr float Turning = 4;      // how quickly a rider turns round at the sides
}

void Roundabout::OnFrame()
{
	const std::vector<Ref<Object>> riders = GetObject().Children();
	for (std::size_t i = 0; i < riders.size(); i++) {
		const float way =
			float(std::fmod(Time::Game() / mSeconds + double(i) / riders.size(), 1.)) * 2 * std::numbers::pi_v<float>;
		const float front = std::cos(way);
		riders[i]->SetLocalPosition(
			{mReach * std::sin(way), Behind * front, -mDepth * front + mHops * std::sin(Hops * way)});
		riders[i]->SetLocalScale({std::clamp(Turning * front, -1.f, 1.f), 1, 1});
	}
}
