#include "engine/trees/BehaviourTree.h"

#include "engine/Component.h"
#include "engine/FormatError.h"
#include "engine/Log.h"
#include "engine/PerRun.h"
#include "engine/TextLine.h"

#include <map>
#include <utility>

namespace {
BehaviourTree::Source treeSource;
PerRun<std::map<std::pair<std::string, const Description *>, std::shared_ptr<const BehaviourTree>>> known;
}

// Turns lines into steps, the last one first: where a step leads is known when its turn comes.
class TreeCompiler {
public:
	TreeCompiler(const std::string &fileName, std::string_view text, const Description *agent, BehaviourTree &tree)
		: mFileName(fileName), mAgent(agent), mTree(tree), mLines(SplitLines(text))
	{
		constexpr std::string_view head = "creature ";
		if (!mLines.empty() && mLines[0].text.starts_with(head)) {
			const Description *named = Description::Find(Trim(mLines[0].text.substr(head.size())));
			if (!named)
				Fail(mLines[0], "there is no such creature");
			mAgent = mAgent ? mAgent : named;
			mLines.erase(mLines.begin());
		}
		if (mLines.empty())
			throw FormatError(fileName + ": there is no step in it");
		mTree.mFirst = Compile(0, mLines.size(), {});
	}

private:
	// Where to go after a group of lines.
	struct Exits {
		int onSuccess = BehaviourTree::End;
		int onFailure = BehaviourTree::End;
		bool isOnce = false;
	};

	// Compiles the lines from `begin` up to `end` into steps that are carried out one after another. Returns the first
	// step.
	int Compile(int begin, int end, const Exits &exits)
	{
		int next = exits.onSuccess;
		int otherwise = exits.onFailure; // where to go when the current branch fails
		bool isAfterElse = false;
		while (end > begin) {
			const int head = HeadBefore(begin, end);
			const TextLine &line = mLines[head];
			if (line.text == "else") {
				otherwise = CompileBelow(head, end, {next, otherwise, exits.isOnce});
			} else if (line.text == "either") {
				if (!isAfterElse)
					Fail(line, "this needs an else");
				next = CompileBelow(head, end, {next, otherwise, exits.isOnce});
				otherwise = exits.onFailure;
			} else if (isAfterElse) {
				Fail(mLines[end], "this else has no either before it");
			} else if (line.text == "try") {
				next = CompileBelow(head, end, {next, next, exits.isOnce});
			} else if (line.text == "once") {
				next = CompileBelow(head, end, {next, exits.onFailure, true});
			} else {
				if (head + 1 != end)
					Fail(mLines[head + 1], "it stands too far in");
				next = Add(line, {next, exits.onFailure, exits.isOnce});
			}
			isAfterElse = line.text == "else";
			end = head;
		}
		if (isAfterElse)
			Fail(mLines[begin], "this else has no either before it");
		return next;
	}

	int CompileBelow(int head, int end, const Exits &exits)
	{
		if (head + 1 == end)
			Fail(mLines[head], "nothing stands below this");
		return Compile(head + 1, end, exits);
	}

	// Returns the last line that has as many tabs as the first one.
	int HeadBefore(int begin, int end) const
	{
		const int depth = begin == 0 ? 0 : mLines[begin - 1].depth + 1;
		if (mLines[begin].depth != depth)
			Fail(mLines[begin], "it stands too far in");
		int head = end - 1;
		while (mLines[head].depth > depth)
			head--;
		return head;
	}

	int Add(const TextLine &line, const Exits &exits)
	{
		BehaviourTree::Step step{.onSuccess = exits.onSuccess, .onFailure = exits.onFailure, .isOnce = exits.isOnce};
		const std::size_t blank = std::min(line.text.find(' '), line.text.size());
		const std::string_view name = line.text.substr(0, blank), argument = Trim(line.text.substr(blank));
		if (name == "wait")
			step.seconds = argument.empty() ? -1 : ReadSeconds(line, argument);
		else
			SetOperation(step, line, name, argument);
		mTree.mSteps.push_back(std::move(step));
		return mTree.mSteps.size() - 1;
	}

	float ReadSeconds(const TextLine &line, std::string_view text) const
	{
		try {
			return ReadNumber(text);
		} catch (const FieldError &error) {
			Fail(line, error.what());
		}
	}

	void SetOperation(
		BehaviourTree::Step &step, const TextLine &line, std::string_view name, std::string_view argument) const
	{
		if (!argument.empty())
			step.argument = Unquote(argument);
		if (!mAgent)
			return;
		step.operation = mAgent->FindOperation(name);
		if (!step.operation)
			Fail(line, std::string(mAgent->Name()) + " has no operation " + std::string(name));
		if (step.operation->argumentCount != int(!argument.empty()))
			Fail(line, std::string(name) + " takes " + std::to_string(step.operation->argumentCount) + " arguments");
	}

	[[noreturn]] void Fail(const TextLine &line, const std::string &what) const
	{
		throw FormatError(mFileName + ":" + std::to_string(line.number) + ": " + what);
	}

	const std::string &mFileName;
	const Description *mAgent;
	BehaviourTree &mTree;
	std::vector<TextLine> mLines;
};

std::shared_ptr<const BehaviourTree> BehaviourTree::FromText(
	const std::string &fileName, std::string_view text, const Description *agent)
{
	auto tree = std::make_shared<BehaviourTree>();
	TreeCompiler(fileName, text, agent, *tree);
	return tree;
}

void BehaviourTree::SetSource(Source newSource)
{
	treeSource = std::move(newSource);
}

std::shared_ptr<const BehaviourTree> BehaviourTree::Find(std::string_view name, const Description &agent)
{
	auto [entry, isNew] = known->try_emplace({std::string(name), &agent});
	if (!isNew)
		return entry->second;
	const std::optional<std::string> text = treeSource ? treeSource(name) : std::nullopt;
	if (!text) {
		LogError("there is no behaviour tree " + std::string(name));
		return nullptr;
	}
	try {
		entry->second = FromText("trees/" + std::string(name) + ".tree", *text, &agent);
	} catch (const FormatError &error) {
		LogError(error.what());
	}
	return entry->second;
}
