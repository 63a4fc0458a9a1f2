#pragma once

#include "windows/UIWindowSgl.h"

class Label;

// Explains how the ranks of players rise. It says the same to everybody.
class UISegmentAbout : public Component {
public:
	void SetDisplay(bool bIsJueSha);

private:
	void OnBackEvnet();

	Ref<Label> mTitle; // filled in by the template

	DESCRIBED(UISegmentAbout, Component)
};

class UISegmentSgl : public UIWindowSgl<UISegmentSgl, UISegmentAbout> {
public:
	// `bIsJueSha`: the ranks of fights to the end; otherwise those of all others.
	static void Open(bool bIsJueSha);

	DESCRIBED(UISegmentSgl, WindowOpener)
};

// The same for the ranks of teams. A guide shows it.
class UITeamSegmentAbout : public Component {
private:
	void OnBackEvnet();
	void OnTeamGuideClick();

	DESCRIBED(UITeamSegmentAbout, Component)
};

class UITeamSegmentSgl : public UIWindowSgl<UITeamSegmentSgl, UITeamSegmentAbout> {
public:
	static void Open();

	DESCRIBED(UITeamSegmentSgl, WindowOpener)
};

// The player's role in battles: a picture and a way back.
class UIShowRole : public Component {
private:
	void OnBackEvnet();

	DESCRIBED(UIShowRole, Component)
};

class UIShowRoleSgl : public UIWindowSgl<UIShowRoleSgl, UIShowRole> {
	DESCRIBED(UIShowRoleSgl, WindowOpener)
};
