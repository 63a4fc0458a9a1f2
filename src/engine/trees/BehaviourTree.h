#pragma once

#include "engine/Value.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

class Description;
struct Operation;

// What an operation returns that may take several frames. A bool counts as success or failure, all else as success.
enum class BehaviourStatus { Success = 1, Failure = 2, Running = 3 };

// What a creature does by itself, as a file `content/trees/BubbleAI.tree` says. Its lines are operations of the
// creature, with a text if wanted, carried out one after another until one fails:
//
//     creature Tuvo              whose operations they are; a wrong one then stops the build of the data
//     either                     the first branch that does not fail
//         IsOnDrag
//         SyncDragPosition
//     else
//         try                    goes on whatever happens below it
//             FindTarget
//         SetAnimation eat
//         wait 10                seconds; without a number until the tree is reset
//     else
//         once                   while this takes its time, the tree begins anew in each frame
//             MoveToTarget
//
// An operation that takes its time is called again in the next frame, and the tree goes on there. When the tree has
// ended it begins anew in the next frame.
class BehaviourTree {
public:
	// A step is an operation or a wait, and leads to other steps, or to the end of the tree.
	static constexpr int End = -1;
	struct Step {
		const Operation *operation = nullptr; // none: a wait
		Value argument;
		float seconds = 0; // of the wait; below 0 until the tree is reset
		int onSuccess = End;
		int onFailure = End;
		bool isOnce = false;
	};

	// Reads a tree. Throws a FormatError that names the line. Without a kind of creature, and where the text names
	// none, only the form is checked.
	static std::shared_ptr<const BehaviourTree> FromText(
		const std::string &fileName, std::string_view text, const Description *agent);

	int First() const { return mFirst; }
	const Step &At(int step) const { return mSteps[step]; }

	// The function that returns the text of a tree by its name. It is set once at the start.
	using Source = std::function<std::optional<std::string>(std::string_view name)>;
	static void SetSource(Source source);
	// Returns a tree, which is read once a run for each kind of creature. Returns null when there is no such tree, or
	// it is wrong; the log says why.
	static std::shared_ptr<const BehaviourTree> Find(std::string_view name, const Description &agent);

private:
	friend class TreeCompiler;

	std::vector<Step> mSteps; // a step leads only to earlier ones
	int mFirst = End;
};
