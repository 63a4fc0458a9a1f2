#pragma once

#include <string>
#include <string_view>
#include <vector>

// One step of a track with rewards. The tables write a track as "100#1#1#50|300#2#1051#1": two steps, at 100 points and
// at 300, each with its list of awards (see AwardList). Activities, landscapes and habitats have such tracks.
struct Step {
	int end = 0;
	std::string awards;
};
// Reads the steps of a track. Stops before the first step without a number, and logs an error.
std::vector<Step> ReadStepList(std::string_view text);

// How far a number of points leads on a track.
struct StepProgress {
	int completed = 0;
	int value = 0; // points within the current step, which is the next one, or the last when all are completed
	int max = 0;   // the points that the current step needs
};
StepProgress ProgressOf(const std::vector<Step> &steps, int points);
