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

// The rules of all kinds of elements. The game fills the book from its tables and block templates, a test by hand.
class ElementBook {
public:
	virtual ~ElementBook() = default;
	// The healing points that this kind of ground needs; 0 if it is not sick, -1 if it cannot be healed.
	virtual int RequiredHealth(int ground) const
	{
		(void)ground;
		return 0;
	}
	// Returns the rule of a kind of element, or null if the game does not know it (any more).
	virtual const ElementRule *Find(int kind) const = 0;
	// Whether the player has room for the result of combining this element: some results never lie on the board.
	virtual bool HasRoomFor(int combined) const
	{
		(void)combined;
		return true;
	}
};
