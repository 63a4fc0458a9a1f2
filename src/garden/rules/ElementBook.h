#pragma once

// What the rules of the board need to know of one kind of element.
struct ElementRule {
	int width = 1;
	int height = 1;
	bool isMovable = true;
	bool canCombine = false;
	int isotope = 0;              // elements of one isotope above 0 combine like equal ones
	int next = -1;                // the next level; below 1 there is none
	bool isBuilding = false;      // a building that takes orders, in any of its states: it is built only once
	bool isGivenByServer = false; // the results of combining it come from the server
	int remainder = 0;            // what is left over when it becomes a building; 0: the element itself
};

// Answers for every kind of element. The game fills it from its tables and block templates, a test by hand.
class ElementBook {
public:
	virtual ~ElementBook() = default;
	// What it takes to heal this kind of ground; 0 for what is not sick, -1 for what cannot be healed.
	virtual int RequiredHealth(int ground) const
	{
		(void)ground;
		return 0;
	}
	// Null for a kind that the game does not know (any more).
	virtual const ElementRule *Find(int kind) const = 0;
	// Whether the player has room for what comes of combining these: some of it never lies on the board.
	virtual bool HasRoomFor(int combined) const
	{
		(void)combined;
		return true;
	}
};
