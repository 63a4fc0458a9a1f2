#pragma once

#include "ui/MessageBoxData.h"

#include <vector>

namespace GSProto {
struct AwardUnit;
}

// Shows the materials that are missing and offers them for diamonds.
class FenroMaterialMessageBoxScript {
public:
	// Yes when the player takes the offer and has the diamonds.
	static void Open(const std::vector<GSProto::AwardUnit> &materialList, const OnEventCallBack &callback);
};
