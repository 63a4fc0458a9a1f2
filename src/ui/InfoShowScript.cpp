#include "ui/InfoShowScript.h"

#include "engine/Object.h"
#include "engine/ui/Label.h"
#include "engine/ui/UIRoot.h"
#include "ui/InfoShowSgl.h"

DESCRIBE(InfoShowScript, mLabelContext, mBg, mRootObj, mCloseObj, OnCloseClick)

void InfoShowScript::Open(const std::string &strContext, Vec3 vPos, float fTime)
{
	mLabelContext->SetText(strContext);
	MoveBeside(vPos);
	CancelCalls<&InfoShowScript::OnCloseClick>();
	mCloseObj->SetActive(fTime <= 0);
	if (fTime > 0)
		CallLater<&InfoShowScript::OnCloseClick>(fTime);
}

// Below the place, and never beyond the edges of the screen.
void InfoShowScript::MoveBeside(Vec3 place)
{
	const Ref<UIRoot> root = GetObject().GetAbove<UIRoot>();
	if (!root)
		return;
	const Rect screen = root->ScreenArea();
	Vec3 at = root->GetObject().ToLocal(place);
	at.x = glm::clamp(at.x, screen.left + mBg->Width() / 2, screen.right - mBg->Width() / 2);
	at.y = glm::clamp(at.y, screen.bottom + mBg->Height(), screen.top);
	mRootObj->SetPosition(root->GetObject().ToWorld(at));
}

void InfoShowScript::OnCloseClick()
{
	InfoShowSgl::Hidden();
}
