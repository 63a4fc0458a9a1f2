#include "core/DeveloperTests.h"

#include "engine/Object.h"
#include "engine/Random.h"
#include "engine/Time.h"

#include <algorithm>

DESCRIBE(TestForeach)
DESCRIBE(TestMoveScript)
DESCRIBE(TestString, SpeedStringToString)

void TestForeach::OnStart()
{
	for (int i = 1; i <= 3; i++) {
		list.push_back(i);
		dictionary[i] = i;
	}
}

void TestForeach::OnFrame()
{
	sum = 0;
	for (std::size_t i = 0; i < list.size(); i++)
		sum += list[i];
	for (int number : list)
		sum += number;
	std::ranges::for_each(list, [this](int number) { sum += number; });
	for (auto place = dictionary.begin(); place != dictionary.end(); ++place)
		sum += place->second;
	for (const auto &[key, number] : dictionary)
		sum += number;
}

void TestMoveScript::OnStart()
{
	body = GetObject().Get<RigidBody>();
}

void TestMoveScript::OnFixedStep()
{
	body->SetVelocity(body->Velocity() + Vec3(3 * Time::FixedStep, 0, 0));
}

void TestString::SpeedStringToString()
{
	text.Clear();
	text.Append(RandomInt(0, 100000));
}
