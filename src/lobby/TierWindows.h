#pragma once

#include "windows/UIWindowSgl.h"

class Label;

// Explains how the ranks of players rise. The text is the same for every player.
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
	// `bIsJueSha` changes only the title: "Last one standing" in place of "Ranks of players".
	static void Open(bool bIsJueSha);

	DESCRIBED(UISegmentSgl, WindowOpener)
};

// Explains how the ranks of teams rise. A button opens a guide that shows it (UITeamGuide.h).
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

// Shows a picture of the player's role in battles.
class UIShowRole : public Component {
private:
	void OnBackEvnet();

	DESCRIBED(UIShowRole, Component)
};

class UIShowRoleSgl : public UIWindowSgl<UIShowRoleSgl, UIShowRole> {
	DESCRIBED(UIShowRoleSgl, WindowOpener)
};
