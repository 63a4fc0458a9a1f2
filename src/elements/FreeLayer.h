#pragma once

#include "board/ActorAI.h"
#include "core/QVMonoSignleton.h"
#include "engine/Object.h"
#include "engine/Record.h"
#include "garden/CreatureType.h"

#include <map>
#include <vector>

class Bubble;
struct EventArgs_UI2Map_element;
namespace GSProto {
struct stBubble;
}

// All that floats over the board. Bubbles are saved with the map: each of the map's bubble records has one here,
// whoever has added the record. Drops, healing and everything that flies are not saved, and are made by Create.
class FreeLayer : public QVMonoSignleton<FreeLayer> {
public:
	// Makes a creature that is not saved. Most kinds have their own function for that, which calls this one. Returns
	// null when there is no picture for the creature.
	template <class T>
	Ref<T> Create(eAIType type, Vec3 place, int element = 0)
	{
		const Ref<ActorAI> creature = Create(type, place, element);
		return creature ? creature->GetObject().Get<T>() : nullptr;
	}

	// All bubbles, by their numbers.
	const std::map<int, Ref<ActorAI>> &Bubbles() const { return m_Bubbles; }
	// Creates a bubble near this place, for elements without room on the board.
	Ref<ActorAI> CreateElementBubble(int element, int count, Vec3 place);
	// Puts elements that a window gives to the player into `bubble`, or into a new one if `bubble` is null. A new
	// bubble is hidden: the caller shows it when it has added everything.
	static void UI2MapElementBubble(Ref<ActorAI> &bubble, int blockId, int num);
	// Puts an element into a bubble that floats near there already, or else into a new one.
	void Keep(int element, Vec3 place);
	// Makes a bubble that is saved with the map. It stands for an element, or holds some.
	Ref<Bubble> AddBubble(eAIType type, int element, const std::vector<int> &held, Vec3 place);
	Ref<Bubble> FindBubble(int number);
	static bool HasSpaceToCreateBlock(int element); // anywhere on the board
	// Where drops begin to drift over the board, and where they are lost.
	static Vec3 WhereDropsBegin();
	static Vec3 WhereDropsEnd();

protected:
	void OnCreated() override;
	void OnFrame() override;

private:
	void HandleUI2MapElement(const EventArgs_UI2Map_element &sent);
	void FollowMap();
	Ref<ActorAI> Create(eAIType type, Vec3 place, int element);
	Ref<ActorAI> Show(const RecordRef<GSProto::stBubble> &record);
	void HandleActivityExpAutoGain(int activity) { mEndedActivities[activity] = true; }
	void HandleActivityExpRemove(int activity) { mEndedActivities[activity] = false; }
	void SettleActivities();

	std::map<int, Ref<ActorAI>> m_Bubbles;
	// Activities that have ended, and whether the player still gets the experience that floats over the map for them.
	// The events that report this arrive before the map.
	std::map<int, bool> mEndedActivities;

	DESCRIBED(FreeLayer, Component)
};
