#include "samples/StepView.h"

#include "config/TextOf.h"
#include "engine/Log.h"
#include "engine/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"

DESCRIBE(StepView, nameInputField, nameMessageText, jobInputField, jobMessageText, atkInputField, atkMessageText,
	successRateSlider, successRateMessageText, joinToggle, joinInButton, waitButton, joinedText, iptName_ValueChanged,
	iptJob_ValueChanged, iptATK_ValueChanged, sliderSuccessRate_ValueChanged, toggle_ValueChanged, JoinInBattleTeam,
	JoinInClan, UpdateControls)
DESCRIBE(main, stepView)

namespace {
constexpr int JoinedTeam = 61461, JoinedClan = 61462;
}

void StepViewModel::Join(std::string_view where) const
{
	// The Chinese words mean "strength" and "chance of success".
	LogInfo(mName.Value() + std::string(where) + mJob.Value() + ",攻击力：" + mATK.ToString() + "成功率：" +
			mSuccessRate.ToString());
}

void main::OnStart()
{
	stepView->SetBindingContext(std::make_shared<StepViewModel>());
}

void StepView::OnBindingContextChanged(const AnyViewModel &old, const AnyViewModel &now)
{
	OrvaneView::OnBindingContextChanged(old, now);
	if (auto *model = dynamic_cast<StepViewModel *>(old.get())) {
		model->mName.OnValueChanged.Remove(Bind<&StepView::NameValueChanged>(this));
		model->mJob.OnValueChanged.Remove(Bind<&StepView::JobValueChanged>(this));
		model->mATK.OnValueChanged.Remove(Bind<&StepView::ATKValueChanged>(this));
		model->mState.OnValueChanged.Remove(Bind<&StepView::StateValueChanged>(this));
		model->mSuccessRate.OnValueChanged.Remove(Bind<&StepView::SuccessRateValueChanged>(this));
	}
	if (auto *model = dynamic_cast<StepViewModel *>(now.get())) {
		model->mName.OnValueChanged.Add(Bind<&StepView::NameValueChanged>(this));
		model->mJob.OnValueChanged.Add(Bind<&StepView::JobValueChanged>(this));
		model->mATK.OnValueChanged.Add(Bind<&StepView::ATKValueChanged>(this));
		model->mState.OnValueChanged.Add(Bind<&StepView::StateValueChanged>(this));
		model->mSuccessRate.OnValueChanged.Add(Bind<&StepView::SuccessRateValueChanged>(this));
	}
}

void StepView::iptName_ValueChanged()
{
	ViewModel()->mName.SetValue(nameInputField->Text());
}

void StepView::iptJob_ValueChanged()
{
	ViewModel()->mJob.SetValue(jobInputField->Text());
}

void StepView::iptATK_ValueChanged()
{
	if (const std::optional<int> attack = TryReadInt(atkInputField->Text()))
		ViewModel()->mATK.SetValue(*attack);
}

void StepView::sliderSuccessRate_ValueChanged()
{
	ViewModel()->mSuccessRate.SetValue(successRateSlider->Value());
}

void StepView::toggle_ValueChanged()
{
	ViewModel()->mState.SetValue(joinToggle->IsOn() ? State::JoinIn : State::Wait);
}

void StepView::UpdateControls()
{
	joinToggle->SetOn(false);
}

void StepView::JoinInBattleTeam()
{
	ViewModel()->JoininCurrentTeam();
	ShowJoined(JoinedTeam);
}

void StepView::JoinInClan()
{
	ViewModel()->JoininClan();
	ShowJoined(JoinedClan);
}

void StepView::ShowJoined(int text)
{
	const StepViewModel &model = *ViewModel();
	joinedText->SetText(
		Format(TextOf(text), model.mName.Value(), model.mJob.Value(), model.mATK.Value(), model.mSuccessRate.Value()));
}

void StepView::NameValueChanged(const std::string &, const std::string &now)
{
	nameMessageText->SetText(now);
}

void StepView::JobValueChanged(const std::string &, const std::string &now)
{
	jobMessageText->SetText(now);
}

void StepView::ATKValueChanged(const int &, const int &now)
{
	atkMessageText->SetText(ToText(now));
}

void StepView::SuccessRateValueChanged(const float &, const float &now)
{
	successRateMessageText->SetText(ToText(now));
}

void StepView::StateValueChanged(const State &, const State &now)
{
	joinInButton->SetEnabled(now == State::JoinIn);
	waitButton->SetEnabled(now == State::Wait);
}
