#include "ui/UIMessageBoxSgl.h"

#include "config/QVAudioSgl.h"
#include "core/GlobalEventManager.h"
#include "engine/World.h"
#include "engine/motion/Animator.h"
#include "model/ShopSystem.h"
#include "records/gs_shared.h"

DESCRIBE(UIMessageBoxSgl)
DESCRIBE(UIAIMessageBoxSgl)

namespace {
// Switches the camera that some scenes have for the box alone.
void SwitchCamera(bool isOn)
{
	Ref<Object> root = FindObject("UIRootCache");
	if (Ref<Object> camera = root ? root->Find("Camera") : nullptr)
		camera->SetActive(isOn);
}
}

void UIMessageBoxSgl::OnCreated()
{
	GlobalEventManager::GetInstance().SubscribeEvent(
		EVENT_GLOBAL_CMD_BUY_SHOPITEM_FINISH, Bind<&UIMessageBoxSgl::HandleBought>(this));
}

// Closes a box about a chest when the chest has been bought, as its content is shown then.
void UIMessageBoxSgl::HandleBought(const EventArgs_Buy_ShopItem_Finish &bought)
{
	if (bought.shopType == GSProto::enShopItemType_Chest_BattleExt)
		PopHidden();
}

void UIMessageBoxSgl::Open(const MessageBoxData &messageBoxData, OnEventCallBack callback)
{
	if (Ref<UIMessageBoxScript> box = OpenBox())
		box->Open(messageBoxData, std::move(callback));
}

void UIMessageBoxSgl::Open(enMessageGetMoreType type, const std::string &btnstr)
{
	if (Ref<UIMessageBoxScript> box = OpenBox())
		box->OpenGetMore(type, btnstr);
}

// Opens the box, or keeps one that was about to close.
Ref<UIMessageBoxScript> UIMessageBoxSgl::OpenBox()
{
	if (Ref<UIMessageBoxSgl> self = GetInstanceWithoutCreate())
		self->CancelCalls<&UIMessageBoxSgl::DoHidden>();
	SwitchCamera(true);
	QVAudioSgl::GetInstance().PlayUISoundEffect(enSound::KEY_OPEN_WINDOW);
	const Ref<UIMessageBoxScript> box = UIWindowSgl::Open();
	if (box)
		UIRootCacheManager::LieOverAll(box->GetObject());
	return box;
}

void UIMessageBoxSgl::Hidden()
{
	Ref<UIMessageBoxSgl> self = GetInstanceWithoutCreate();
	if (!self || self->IsCallPending<&UIMessageBoxSgl::DoHidden>())
		return;
	if (const Ref<Animator> animator = self->mWindow ? self->mWindow->Get<Animator>() : nullptr)
		animator->Play("CloseWindow");
	self->CallLater<&UIMessageBoxSgl::DoHidden>(0.1f);
}

void UIMessageBoxSgl::DoHidden()
{
	SwitchCamera(false);
	DestroyInstance();
}

void UIAIMessageBoxSgl::Open(const MessageBoxData &messageBoxData, OnEventCallBack callback)
{
	if (Ref<UIMessageBoxScript> box = UIWindowSgl::Open())
		box->Open(messageBoxData, std::move(callback));
}
