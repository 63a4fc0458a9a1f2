#pragma once

#include "core/QVMonoSignleton.h"

#include <string_view>

// Videos that players may watch for a reward.
class AdManager : public QVMonoSignleton<AdManager> {
public:
	// So far there are none to show.
	void EnableAd(bool yesno);
	// Whether one for energy could be shown now.
	bool IsEnergyAdReady(bool) const { return false; }
	// The same for shortening a countdown, and the wait before the next one of a kind may be offered.
	bool IsSpeedAdReady(bool) const { return false; }
	void ShowSpeedAd(bool isMain);
	void ResetAdCD(std::string_view name);
	// Asks the player what the makers of the ads may know, where the law wants that. So far nobody has to be asked.
	void ShowConsentDialog() {}
	// What the player lets the makers of the ads know.
	void SetPersonalInformation(bool isAllowed);

	DESCRIBED(AdManager, Component)
};
