#pragma once

#include "records/gs_progress.h"
#include "ui/QVBaseCellScript.h"

#include <vector>

class Label;
class QVGridScript;
class VornBagItemScript;
struct ShopItemInfo;

// A day of the sign-in calendar and what it brings.
class SignInItemScript : public QVBaseCellScript {
public:
	enum class State { Normal, CanGet, HaveGet };

	// `award` has the form of a list of awards in the tables.
	void SetDisplay(int day, const std::string &award, State state);
	State GetState() const { return mState; }
	void TouchPressed(bool isPressed) override;

private:
	// Filled in by the template.
	Ref<VornBagItemScript> mGameItemScript;
	Ref<Label> mDay;
	Ref<Object> mHighLight;
	Ref<Object> mHaveGet;

	State mState = State::Normal;

	DESCRIBED(SignInItemScript, QVBaseCellScript)
};

// The month's calendar: each day on which the player signs in brings the next award.
class SignInScript : public Component {
public:
	void RefreshUI(const GSProto::CMD_QUERY_SIGNIN_SC &data);
	// Shows the award of the day, which has just been given. Then the window with the award and the calendar close by
	// themselves.
	void TakeDay(const std::vector<ShopItemInfo> &awards);

	void OnSignIn();
	void OnClose();

private:
	void SetCell(QVBaseCellScript &cell);
	void OnCellClick(QVBaseCellScript &cell);
	void Leave();

	// Filled in by the template.
	Ref<Label> mMonth;
	Ref<Label> mSignCount;
	Ref<QVGridScript> mGrid;
	Ref<Object> mBtn;

	GSProto::CMD_QUERY_SIGNIN_SC mData;

	DESCRIBED(SignInScript, Component)
};
