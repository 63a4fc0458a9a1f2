#include "samples/OrvaneView.h"

DESCRIBE(OrvaneView)

void OrvaneView::OnCreated()
{
	mViewModelProperty.OnValueChanged.Add(Bind<&OrvaneView::Changed>(this));
}

void OrvaneView::OnDestroyed()
{
	mViewModelProperty.OnValueChanged.Remove(Bind<&OrvaneView::Changed>(this));
}

void OrvaneView::OnBindingContextChanged(const AnyViewModel &, const AnyViewModel &) {}
