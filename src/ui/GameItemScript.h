#pragma once

#include "ui/VornBagItemScript.h"

namespace GSProto {
struct AwardUnit;
}

// A cell for one award as the server names it, also the skins and shells of heroes.
class GameItemScript : public VornBagItemScript {
public:
	void SetDisplay(const GSProto::AwardUnit &award);

	DESCRIBED(GameItemScript, VornBagItemScript)
};
