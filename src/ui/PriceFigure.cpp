#include "ui/PriceFigure.h"

#include "engine/Object.h"
#include "engine/Text.h"
#include "engine/ui/Label.h"
#include "garden/BoardCounters.h"
#include "model/Payment.h"

#include <algorithm>

DESCRIBE(PriceFigure)

namespace {
constexpr Color Usual{1, 1, 1, 1}, TooDear{1, 0.55f, 0.55f, 1};

bool CanPay(const GSProto::AwardUnit &line)
{
	const ePropId counter = Payment::CurrencyOf(line.iType, line.iId);
	return counter == eP_None || BoardCounters::GetInstance().Get(counter) >= line.iVal;
}
}

PriceFigure &PriceFigure::Of(const Component &label)
{
	return label.GetObject().GetOrAdd<PriceFigure>();
}

void PriceFigure::Show(std::vector<GSProto::AwardUnit> price)
{
	mPrice = std::move(price);
	GetObject().Get<Label>()->SetText(ToText(mPrice.empty() ? 0 : mPrice[0].iVal));
	OnFrame();
}

void PriceFigure::OnFrame()
{
	GetObject().Get<Label>()->SetColor(std::ranges::all_of(mPrice, CanPay) ? Usual : TooDear);
}
