#include "windows/UIWindowSgl.h"

#include "config/QVAudioSgl.h"
#include "core/AssetBundleMgr.h"
#include "core/Resources.h"
#include "engine/Log.h"
#include "engine/World.h"
#include "windows/WindowLook.h"

DESCRIBE(WindowOpener)

Ref<Object> WindowOpener::GetWindow(const Ref<Object> &parent)
{
	if (mWindow && !mWindow->IsMarked())
		return mWindow;
	const WindowRow *row = FindWindow(GetDescription().Name());
	Ref<Object> root = FindObject("UIRootCache");
	if (!row || !root) {
		LogError(root ? "no window is known for " + std::string(GetDescription().Name()) : "rootObj is null!!!");
		return nullptr;
	}
	// Windows that are needed before the bundles are open lie among the built-in resources.
	Ref<Object> source = Resources::Load(row->templateName).Template();
	if (!source)
		source = AssetBundleMgr::GetAssetObject(BundleKind::Ui, row->templateName).Template();
	mWindow = AddChild(parent ? *parent : *root, source);
	if (mWindow && row->id != WindowRow::OffTheStack) {
		QVAudioSgl::GetInstance().PlayUISoundEffect(enSound::KEY_OPEN_WINDOW);
		UIRootCacheManager::DoPush({row->id, GetObject()}, row->hidesBelow);
	}
	return mWindow;
}

void WindowOpener::OnEnabled()
{
	if (mWindow)
		mWindow->SetActive(true);
}

// Hides the window together with its opener. But when the opener is destroyed, the window stays: OnDestroyed lets it
// fade away.
void WindowOpener::OnDisabled()
{
	if (mWindow)
		mWindow->SetActive(GetObject().IsActive());
}

void WindowOpener::OnDestroyed()
{
	windowLook::FadeAway(mWindow);
}

void WindowOpener::Pop(std::string_view className, void (*hide)())
{
	const WindowRow *row = FindWindow(className);
	if (!row || row->id == WindowRow::OffTheStack || UIRootCacheManager::DoPop(row->id))
		hide();
}
