#pragma once

#include "ui/InfoShowScript.h"
#include "ui/UIWindowSgl.h"

// Explains something on the screen, at its place in the world:
//
//     InfoShowSgl::Open(description, cell.GetObject().Position());
class InfoShowSgl : public UIWindowSgl<InfoShowSgl, InfoShowScript> {
public:
	// Without a time it stays until the player touches the screen.
	static void Open(const std::string &strContext, Vec3 vPos, float fTime = 0);

	DESCRIBED(InfoShowSgl, WindowOpener)
};
