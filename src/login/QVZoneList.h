#pragma once

#include "engine/Component.h"

#include <vector>

class Label;
class Object;
class QVZoneItem;
struct NetZone;

// The sign-in form: the chosen zone, a list of all zones with their response times that opens below it, and the ways to
// sign in.
class QVZoneList : public Component {
public:
	void Open();
	const NetZone &GetSelectedZone() const;

	void OnCloseDropListClick();

protected:
	void OnStart() override;
	void OnFrame() override;

private:
	void SelectZone(int id);
	void SetDisplay();
	void OnZoneClicked(const NetZone &zone);
	void OnZoneChanged(const NetZone &zone);

	// Filled in by the template.
	Ref<Object> mDropList;
	Ref<QVZoneItem> mCurZone;
	std::vector<Ref<QVZoneItem>> mZones;
	Ref<Label> mLabelGuest;
	Ref<Label> mLabelSocialSSO;
	Ref<Label> mLabelAccount;
	std::vector<Ref<Object>> mLoginBtns; // guest, games service, social network

	int mCurFrame = 0; // frames since the rows were last updated

	DESCRIBED(QVZoneList, Component)
};
