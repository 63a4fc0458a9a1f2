#include "ui/UIMessageBoxSgl.h"

DESCRIBE(UIMessageBoxSgl)

void UIMessageBoxSgl::Open(const MessageBoxData &messageBoxData, OnEventCallBack callback)
{
	if (Ref<UIMessageBoxSgl> self = GetInstanceWithoutCreate())
		self->CancelCalls<&UIMessageBoxSgl::DoHidden>();
	if (Ref<UIMessageBoxScript> box = UIWindowSgl::Open())
		box->Open(messageBoxData, std::move(callback));
}

void UIMessageBoxSgl::Hidden()
{
	Ref<UIMessageBoxSgl> self = GetInstanceWithoutCreate();
	if (self && !self->IsCallPending<&UIMessageBoxSgl::DoHidden>())
		self->CallLater<&UIMessageBoxSgl::DoHidden>(0.1f);
}
