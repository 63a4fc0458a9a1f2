#include "board/WorkSteps.h"

#include "core/NumberLists.h"
#include "engine/World.h"
#include "engine/WorldSprite.h"

#include <algorithm>
#include <vector>

namespace {
constexpr float StepsWidth = 0.79f;
}

WorkSteps WorkSteps::Read(const std::string &param)
{
	const std::vector<int> steps = Global::SplitToIntArray(param, '#');
	return steps.size() > 1 ? WorkSteps{steps[0], steps[1]} : WorkSteps();
}

void WorkSteps::ShowOn(Object &bar) const
{
	const int count = std::max(all, 1), step = std::max(current, 1);
	const auto setWidth = [&](std::string_view part, float share) {
		// The width never becomes 0, as the sprite would then be as wide as its picture.
		bar.Find(part)->Get<WorldSprite>()->size.x = StepsWidth * std::clamp(share, 0.001f, 1.0f);
	};
	setWidth("slider", float(step - 1) / count);
	setWidth("slider2", float(step) / count);
	if (isRuin && current == 1)
		bar.Find("slider2")->Get<WorldSprite>()->SetSprite("bar_red");
	const Ref<Object> lines = bar.Find("LineRoot");
	for (const Ref<Object> &line : lines->Children())
		DestroyNow(line);
	for (int i = 1; i < step; i++) {
		const Ref<Object> line = AddChild(*lines, bar.Find("line"));
		line->SetLocalPosition({StepsWidth * i / count, 0, 0});
		line->SetActive(true);
	}
}
