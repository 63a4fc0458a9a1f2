#pragma once

#include "engine/Component.h"
#include "samples/BindableProperty.h"

#include <memory>

// The data that a view shows. Other objects may hold it, too.
struct ViewModel {
	virtual ~ViewModel() = default;
};
using AnyViewModel = std::shared_ptr<ViewModel>;

struct IView {
	virtual ~IView() = default;
	virtual const AnyViewModel &BindingContext() const = 0;
	virtual void SetBindingContext(AnyViewModel model) = 0;
};

// A view that shows one model, and can be given another. Derived views begin to listen to the model in
// OnBindingContextChanged, where the old and the new model may each be null.
class OrvaneView : public Component, public IView {
public:
	const AnyViewModel &BindingContext() const override { return mViewModelProperty.Value(); }
	void SetBindingContext(AnyViewModel model) override { mViewModelProperty.SetValue(std::move(model)); }

protected:
	void OnCreated() override;
	void OnDestroyed() override;
	virtual void OnBindingContextChanged(const AnyViewModel &old, const AnyViewModel &now);

private:
	void Changed(const AnyViewModel &old, const AnyViewModel &now) { OnBindingContextChanged(old, now); }

	BindableProperty<AnyViewModel> mViewModelProperty;

	DESCRIBED(OrvaneView, Component)
};
