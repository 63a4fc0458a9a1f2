#include "ui/PriceFigure.h"

#include "core/GlobalEventManager.h"
#include "engine/Object.h"
#include "engine/Text.h"
#include "engine/ui/Label.h"
#include "garden/BoardCounters.h"
#include "model/Payment.h"

#include <algorithm>
#include <utility>

DESCRIBE(PriceFigure)

namespace {
constexpr Color White{1, 1, 1, 1}, Brown{0.42f, 0.2f, 0.06f, 1}, Red{0.76f, 0.07f, 0.2f, 1};

ePropId CounterOfLine(const GSProto::AwardUnit &line)
{
	return Payment::CurrencyOf(line.iType, line.iId);
}

bool CanPay(const GSProto::AwardUnit &line)
{
	const ePropId counter = CounterOfLine(line);
	return counter == eP_None || BoardCounters::GetInstance().Get(counter) >= line.iVal;
}
}

PriceFigure &PriceFigure::Of(const Component &label)
{
	return label.GetObject().GetOrAdd<PriceFigure>();
}

void PriceFigure::OnCreated()
{
	GlobalEventManager::GetInstance().SubscribeEvent(
		EVENT_UI_PROPERTY_REFRESH, Bind<&PriceFigure::HandleCounterEvent>(this));
	Draw();
}

void PriceFigure::Show(std::vector<GSProto::AwardUnit> price)
{
	mPrice = std::move(price);
	GetObject().Get<Label>()->SetText(ToText(mPrice.empty() ? 0 : mPrice[0].iVal));
	Draw();
}

void PriceFigure::HandleCounterEvent(const EventArgs_UIPropertyRefresh &change)
{
	if (std::ranges::count(mPrice, change.propkId, CounterOfLine) > 0)
		Draw();
}

void PriceFigure::Draw()
{
	Label &label = *GetObject().Get<Label>();
	const bool isTooDear = !std::ranges::all_of(mPrice, CanPay), isOnPaper = label.outline == Outline::None;
	label.SetColor(isTooDear ? Red : isOnPaper ? Brown : White);
	if (isTooDear != std::exchange(mIsTooDear, isTooDear))
		std::swap(label.outlineColor, mOtherEdge);
}
