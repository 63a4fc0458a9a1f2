#pragma once

#include "samples/StepViewModel.h"

class Button;
class InputField;
class Label;
class Slider;
class Toggle;

// The form of the scene Form. What the player types goes to the model, and the labels beside the fields show what the
// model then says.
class StepView : public OrvaneView {
public:
	std::shared_ptr<StepViewModel> ViewModel() const
	{
		return std::dynamic_pointer_cast<StepViewModel>(BindingContext());
	}

	// Called by the fields and buttons of the scene.
	void iptName_ValueChanged();
	void iptJob_ValueChanged();
	void iptATK_ValueChanged();
	void sliderSuccessRate_ValueChanged();
	void toggle_ValueChanged();
	void JoinInBattleTeam();
	void JoinInClan();
	void UpdateControls();

protected:
	void OnBindingContextChanged(const AnyViewModel &old, const AnyViewModel &now) override;

private:
	void ShowJoined(int text);
	void NameValueChanged(const std::string &old, const std::string &now);
	void JobValueChanged(const std::string &old, const std::string &now);
	void ATKValueChanged(const int &old, const int &now);
	void StateValueChanged(const State &old, const State &now);
	void SuccessRateValueChanged(const float &old, const float &now);

	Ref<InputField> nameInputField, jobInputField, atkInputField;
	Ref<Label> nameMessageText, jobMessageText, atkMessageText, successRateMessageText;
	Ref<Slider> successRateSlider;
	Ref<Toggle> joinToggle;
	Ref<Button> joinInButton, waitButton;
	Ref<Label> joinedText; // says what the player has joined

	DESCRIBED(StepView, OrvaneView)
};

// Gives the form its model when the scene starts.
class main : public Component {
protected:
	void OnStart() override;

private:
	Ref<StepView> stepView;

	DESCRIBED(main, Component)
};
