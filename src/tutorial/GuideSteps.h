#pragma once

#include "engine/Math.h"
#include "tutorial/enGuide.h"

#include <string>
#include <vector>

// The tutorials as data: what each step does, and what the player does to get to the next one. GuideActions carries the
// steps out, GuideManager says which tutorial is due.

struct GuideAction {
	enum Kind {
		// What the player may do: 1 allows it, 0 forbids it.
		View,    // move the view
		Touches, // touch the board at all
		Taps,    // tap it

		// What he sees.
		Glide,  // the view goes to a place, with a size, in so many seconds
		Frame,  // as Glide, unless all that the next step points at is in view
		LookAt, // the view goes to the first of these elements that is there, unless one of them is in view
		Doors,  // parts of the home screen: 0 hides one, 1 shows it, any other sign leaves it as it is
		MapScreen,
		Mask,
		HideHint,
		HideTip,
		EndOverlay,
		Arrows,   // an arrow over each of these elements that is there
		ArrowOne, // an arrow over the first of them that is there
		NoArrows,
		FingerAt, // shows one of the fingers at a button or an element
		Tips,     // shows a line of text
		Talk,     // if one of these elements is there, or none is named; the next step begins when it is over
		SampleTip,

		// How the tutorial goes on. Down to Go, the first of these that applies ends the step. After Next and those
		// below it, the remaining actions of the step are still done.
		DragHint,      // shows how to combine one of these elements
		DragOnto,      // shows how to combine a universal element with its partner
		Gather,        // shows drag by drag how to combine this many at once into one of these elements; 0: into any
		ArrowsOver,    // points at each piece of an element, if there are this many
		FingerOnEater, // points at the eater on a cell
		IfNone,        // none of these elements is there: goes on with another step; 0: only ends this one
		IfAny,
		IfPanel, // the block that was tapped shows its panel
		IfNoPanel,
		IfLevel,  // the player has exactly this level
		IfDone,   // the player does not have this main task yet, or no longer
		IfOpen,   // this feature is open already
		OnlyWith, // too few magic sticks, too low a level, or the player is busy: the step waits
		Go,       // goes on with another step, at once
		Next,     // goes on with the following step, after some seconds
		Again,    // goes on with another step, after some seconds
		Open,     // a feature is open from now on
		End,
		EndAndCheck, // ends the tutorial, and checks at once whether another one is due
	};
	Kind kind;
	int number = 0;
	std::vector<int> elements{};
	Vec3 place{0};
	float size = 0;
	float seconds = 0;
	std::string text{};
};
using GuideStep = std::vector<GuideAction>;

// What fingers point at.
enum GuideTarget {
	GuideTarget_MakeOrder,
	GuideTarget_FindMaterials,
	GuideTarget_Market,
	GuideTarget_FreeChest,
	GuideTarget_OpenChest,
	GuideTarget_Chest, // the element
	GuideTarget_Land,  // the button that opens an area
};

// Returns a step of a tutorial, or null if the tutorial has no such step.
const GuideStep *FindGuideStep(int guide, int step);
// Whether the step uses the overlay: for a hand, a text, a face, or the invisible mask that keeps touches off. If it
// shows only arrows, something else may use the overlay.
bool UsesOverlay(int guide, int step);

// A tap on a block that leads to another step: in the next frame, or after some seconds. Element 0 is any block.
struct GuideTap {
	int guide, step;
	int element;
	int next;
	float seconds = 0;
};
const GuideTap *FindGuideTap(int guide, int step, int element);

// The step that a tutorial about combining repeats after each combine, to look for the next hint. 0: it has none.
int CombineStepOf(int guide);
// The step that waits for magic sticks; 0 when none does.
int StepWithoutSticks(int guide);
