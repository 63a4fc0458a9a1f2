#include "config/StepList.h"

#include "engine/Log.h"
#include "engine/Text.h"

#include <algorithm>

std::vector<Step> ReadStepList(std::string_view text)
{
	std::vector<Step> steps;
	if (text.empty())
		return steps;
	for (const std::string &part : Split(text, '|')) {
		const std::size_t middle = part.find('#');
		const std::optional<int> end = TryReadInt(part.substr(0, middle));
		if (!end) {
			LogError("a step without its number: " + part);
			break;
		}
		steps.push_back({*end, middle == std::string::npos ? "" : part.substr(middle + 1)});
	}
	return steps;
}

StepProgress ProgressOf(const std::vector<Step> &steps, int points)
{
	StepProgress progress;
	int begin = 0;
	for (const Step &step : steps) {
		progress.max = step.end - begin;
		progress.value = std::min(points, step.end) - begin;
		if (points < step.end)
			break;
		progress.completed++;
		begin = step.end;
	}
	return progress;
}
