#pragma once

#include <string>
#include <string_view>
#include <vector>

// A way in steps, as the tables write it: "100#1#1#50|300#2#1051#1" has two, at 100 points and at 300, each with the
// list of what it gives (see AwardList). Activities, landscapes and habitats have such ways.
struct Step {
	int end = 0;
	std::string awards;
};
// The list ends before the first step without a number, and the log says so.
std::vector<Step> ReadStepList(std::string_view text);

// How far a number of points leads on such a way.
struct StepProgress {
	int completed = 0;
	int value = 0; // points within the current step: the next one, or the last when all are completed
	int max = 0;   // points that the current step takes
};
StepProgress ProgressOf(const std::vector<Step> &steps, int points);
