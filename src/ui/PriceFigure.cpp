#include "ui/PriceFigure.h"

#include "core/GlobalEventManager.h"
#include "engine/Object.h"
#include "engine/Text.h"
#include "engine/ui/Label.h"
#include "garden/BoardCounters.h"
#include "model/Payment.h"

#include <algorithm>

DESCRIBE(PriceFigure)

namespace {
struct Ink {
	Color usual, tooDear;
};
constexpr Ink onButtons{{1, 1, 1, 1}, {1, 0.55f, 0.55f, 1}}; // where letters have an outline
constexpr Ink onPaper{{0.42f, 0.2f, 0.06f, 1}, {0.78f, 0.21f, 0.29f, 1}};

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
	const Ink &ink = label.outline == Outline::None ? onPaper : onButtons;
	label.SetColor(std::ranges::all_of(mPrice, CanPay) ? ink.usual : ink.tooDear);
}
