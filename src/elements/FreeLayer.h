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

// What floats over the board. Bubbles are saved with the map: there is one for each of its records, whoever has added
// that. Drops, healing and whatever flies are not saved, and are made by Create.
class FreeLayer : public QVMonoSignleton<FreeLayer> {
public:
	// Makes a creature that is not saved. Most kinds have a function of their own for that, which calls this one. Null
	// when there is no picture for it.
	template <class T>
	Ref<T> Create(eAIType type, Vec3 place, int element = 0)
	{
		const Ref<ActorAI> creature = Create(type, place, element);
		return creature ? creature->GetObject().Get<T>() : nullptr;
	}

	// All bubbles, by their numbers.
	const std::map<int, Ref<ActorAI>> &Bubbles() const { return m_Bubbles; }
	// Elements without a place on the board get a new bubble, near this place.
	Ref<ActorAI> CreateElementBubble(int element, int count, Vec3 place);
	// The same for elements that a screen gives to the player. The bubble is hidden at first: the caller can add more
	// to it by further calls, and shows it in the end.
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
	// Activities that have ended, and whether the player still gets their experience, which floats over the map. This
	// is told before that map comes.
	std::map<int, bool> mEndedActivities;

	DESCRIBED(FreeLayer, Component)
};
