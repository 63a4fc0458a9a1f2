#pragma once

#include "config/ShopItemInfo.h"
#include "ui/InfoShowScript.h"
#include "windows/UIWindowSgl.h"

#include <map>

// Explains something on the screen, at its place in the world:
//
//     InfoShowSgl::Open(description, cell.GetObject().Position());
class InfoShowSgl : public UIWindowSgl<InfoShowSgl, InfoShowScript> {
public:
	// Without a time the note stays until the player touches the screen.
	static void Open(
		const std::string &strContext, Vec3 vPos, float fTime = 0, const std::vector<ShopItemInfo> &rewards = {});
	// Shows the properties of a hero, or how they have changed (TankItemInfo::Properties).
	static void Open(const std::map<int, int> &propertyDic, Vec3 vPos, float fTime = 0);
	// Shows a line in the middle of the screen, without a frame.
	static void Open2(const std::string &strContext, float fTime = 0);

	DESCRIBED(InfoShowSgl, WindowOpener)
};
