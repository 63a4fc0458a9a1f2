#include "ui/QVTabControlScript.h"

#include "config/GameTool.h"
#include "engine/Object.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

DESCRIBE(QVTabControlScript, mTabs, mTabLabels, mPages, mSelectedSpriteName, mUnselectedSpriteName)

void QVTabControlScript::OnStart()
{
	for (int i = 0; i < int(mTabs.size()); i++)
		if (Ref<Button> button = mTabs[i]->GetObject().Get<Button>())
			button->onClick.Add(Handler<>([self = Ref<QVTabControlScript>(this), i] {
				if (self)
					self->SelectPage(i);
			}));
}

void QVTabControlScript::SelectPage(int index)
{
	if (mPages.size() != mTabs.size())
		return;
	for (int i = 0; i < int(mTabs.size()); i++) {
		const bool isChosen = i == index;
		mTabs[i]->SetSprite(isChosen ? mSelectedSpriteName : mUnselectedSpriteName);
		mPages[i]->SetActive(isChosen);
		if (isChosen)
			GameTool::SetClickLabel(*mTabLabels.at(i));
		else
			GameTool::SetNormalLabel(*mTabLabels.at(i));
		mTabControlSelectEvent(i, *mTabLabels[i], isChosen);
	}
}
