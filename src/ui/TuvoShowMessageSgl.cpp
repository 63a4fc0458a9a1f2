#include "ui/TuvoShowMessageSgl.h"

#include "config/QVAudioSgl.h"
#include "engine/Object.h"
#include "engine/ui/Label.h"
#include "ui/UITextureInfo.h"

DESCRIBE(TuvoShowMessageScript, mLabelTitle, mContext, mTuvoRoot, OnLeftClick, OnRightClick, OnCloseClick)
DESCRIBE(TuvoShowMessageSgl)

void TuvoShowMessageSgl::Open(const TuvoShowMessageData &data, OnEventCallBack callback)
{
	QVAudioSgl::GetInstance().PlayUISoundEffect(enSound::KEY_OPEN_WINDOW);
	if (Ref<TuvoShowMessageScript> box = UIWindowSgl::Open())
		box->Open(data, std::move(callback));
}

void TuvoShowMessageScript::Open(const TuvoShowMessageData &data, OnEventCallBack callback)
{
	mCallBack = std::move(callback);
	mLabelTitle->SetText(data.mStrTitle);
	mContext->SetText(data.mStrContext);
	mTuvoRoot->GetObject().SetActive(data.iBlockID > 0);
	if (data.iBlockID > 0)
		mTuvoRoot->SetDisplay(data.iBlockID);
}

void TuvoShowMessageScript::OnCloseClick()
{
	TuvoShowMessageSgl::Hidden();
}
