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

// One thing that an element does, by itself or when it is tapped: the base of all kinds. A block on open ground has the
// operations that its element's row asks for, see BlockOperations.
class ElementOperation : public Component {
public:
	// Called when the player drops another block on this one. Returns true when the operation takes it: then that block
	// is gone, or flies here.
	virtual bool TakeBlock(Object &dropped)
	{
		(void)dropped;
		return false;
	}

	// Called when an element has flown here. Returns true when the operation takes it in.
	virtual bool OnDevourBlock(int element)
	{
		(void)element;
		return false;
	}

	// Whether this operation does anything when the block is tapped. If none of them does, the block says what it is.
	virtual bool AnswersTap() const { return true; }

	// Shows a bubble over the block with an element in it. Without an element there is no bubble, except for
	// eOM_Waiting, which shows an hourglass.
	void CreateHint(int mountId, eHintType hintType);
	void RemoveHint();

	// Returns the elements for which a number in the table stands. Some numbers stand for a list of elements; elements
	// that the player has not found are left out. Any other number stands for itself.
	static std::vector<int> RandomListBlockIdPool(int id);
	// Returns a random one of these elements, or 0 when there is none.
	static int RandomFromBlockIdPool(int id);
	// Draws one of several weighted groups, and replaces its numbers as RealElements does.
	static std::vector<int> CalculateProbabilityOutput(std::string_view groups);
	// Replaces each number by an element for which it stands. Leaves out numbers for which there is none.
	static std::vector<int> RealElements(const std::vector<int> &drawn);
	// Turns a time of the table into seconds. During some events it is shorter.
	static float BuildingTime(int milliseconds);

protected:
	void OnCreated() override;
	void OnDestroyed() override;

	// Listens to an event as long as this operation exists.
	void Listen(EventListener listener);

	// Called when this block has been tapped. All its operations are called, in the order of BlockOperations. If any of
	// them returns true, something has come of the tap, and TriggerAfterClick follows once.
	virtual bool OnClickTrigger() { return false; }
	void TriggerAfterClick();
	// Called when any block has been tapped. For operations that open something over their own block, and close it when
	// another one is tapped.
	virtual void HandleMapClickBlockEvent(const Ref<Object> &block) { (void)block; }

	bool IsSelf(const Ref<Object> &block) const;
	const Piece &Self() const;
	int ElementId() const { return Self().element; } // the number of the element, including its count
	// What the element has gathered, such as taps or points. It is saved with the board, and passes to the element that
	// takes its place. Only elements whose number ends in five zeros keep one; with any other, setting it throws.
	int Count() const { return elementId::CountOf(ElementId()); }
	void SetCount(int count);
	const QVGame::ElementItem &Row() const;
	bool IsDragged() const;

	// Replaces the block by another element, which inherits its count unless it gets one of its own; with 0 the cell
	// becomes free. The block is gone after this, and the experience for that has been given. Returns null when the new
	// element has no room here: then it floats over the board in a bubble.
	Ref<Object> ReplaceBlock(int element, std::optional<int> points = {});
	// Replaces the block as ReplaceBlock does, and also gives the experience and gold for the new element.
	Ref<Object> FinishBlock(int element, std::optional<int> points = {});
	// Replaces the block by the result of a job that is over. `work` is the row of the element that stood for the job.
	void EndWork(const QVGame::ElementItem &work, int result);
	// Replaces the block with a visible effect, because of something that has happened elsewhere.
	void ChangeTo(int element);
	static void PlayCombineEffect(const Ref<Object> &block);

	// A countdown of the block, one of each Progress::Type. It runs on while the game is closed, is saved, and
	// disappears with the block.
	Ref<Progress> CountDown(float seconds, int type) const;
	// A task of the day and its progress, as "121#1"; any other text is ignored.
	static void ReportDayTask(const std::string &task);
	// Moves the view if the player does not see the block well.
	void AdjustCamera();
	// Adds an object that moves and disappears with the block, at a place relative to the middle of its cells.
	Ref<Object> AddOver(std::string_view look, Vec3 place);
	// Shows the mark of an activity on the block while the activity runs.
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
