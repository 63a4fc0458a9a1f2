#include "elements/DevourMeal.h"

#include "core/NumberLists.h"
#include "engine/Text.h"
#include "garden/ElementFactory.h"
#include "garden/rules/ElementId.h"

#include <algorithm>

namespace {
constexpr int MostPoints = elementId::Step - 1; // all that a count can hold; the limit of landscapes

// What the eater turns into; some food has a result of its own. 0 when there is no such element.
int ResultOf(const QVGame::ElementItem &eater, int food)
{
	int result = eater.mNextId;
	for (const std::string &entry : Split(eater.mDevourList, '#'))
		if (const std::vector<int> pair = Global::SplitToIntArray(entry, '|'); pair.size() == 2 && pair[0] == food)
			result = pair[1];
	return ElementFactory::GetInstance().ElementItem(result) ? result : 0;
}
}

DevourMeal DevourMeal::Of(int eater, int food)
{
	const ElementFactory &elements = ElementFactory::GetInstance();
	const QVGame::ElementItem &row = elements.KindItem(eater), &meal = elements.KindItem(food);
	const int kind = elementId::KindOf(eater), before = elementId::CountOf(eater);
	const int result = ResultOf(row, elementId::KindOf(food));
	const auto become = [=](int points, int gained) {
		return DevourMeal{.element = result, .points = result > elementId::Step ? points : 0, .gained = gained};
	};
	if (eater <= elementId::Step || (meal.mAddTargetPoint == 0 && result))
		return become(before, meal.mAddTargetPoint);
	if (row.mMaxPoint == MostPoints) {
		const int points = std::min(before + meal.mAddTargetPoint, MostPoints);
		const bool isWanted = points > before || !meal.mAddPoint2Property.empty();
		return {isWanted ? kind : 0, points, points - before, points == MostPoints};
	}
	if (meal.mAddTargetPoint == 0)
		return {};
	const int points = std::min(before + meal.mAddTargetPoint, MostPoints);
	if (points < row.mMaxPoint)
		return {kind, points, points - before};
	if (result)
		return become(row.mMaxPoint > 0 ? points % row.mMaxPoint : points, points - before);
	return {before < row.mMaxPoint ? kind : 0, row.mMaxPoint, row.mMaxPoint - before};
}

bool DevourMeal::IsWanted(int eater, int food)
{
	const QVGame::ElementItem &meal = ElementFactory::GetInstance().KindItem(food);
	return std::ranges::count(Global::SplitToIntArray(meal.mTargetBlockIds, '#'), elementId::KindOf(eater)) > 0 &&
		   Of(eater, food).element;
}
