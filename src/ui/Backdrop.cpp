#include "ui/Backdrop.h"

#include "engine/Description.h"
#include "engine/Object.h"
#include "engine/Time.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "windows/HeldTasks.h"

DESCRIBE(Backdrop)

namespace {
constexpr double MeantForTheBoard = 0.8; // seconds after the window has opened; an earlier tap was not meant for it
}

void Backdrop::OnEnabled()
{
	mShownAt = Time::Real();
}

void Backdrop::TouchClicked()
{
	const Ref<Object> window = GetObject().Parent(), cross = window->Find("Root/Frame/Close");
	if (!cross || !cross->IsActive() || Time::Real() - mShownAt < MeantForTheBoard ||
		HeldTasks::Any(HeldTasks::Offers) || window->GetBelow<InputField>())
		return;
	if (const Ref<Button> button = cross->Get<Button>(); button && button->IsEnabled())
		button->TouchClicked();
}
