#pragma once

namespace GSProto {
struct AwardUnit;
}

// Says that there are too few conches, clovers or flowers, and where they come from.
class FenroNoSpecialGoldTipScript {
public:
	static void Open(const GSProto::AwardUnit &award);
};
