#pragma once

// The terms, the privacy policy and what may be done with the player's data; so far without its window.
struct FenroCommonPrivacyPolicyMessageBoxScript {
	static void Open();
};
