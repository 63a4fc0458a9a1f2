#pragma once

#include "engine/FieldText.h"
#include "samples/OrvaneView.h"

// Whether a player joins at once or waits.
enum class State { JoinIn, Wait };
template <>
struct EnumNames<State> {
	static constexpr std::string_view names[] = {"JoinIn", "Wait"};
};

// A player who wants to join a team, as the form shows him. Joining only writes a line to the log.
struct StepViewModel : ViewModel {
	BindableProperty<std::string> mName, mJob;
	BindableProperty<int> mATK;
	BindableProperty<float> mSuccessRate;
	BindableProperty<State> mState;

	void JoininCurrentTeam() const { Join("加入当前Team，职业："); }
	void JoininClan() const { Join("加入当前Clan，职业："); }

private:
	void Join(std::string_view where) const;
};
