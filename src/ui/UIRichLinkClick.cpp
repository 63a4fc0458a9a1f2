#include "ui/UIRichLinkClick.h"

#include "engine/Object.h"
#include "engine/ui/Label.h"
#include "ui/Links.h"

DESCRIBE(UIRichLinkClick)

void UIRichLinkClick::TouchClicked()
{
	Ref<Label> label = GetObject().Get<Label>();
	if (const std::string *link = label ? label->TouchedLink() : nullptr)
		FollowLink(std::string(*link)); // a copy, as the window that opens may destroy the label
}
