#pragma once

#include <memory>

class Object;

// Commands for an object of the scene, separate from the keys that give them. Neither command does anything yet, and no
// key gives one.
struct ICommand {
	virtual ~ICommand() = default;
	virtual void execute(Object &receiver) = 0;
};
struct FireCommand : ICommand {
	void execute(Object &) override {}
};
struct MoveCommand : ICommand {
	void execute(Object &) override {}
};

class InputHandler {
public:
	// The command that the player gives now; null for none.
	ICommand *HandleInput() { return nullptr; }

	std::unique_ptr<ICommand> mMoveCommand, mFireCommand;
};
