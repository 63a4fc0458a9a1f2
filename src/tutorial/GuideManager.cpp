#include "tutorial/GuideManager.h"

#include "model/Actor.h"
#include "net/Request.h"
#include "records/gs_progress.h"
#include "screens/home/UILogin.h"
#include "ui/UINetTipsSgl.h"

DESCRIBE(GuideManager)

void GuideManager::OnCreated()
{
	PBNetworkWrapper::mRecvEvent.Add(Bind<&GuideManager::OnRecvPackage>(this));
}

void GuideManager::OnDestroyed()
{
	PBNetworkWrapper::mRecvEvent.Remove(Bind<&GuideManager::OnRecvPackage>(this));
}

bool GuideManager::isFunctionOpen(int id)
{
	const RecordRef<PlayInfoData> profile = OwnProfile();
	return profile && profile->mGuideStep >> id & 1;
}

void GuideManager::FinishFunctionOpen(GuideFunctionOpen id)
{
	const RecordRef<PlayInfoData> profile = OwnProfile();
	if (!profile)
		return;
	profile->mGuideStep |= 1 << id;
	SendUpdateGuide(profile->mGuideStep);
}

void GuideManager::SendUpdateGuide(int iGuideStep)
{
	SendRequest(GSProto::CMD_UPDATE_GUIDESTEP, &GSProto::CSMessage::csUpdateGuideStep, {.iGuideStep = iGuideStep});
}

// The server may know of more than this device; nothing is ever closed again.
void GuideManager::OnRecvPackage(const GSProto::SCMessage &message)
{
	if (message.iCmd != GSProto::CMD_UPDATE_GUIDESTEP)
		return;
	UINetTipsSgl::Hidden();
	const RecordRef<PlayInfoData> profile = OwnProfile();
	if (!profile || !message.scUpdateGuideStep || message.scUpdateGuideStep->iResult != 0)
		return;
	profile->mGuideStep |= message.scUpdateGuideStep->iGuideStep;
	GameManager::GetInstance().mActor->SetPlayInfoData(profile);
	if (Ref<UILogin> home = UILogin::GetInstanceWithoutCreate())
		home->CheckUIState();
}
