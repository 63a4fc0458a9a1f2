#include "windows/FenroUI.h"

#include "config/QVAudioSgl.h"
#include "engine/Object.h"
#include "engine/motion/Animator.h"

DESCRIBE(FenroUI, OnCloseClick, OnCloseAnimation)

void FenroUI::CloseUI()
{
	CloseWith("WindowClose");
}

void FenroUI::CloseWith(std::string_view state)
{
	Ref<Animator> animator = GetObject().Get<Animator>();
	if (!animator || !animator->HasState(state))
		return OnCloseAnimation();
	QVAudioSgl::GetInstance().PlayUISoundEffect(enSound::KEY_CLOSE_WINDOW);
	if (animator->State() != state)
		animator->Play(state);
	mIsClosing = true;
}

void FenroUI::OnCloseAnimation()
{
	mIsClosing = false;
	if (const WindowRow *row = FindWindow(GetDescription().Name()))
		UIRootCacheManager::DoPopDestroy(row->id, row->end != WindowEnd::Hidden, row->end == WindowEnd::Detached);
}
