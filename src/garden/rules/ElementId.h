#pragma once

// How element ids are built. Above 100000 an id is a kind (a multiple of 100000) and a count in its low five digits.
namespace elementId {
constexpr int Step = 100000;
constexpr int FirstElement = 200; // smaller ids are land and areas, never elements
constexpr int Worker = 2999;
constexpr int WorkerEgg = 561;
constexpr int WaterDrop = 2951; // this one and the next two float over the board
constexpr int AdWaterDrop = 2952;
constexpr int EnergyDrop = 10002;
constexpr int UniversalFirst = 734; // universal elements stand for whatever they are dropped on
constexpr int UniversalLast = 735;

constexpr int KindOf(int id)
{
	return id > Step ? id / Step * Step : id;
}
constexpr int CountOf(int id)
{
	return id - KindOf(id);
}
// Whether an element is a soul gem. Soul gems combine into heroes.
constexpr bool IsSoulGem(int id)
{
	return id > 580 && id < 590;
}
constexpr bool IsUniversal(int id)
{
	return id >= UniversalFirst && id <= UniversalLast;
}
}
