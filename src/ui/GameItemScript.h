#pragma once

#include "ui/VornBagItemScript.h"

namespace GSProto {
struct AwardUnit;
}

// A cell for one award in the server's form, including skins and shells of heroes.
class GameItemScript : public VornBagItemScript {
public:
	void SetDisplay(const GSProto::AwardUnit &award);

	DESCRIBED(GameItemScript, VornBagItemScript)
};
