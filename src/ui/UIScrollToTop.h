#pragma once

#include "engine/Component.h"

// On the content of a scroll view: moves the view so that the first item lies at the top of the region, and again when
// the size of the region changes.
class UIScrollToTop : public Component {
public:
	void ScrollToTop();

protected:
	void OnStart() override { ScrollToTop(); }
	void OnFrame() override;

	float ItemWidth = 0; // the size of one item, along the list; filled in by the template

private:
	virtual float RegionLength() const;
	virtual void Place(float distance);

	float mPanelHeight = 0; // the length of the region when the list was placed

	DESCRIBED(UIScrollToTop, Component)
};

// Like UIScrollToTop, for a horizontal list.
class UIScrollToLeft : public UIScrollToTop {
private:
	float RegionLength() const override;
	void Place(float distance) override;

	DESCRIBED(UIScrollToLeft, UIScrollToTop)
};
