#include "tutorial/GuideSteps.h"

#include "model/OpenFunctions.h"

#include <algorithm>
#include <iterator>
#include <map>

namespace {
using Action = GuideAction;
using Elements = std::vector<int>;

const Action lockView{Action::View, 0}, freeView{Action::View, 1};
const Action noTouches{Action::Touches, 0}, freeTouches{Action::Touches, 1};
const Action noTaps{Action::Taps, 0}, freeTaps{Action::Taps, 1};
const Action mask{Action::Mask}, hideHint{Action::HideHint}, hideTip{Action::HideTip}, endOverlay{Action::EndOverlay};
const Action noArrows{Action::NoArrows}, end{Action::End}, endAndCheck{Action::EndAndCheck};

Action Glide(Vec3 place, float size, float seconds)
{
	return {.kind = Action::Glide, .place = place, .size = size, .seconds = seconds};
}
Action LookAt(Elements elements)
{
	return {.kind = Action::LookAt, .elements = std::move(elements)};
}
Action Frame(Vec3 place, float size, float seconds)
{
	return {.kind = Action::Frame, .place = place, .size = size, .seconds = seconds};
}
// Shows and hides parts of the home screen. `shown` has a sign for each of them, in this order: workers, energy, magic
// sticks, gold, diamonds; tasks of the day, market, orders, discoveries; level, settings, mail.
Action Doors(std::string shown)
{
	return {.kind = Action::Doors, .text = std::move(shown)};
}
Action MapScreen(bool isShown)
{
	return {Action::MapScreen, isShown};
}
Action Arrows(Elements elements)
{
	return {.kind = Action::Arrows, .elements = std::move(elements)};
}
Action ArrowOne(Elements elements)
{
	return {.kind = Action::ArrowOne, .elements = std::move(elements)};
}
Action ArrowsOver(int element, int least)
{
	return {.kind = Action::ArrowsOver, .number = least, .elements = {element}};
}
Action FingerAt(int finger, GuideTarget target)
{
	return {.kind = Action::FingerAt, .number = finger, .elements = {target}};
}
Action Tips(int text)
{
	return {Action::Tips, text};
}
Action Talk(int dialogue, Elements about = {})
{
	return {.kind = Action::Talk, .number = dialogue, .elements = std::move(about)};
}
Action SampleTip(int dialogue, Vec3 place)
{
	return {.kind = Action::SampleTip, .number = dialogue, .place = place};
}
Action DragHint(Elements elements)
{
	return {.kind = Action::DragHint, .elements = std::move(elements)};
}
Action Gather(int count, Elements results)
{
	return {.kind = Action::Gather, .number = count, .elements = std::move(results)};
}
Action DragOnto(int universal, int partner)
{
	return {.kind = Action::DragOnto, .elements = {universal, partner}};
}
Action IfNone(Elements elements, int step)
{
	return {.kind = Action::IfNone, .number = step, .elements = std::move(elements)};
}
Action IfAny(Elements elements, int step)
{
	return {.kind = Action::IfAny, .number = step, .elements = std::move(elements)};
}
Action IfPanel(int step)
{
	return {Action::IfPanel, step};
}
Action IfNoPanel(int step)
{
	return {Action::IfNoPanel, step};
}
Action IfLevel(int level, int step)
{
	return {.kind = Action::IfLevel, .number = step, .elements = {level}};
}
Action IfDone(int task, int step)
{
	return {.kind = Action::IfDone, .number = step, .elements = {task}};
}
Action IfOpen(GuideFunctionOpen feature, int step)
{
	return {.kind = Action::IfOpen, .number = step, .elements = {feature}};
}
Action OnlyWith(int sticks, int level)
{
	return {.kind = Action::OnlyWith, .number = sticks, .elements = {level}};
}
Action Go(int step)
{
	return {Action::Go, step};
}
Action Next(float seconds)
{
	return {.kind = Action::Next, .seconds = seconds};
}
Action Again(int step, float seconds)
{
	return {.kind = Action::Again, .number = step, .seconds = seconds};
}
Action Open(GuideFunctionOpen feature)
{
	return {Action::Open, feature};
}

// Numbers of elements.
constexpr int ShopPart = 201, Shop = 216, Sticks = 711, Splinter = 733, Crystal = 735, Fruit = 854, Berry = 855;
constexpr int Anything = 0, Drops = 1110, LargeDrops = 1111, Chest = 1800, Basket = 2901, Sunshine = 3051;
constexpr int Bait = 7933, GoodBait = 7934, BestBait = 7935;
const Elements plants{851, 852, 853}; // they combine until one bears fruit
const Elements pools{1901, 1904, 1907, 1903, 1906, 1909}, busyPools{1902, 1905, 1908};
const Elements allPools{1901, 1904, 1907, 1903, 1906, 1909, 1902, 1905, 1908};
const Elements laterPools{1910, 1913, 1916, 1919, 1922};

constexpr int ChestTask = 110, FiveTask = 112, PoolTask = 113;

// Numbers of texts.
constexpr int CombineFive = 556, CombineDrops = 95, TapBerries = 96;

const std::map<std::pair<int, int>, GuideStep> steps = {
	// The shop is built of three parts.
	{{enGuide_GuideComposeShop, 1},
		{lockView, freeTouches, Glide({-2.95f, -20.17f, -19.01f}, 3, 2), Doors("00000 0000 000"), mask, Next(2)}},
	{{enGuide_GuideComposeShop, 2}, {Talk(1)}},
	{{enGuide_GuideComposeShop, 3}, {SampleTip(2, {-0.978f, -0.459375f, 0}), DragHint({ShopPart}), endOverlay, Go(4)}},
	{{enGuide_GuideComposeShop, 4}, {end}},

	// Plants are combined until one bears fruit.
	{{enGuide_GuideComposeShell, 1},
		{lockView, freeTouches, Frame({-3.05f, -21.1f, -40}, 4.3f, 1), Doors("00011 0000 100"), mask, Next(1)}},
	{{enGuide_GuideComposeShell, 2}, {DragHint(plants), Go(3)}},
	{{enGuide_GuideComposeShell, 3}, {end}},

	// Magic sticks, and the first clouds that they drive away. The view also shows how many the land needs.
	{{enGuide_GuideMagicStickClick, 1},
		{freeView, Glide({-3.2f, -18.5f, -40}, 4.3f, 1), Doors("00111 0000 100"), mask, Next(1)}},
	{{enGuide_GuideMagicStickClick, 2}, {freeView, hideHint, IfNone({Sticks}, 3), ArrowOne({Sticks})}},
	{{enGuide_GuideMagicStickClick, 3}, {noArrows, freeTouches, endOverlay, end}},

	{{enGuide_GuideOpenCloud, 1},
		{lockView, Frame({-5.08f, -16.08f, -40}, 4, 1), Doors("00111 0000 111"), mask, Next(1)}},
	{{enGuide_GuideOpenCloud, 2}, {FingerAt(2, GuideTarget_Land)}},
	{{enGuide_GuideOpenCloud, 3}, {hideHint}}, // until the bees have introduced themselves
	{{enGuide_GuideOpenCloud, 4}, {hideHint, hideTip, Doors("11... .... ..."), Go(5)}},
	{{enGuide_GuideOpenCloud, 5}, {endOverlay, freeView, end}},

	// Three pools, each cleaned by a bee.
	{{enGuide_GuideCleanUpPools, 1},
		{lockView, Frame({-5.08f, -16.08f, -40}, 4, 1), Doors("11111 0000 111"), mask, Next(1)}},
	{{enGuide_GuideCleanUpPools, 2}, {freeView, hideHint, IfPanel(3), IfNone(allPools, 4), noArrows, Arrows(pools)}},
	{{enGuide_GuideCleanUpPools, 3}, {IfNoPanel(2), noArrows}},
	{{enGuide_GuideCleanUpPools, 4}, {noArrows, endOverlay, end}},

	// A customer's order, from the fruit to the goods.
	{{enGuide_GuideMakeOrder, 1},
		{LookAt({Shop}), lockView, Doors("11111 0010 111"), Next(1), Open(GuideFunctionOpen_Order)}},
	{{enGuide_GuideMakeOrder, 2},
		{freeView, noArrows, endOverlay, IfNone({Fruit}, 7), LookAt({Fruit}), ArrowOne({Fruit})}},
	{{enGuide_GuideMakeOrder, 3}, {noArrows, FingerAt(1, GuideTarget_MakeOrder)}},
	{{enGuide_GuideMakeOrder, 4}, {FingerAt(1, GuideTarget_FindMaterials)}},
	{{enGuide_GuideMakeOrder, 5}, {IfNone({Fruit, Berry}, 11), LookAt({Fruit, Berry}), lockView, Again(2, 0.5f), mask}},
	{{enGuide_GuideMakeOrder, 6}, {freeView, endOverlay, LookAt({Shop}), ArrowOne({Shop})}},
	{{enGuide_GuideMakeOrder, 7}, {noArrows, Tips(TapBerries), ArrowsOver(Berry, 3), Go(6)}},
	{{enGuide_GuideMakeOrder, 8}, {IfNoPanel(2), noArrows}},
	{{enGuide_GuideMakeOrder, 9}, {freeView, noArrows, endOverlay, freeTouches, end}},
	// The player picks the berries at his own pace: the shop is shown when none are left.
	{{enGuide_GuideMakeOrder, 10}, {noArrows, Tips(TapBerries), IfPanel(0), ArrowsOver(Berry, 1), Go(6)}},
	// No plant bears fruit any more, so the player is shown how to grow another one.
	{{enGuide_GuideMakeOrder, 11}, {noArrows, DragHint(plants), Go(2)}},

	// More land is opened, once the player has enough magic sticks.
	{{enGuide_GuideOpenCloudLevel3, 1},
		{noTouches, freeTaps, IfNone({Basket, Sticks}, 3), LookAt({Basket, Sticks}), mask, Next(0.5f)}},
	{{enGuide_GuideOpenCloudLevel3, 2}, {hideHint, IfNone({Basket, Sticks}, 3), ArrowOne({Basket, Sticks})}},
	{{enGuide_GuideOpenCloudLevel3, 3}, {freeTouches, hideHint, noArrows, OnlyWith(5, 3), lockView,
											Frame({-4.2f, -11.98f, -40.00346f}, 3, 0.5f), mask, Next(0.5f)}},
	{{enGuide_GuideOpenCloudLevel3, 4}, {hideHint, FingerAt(1, GuideTarget_Land)}},
	{{enGuide_GuideOpenCloudLevel3, 5}, {freeView, endOverlay, freeTouches, end}},

	// Five drops are combined at once.
	{{enGuide_GuideSuperFenro, 1}, {lockView, Frame({-8, -6.4f, -40.00346f}, 3, 1), mask, Tips(CombineFive), Next(1)}},
	{{enGuide_GuideSuperFenro, 2},
		{IfDone(FiveTask, 3), freeView, hideHint, Tips(CombineFive), Gather(5, {Drops, Anything}), Go(3)}},
	{{enGuide_GuideSuperFenro, 3}, {freeView, endOverlay, end}},

	// The market's free chest, and what is in it. The way to the market is only shown to players who have not fetched
	// anything there yet.
	{{enGuide_GuideOpenChest, 1},
		{Doors("..... .1.. ..."), IfNone({Chest}, 3), noTouches, freeTaps, LookAt({Chest}), mask, Next(1)}},
	{{enGuide_GuideOpenChest, 2}, {IfNone({Chest}, 3), FingerAt(3, GuideTarget_Chest), ArrowOne({Chest})}},
	{{enGuide_GuideOpenChest, 3}, {hideHint, IfOpen(GuideFunctionOpen_Market, 8), FingerAt(2, GuideTarget_Market)}},
	{{enGuide_GuideOpenChest, 4}, {hideHint, FingerAt(2, GuideTarget_FreeChest)}},
	{{enGuide_GuideOpenChest, 5}, {FingerAt(2, GuideTarget_OpenChest)}},
	{{enGuide_GuideOpenChest, 6}, {freeView, Open(GuideFunctionOpen_Market), Go(7)}},
	// What was in the chest is seen before anything else is asked for.
	{{enGuide_GuideOpenChest, 7}, {hideHint, noArrows, Again(9, 2.5f)}},
	{{enGuide_GuideOpenChest, 8}, {endOverlay, endAndCheck}},
	{{enGuide_GuideOpenChest, 9}, {IfDone(ChestTask, 10), Go(1)}},
	{{enGuide_GuideOpenChest, 10}, {freeView, freeTouches, Open(GuideFunctionOpen_Market), Go(8)}},

	// A crystal is combined with two other elements, as it can stand for any element.
	{{enGuide_GuideComposeMagicCrystal, 1},
		{lockView, freeTouches, noTaps, Frame({-13.45f, -19.81f, -40.00346f}, 3, 1), mask, Next(1)}},
	{{enGuide_GuideComposeMagicCrystal, 2}, {Talk(10, {Splinter}), Talk(11, {Crystal}), Go(4)}},
	{{enGuide_GuideComposeMagicCrystal, 3}, {DragHint({Splinter}), DragOnto(Crystal, Drops), Go(4)}},
	{{enGuide_GuideComposeMagicCrystal, 4},
		{freeView, freeTouches, endOverlay, end, Open(GuideFunctionOpen_MagicCrystal)}},

	// More pools. While no task asks for them, they get arrows, but the view does not go there.
	{{enGuide_GuideCleanUpPools2, 1}, {IfDone(PoolTask, 4), LookAt(laterPools), Go(4)}},
	{{enGuide_GuideCleanUpPools2, 2}, {IfNoPanel(4), noArrows}},
	{{enGuide_GuideCleanUpPools2, 3}, {noArrows, endOverlay, end}},
	{{enGuide_GuideCleanUpPools2, 4}, {IfPanel(2), noArrows, Arrows(laterPools), IfAny(laterPools, 0), IfLevel(4, 3)}},

	// The eastern meadow is opened.
	{{enGuide_GuideOpenCloudLevel4, 1}, {IfNone({Sticks}, 2), LookAt({Sticks}), ArrowOne({Sticks})}},
	{{enGuide_GuideOpenCloudLevel4, 2},
		{noArrows, OnlyWith(5, 0), lockView, Frame({-8, -7.22f, -40.00346f}, 3, 1), mask, Next(1)}},
	{{enGuide_GuideOpenCloudLevel4, 3}, {FingerAt(2, GuideTarget_Land)}},
	{{enGuide_GuideOpenCloudLevel4, 4}, {endOverlay, freeView, end}},

	// Sick land is healed.
	{{enGuide_GuideTreatment, 1}, {IfNone({Sunshine}, 4), LookAt({Sunshine}), lockView, mask, Next(1)}},
	{{enGuide_GuideTreatment, 2}, {hideHint, ArrowOne({Sunshine}), freeView}},
	{{enGuide_GuideTreatment, 3}, {Glide({-14.45f, 3.48f, -40}, 4.3f, 1), mask, Next(1)}},
	{{enGuide_GuideTreatment, 4}, {endOverlay, Next(3)}}, // the player sees the land heal before the view draws back
	{{enGuide_GuideTreatment, 5}, {end}},

	// On the island, bait is combined, and something eats it. The view is chosen so that the people who talk do not
	// cover the turtle.
	{{enGuide_GuideCompoundBait, 1},
		{Glide({16.1f, -15.99f, -40}, 6.3f, 1), lockView, MapScreen(false), mask, Next(1)}},
	{{enGuide_GuideCompoundBait, 2}, {IfAny({GoodBait, BestBait}, 4), Talk(54)}},
	{{enGuide_GuideCompoundBait, 3}, {IfAny({GoodBait}, 4), DragHint({Bait}), Go(4)}},
	{{enGuide_GuideCompoundBait, 4}, {hideHint, IfNone({GoodBait}, 5), LookAt({GoodBait}), ArrowOne({GoodBait})}},
	{{enGuide_GuideCompoundBait, 5},
		{IfNone({BestBait}, 6), {.kind = Action::FingerOnEater, .number = 1, .place = {2, 38, 0}}, Go(6)}},
	{{enGuide_GuideCompoundBait, 6},
		{freeView, endOverlay, Open(GuideFunctionOpen_CompoundBait), MapScreen(true), end}},

	// Drops of water are combined.
	{{enGuide_GuideCompoundWaterdroplets, 1},
		{lockView, noTaps, Frame({-7, -11.7f, -40.00346f}, 3, 1), mask, Tips(CombineDrops), Next(1)}},
	{{enGuide_GuideCompoundWaterdroplets, 2}, {Tips(CombineDrops), DragHint({LargeDrops}), Go(3)}},
	{{enGuide_GuideCompoundWaterdroplets, 3}, {freeView, freeTaps, endOverlay, endAndCheck}},
};

constexpr GuideTap taps[] = {
	{enGuide_GuideMagicStickClick, 2, Sticks, 3},
	{enGuide_GuideCleanUpPools, 2, 0, 3},
	{enGuide_GuideMakeOrder, 2, 0, 8},
	{enGuide_GuideMakeOrder, 7, 0, 10, 2},
	{enGuide_GuideMakeOrder, 10, 0, 10, 2},
	{enGuide_GuideOpenCloudLevel3, 2, 0, 2, 0.5f},
	{enGuide_GuideCleanUpPools2, 4, 0, 2},
	{enGuide_GuideOpenCloudLevel4, 1, Sticks, 2},
	{enGuide_GuideTreatment, 2, Sunshine, 3},
	{enGuide_GuideCompoundBait, 4, 0, 5, 1},
	{enGuide_GuideCompoundBait, 5, 0, 6},
};

constexpr std::pair<int, int> combineSteps[] = {{enGuide_GuideComposeShop, 3}, {enGuide_GuideComposeShell, 2},
	{enGuide_GuideMakeOrder, 11}, {enGuide_GuideSuperFenro, 2}, {enGuide_GuideComposeMagicCrystal, 2},
	{enGuide_GuideCompoundBait, 3}, {enGuide_GuideCompoundWaterdroplets, 2}};
constexpr std::pair<int, int> stickSteps[] = {{enGuide_GuideOpenCloudLevel3, 3}, {enGuide_GuideOpenCloudLevel4, 2}};

template <class List>
int StepIn(const List &list, int guide)
{
	const auto *found = std::ranges::find(list, guide, &std::pair<int, int>::first);
	return found == std::end(list) ? 0 : found->second;
}
}

const GuideStep *FindGuideStep(int guide, int step)
{
	const auto found = steps.find({guide, step});
	return found == steps.end() ? nullptr : &found->second;
}

bool UsesOverlay(int guide, int step)
{
	constexpr Action::Kind overlays[] = {Action::Mask, Action::FingerAt, Action::Tips, Action::Talk, Action::SampleTip,
		Action::DragHint, Action::Gather, Action::DragOnto, Action::FingerOnEater};
	const GuideStep *actions = FindGuideStep(guide, step);
	return actions && std::ranges::find_first_of(*actions, overlays, {}, &Action::kind) != actions->end();
}

const GuideTap *FindGuideTap(int guide, int step, int element)
{
	const auto *found = std::ranges::find_if(taps, [=](const GuideTap &tap) {
		return tap.guide == guide && tap.step == step && (tap.element == 0 || tap.element == element);
	});
	return found == std::end(taps) ? nullptr : found;
}

int CombineStepOf(int guide)
{
	return StepIn(combineSteps, guide);
}

int StepWithoutSticks(int guide)
{
	return StepIn(stickSteps, guide);
}
