#pragma once

#include "core/GlobalEventManager.h"
#include "garden/rules/Board.h"
#include "garden/rules/ElementId.h"
#include "records/qv_element.h"

#include <optional>
#include <string>
#include <vector>

class Progress;

// The mark on the bubble over a block.
enum eHintType {
	eHT_Normal,
	eOM_Hook,
	eOM_ExclamationMark, // for an order: shown once the player has what it needs
	eOM_Waiting,
	eOM_Devour,
};

// One thing that an element does, by itself or when it is tapped: the base of all kinds. A block on open ground has
// those that its element's row asks for, see BlockOperations.
class ElementOperation : public Component {
public:
	// The player lets another block go over this one. True when it is wanted here: it has gone, or flies in.
	virtual bool TakeBlock(Object &dropped)
	{
		(void)dropped;
		return false;
	}

	// An element has flown here. True when it has been taken in.
	virtual bool OnDevourBlock(int element)
	{
		(void)element;
		return false;
	}

	// Whether this operation does anything when the block is tapped. If none of them does, the block says what it is.
	virtual bool AnswersTap() const { return true; }

	// A bubble over the block with an element in it; nothing without an element, but for the hourglass of eOM_Waiting.
	void CreateHint(int mountId, eHintType hintType);
	void RemoveHint();

	// Some numbers stand for a list of elements: then these are the ones that the player has found already. Any other
	// number stands for itself.
	static std::vector<int> RandomListBlockIdPool(int id);
	// One of them by chance; 0 when there is none.
	static int RandomFromBlockIdPool(int id);
	// What a present of weighted groups gives: one group, with a found element for each number that stands for a list.
	static std::vector<int> CalculateProbabilityOutput(std::string_view groups);
	static std::vector<int> RealElements(const std::vector<int> &drawn);
	// Turns a time of the table into seconds. During some events it is shorter.
	static float BuildingTime(int milliseconds);

protected:
	void OnCreated() override;
	void OnDestroyed() override;

	// Hears an event until the block goes.
	void Listen(EventListener listener);

	// This block has been tapped. All its operations are called, in the order of BlockOperations. If any of them
	// returns true, something has come of the tap, and TriggerAfterClick follows once.
	virtual bool OnClickTrigger() { return false; }
	void TriggerAfterClick();
	// Some block has been tapped: for those that open something over their own, and close it again.
	virtual void HandleMapClickBlockEvent(const Ref<Object> &block) { (void)block; }

	bool IsSelf(const Ref<Object> &block) const;
	const Piece &Self() const;
	int ElementId() const { return Self().element; } // with its count
	// What the element has gathered, such as taps or points. It is saved with the board, and passes to the element that
	// takes its place. Only elements whose number ends in five zeros keep one; with any other, setting it throws.
	int Count() const { return elementId::CountOf(ElementId()); }
	void SetCount(int count);
	const QVGame::ElementItem &Row() const;
	bool IsDragged() const;

	// Another element takes the place of the block, and inherits its count unless it gets one of its own; with 0 the
	// place becomes free. The block is gone after this, and the experience for that has been given. Null when the new
	// element has no room here: then it floats over the board in a bubble.
	Ref<Object> ReplaceBlock(int element, std::optional<int> points = {});
	// The same, and what the new one is worth is given, too.
	Ref<Object> FinishBlock(int element, std::optional<int> points = {});
	// A work is over, and its result replaces the block. The row is that of the element that stood for the work.
	void EndWork(const QVGame::ElementItem &work, int result);
	// Changes the block before the player's eyes, because of something that has happened elsewhere.
	void ChangeTo(int element);
	static void PlayCombineEffect(const Ref<Object> &block);

	// A countdown of the block, one of each Progress::Type. It runs on while the game is closed, is saved, and goes
	// with the block.
	Ref<Progress> CountDown(float seconds, int type) const;
	// A task of the day and its progress, as "121#1"; any other text is ignored.
	static void ReportDayTask(const std::string &task);
	// The view moves so that the player sees the block well.
	void AdjustCamera();
	// Adds something that goes with the block, at a place relative to the middle of its cells.
	Ref<Object> AddOver(std::string_view look, Vec3 place);
	// The mark of an activity for which the element counts, while that runs.
	void BearMark(std::string_view mark, bool (*isRunning)());

	Ref<Object> m_Hint;

private:
	void HearClick(const Ref<Object> &block);
	void React();
	void HandleActivityState();

	std::vector<EventListener> mListening;
	Ref<Object> m_ActivityIcon;
	bool (*mIsActivityRunning)() = nullptr;

	DESCRIBED(ElementOperation, Component)
};
