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

// What floats over the board. Bubbles are kept by the map, and there is one for each of its records, wherever that
// comes from; drops, healing and whatever flies are only here, and come by Create.
class FreeLayer : public QVMonoSignleton<FreeLayer> {
public:
	// One of those that are not saved; most kinds have a way of their own to be made, which calls this. None when it
	// has no look.
	template <class T>
	Ref<T> Create(eAIType type, Vec3 place, int element = 0)
	{
		const Ref<ActorAI> creature = Create(type, place, element);
		return creature ? creature->GetObject().Get<T>() : nullptr;
	}

	// By their numbers.
	const std::map<int, Ref<ActorAI>> &Bubbles() const { return m_Bubbles; }
	// Elements without a place on the board come in a bubble of their own, there.
	Ref<ActorAI> CreateElementBubble(int element, int count, Vec3 place);
	// Elements that a screen gives to the player come in one, too. The caller may give it more, and shows it in the
	// end.
	static void UI2MapElementBubble(Ref<ActorAI> &bubble, int blockId, int num);
	// The same, but in one that floats near there already, if there is one.
	void Keep(int element, Vec3 place);
	// A new one of those that the map keeps. It stands for an element, or holds some.
	Ref<Bubble> AddBubble(eAIType type, int element, const std::vector<int> &held, Vec3 place);
	Ref<Bubble> FindBubble(int number);
	static bool HasSpaceToCreateBlock(int element); // anywhere around there
	// What drifts over the board comes from there, and is lost there.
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
	// Whether the player still gets the experience that floats around. That is told before the map comes on which it
	// does.
	std::map<int, bool> mEndedActivities;

	DESCRIBED(FreeLayer, Component)
};
