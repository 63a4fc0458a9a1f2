#include "engine/ui/Toggle.h"
#include "samples/StepView.h"
#include "support/Toy.h"

namespace {

TEST(BindableProperty, TellsOfChangesOnly)
{
	BindableProperty<State> state;
	std::string heard;
	state.OnValueChanged.Add([&](State, State now) { heard += now == State::Wait ? "wait " : "join "; });
	state.SetValue(State::JoinIn);
	state.SetValue(State::Wait);
	state.SetValue(State::Wait);
	EXPECT_EQ(heard, "wait ");
	EXPECT_EQ(state.ToString(), "Wait");
	EXPECT_EQ(BindableProperty<AnyViewModel>().ToString(), "null");
}

class Form : public Toy {
protected:
	Form() : Toy("Form") {}

	void Fill(const std::string &field, const std::string &text)
	{
		player.Click("Frame/" + field + "/Input");
		player.Type(text);
	}

	StepView &view = *player.Find("Form/Window").Get<StepView>();
};

TEST_F(Form, ShowsWhatIsTypedAndJoins)
{
	player.Click("Frame/JoinTeam");
	EXPECT_EQ(player.Read("Frame/Joined"), "Joined the team. Name: , trade: , attack: 0, luck: 0");
	Fill("Name", "Ada");
	Fill("Trade", "gardener");
	Fill("Attack", " +12");
	EXPECT_EQ(player.Read("Frame/Name/Shown"), "Ada");
	EXPECT_EQ(player.Read("Frame/Attack/Shown"), "12");
	Fill("Attack", "x");
	EXPECT_EQ(view.ViewModel()->mATK.Value(), 12) << "no number";
	player.Click("Frame/Luck/Bar");
	EXPECT_NEAR(view.ViewModel()->mSuccessRate.Value(), 0.5f, 0.05f);
	player.Drag("Frame/Luck/Bar", {500, 0});
	EXPECT_EQ(player.Read("Frame/Luck/Shown"), "1");
	player.Click("Frame/JoinTeam");
	EXPECT_EQ(player.Read("Frame/Joined"), "Joined the team. Name: Ada, trade: gardener, attack: 12, luck: 1");
	Save("form");

	player.Click("Frame/Now/Toggle");
	player.Click("Frame/JoinTeam");
	player.Click("Frame/JoinClan");
	EXPECT_EQ(player.Read("Frame/Joined"), "Joined the clan. Name: Ada, trade: gardener, attack: 12, luck: 1");
}

TEST_F(Form, FollowsOneModelOnly)
{
	const std::shared_ptr<StepViewModel> first = view.ViewModel(), second = std::make_shared<StepViewModel>();
	first->mName.SetValue("Ada");
	view.SetBindingContext(second);
	first->mName.SetValue("Bea");
	EXPECT_EQ(player.Read("Frame/Name/Shown"), "Ada");
	second->mName.SetValue("Cem");
	EXPECT_EQ(player.Read("Frame/Name/Shown"), "Cem");
	view.SetBindingContext(nullptr);
	second->mName.SetValue("Dan");
	EXPECT_EQ(player.Read("Frame/Name/Shown"), "Cem");
}

}
