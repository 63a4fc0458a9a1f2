#include "elements/DropWaves.h"

#include "board/TileMapEditorManager.h"
#include "elements/FreeLayer.h"
#include "engine/Random.h"
#include "engine/Time.h"
#include "garden/OpenMap.h"
#include "garden/rules/ElementId.h"
#include "model/PlayInfoData.h"
#include "model/SpecialActivity.h"
#include "platform/AdManager.h"

#include <algorithm>
#include <cmath>

DESCRIBE(DropWaves)

namespace {
constexpr int FirstLevel = 6;
constexpr float s_GenerateWaterDropTimerMin = 30, s_GenerateWaterDropTimerMax = 180;
constexpr float LongestPause = 900;

float OnePause()
{
	return RandomFloat(s_GenerateWaterDropTimerMin, s_GenerateWaterDropTimerMax);
}

void CreateDrop(int element)
{
	if (TileMapEditorManager::instance->IsGuest() || !TileMapEditorManager::instance->GetBoard())
		return;
	const float angle = glm::radians(float(RandomInt(0, 360))), distance = RandomFloat(0.1f, 2);
	const Vec3 aside(distance * std::cos(angle), 0, distance * std::sin(angle));
	FreeLayer::GetInstance().Create<ActorAI>(eAI_Drop, FreeLayer::WhereDropsBegin() + aside, element);
}
}

void DropWaves::OnStart()
{
	m_GenerateWaterDropTimer = OnePause();
}

void DropWaves::OnFrame()
{
	if (!OpenMap::IsMainGame() || PlayInfoData::iCurrentLevel() < FirstLevel)
		return;
	m_GenerateWaterDropTimer -= Time::Delta();
	if (m_GenerateWaterDropTimer > 0)
		return;
	GenerateWaterDrop();
	GenerateEnergyDrop();
	m_mGenerateWaterDropCount++;
	m_GenerateWaterDropTimer = 0;
	for (int i = 0; i <= m_mGenerateWaterDropCount; i++)
		m_GenerateWaterDropTimer += OnePause();
	m_GenerateWaterDropTimer = std::min(m_GenerateWaterDropTimer, LongestPause);
}

void DropWaves::GenerateWaterDrop()
{
	float start = RandomFloat(2, 10);
	CallLater<&DropWaves::CreateAdWaterDrop>(start);
	for (int more = RandomInt(4, 7); more > 0; more--)
		CallLater<&DropWaves::CreateWaterDrop>(start += RandomFloat(2, 10));
}

void DropWaves::GenerateEnergyDrop()
{
	const SpecialActivity activity = CurrentSpecialActivity();
	if (activity.kind != eSAT_EnergyDrop || activity.leftTime <= 0)
		return;
	float start = 0;
	for (int count = RandomInt(3, 6); count > 0; count--)
		CallLater<&DropWaves::CreateEnergyDrop>(start += RandomFloat(10, 20));
}

void DropWaves::CreateAdWaterDrop()
{
	CreateDrop(AdManager::GetInstance().IsReady() ? elementId::AdWaterDrop : elementId::WaterDrop);
}

void DropWaves::CreateWaterDrop()
{
	constexpr int AdChance = 10; // in a hundred
	if (RandomInt(0, 100) < AdChance)
		CreateAdWaterDrop();
	else
		CreateDrop(elementId::WaterDrop);
}

void DropWaves::CreateEnergyDrop()
{
	CreateDrop(elementId::EnergyDrop);
}
