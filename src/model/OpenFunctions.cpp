#include "model/OpenFunctions.h"

#include "model/DailyTaskState.h"
#include "model/Ledger.h"
#include "model/OwnPlayer.h"
#include "net/Request.h"
#include "records/gs_progress.h"

bool OpenFunctions::isFunctionOpen(int id)
{
	const RecordRef<PlayInfoData> profile = OwnProfile();
	return profile && profile->mGuideStep >> id & 1;
}

bool OpenFunctions::IsNeedGuide(int id)
{
	return OwnProfile() && !isFunctionOpen(id);
}

void OpenFunctions::FinishFunctionOpen(GuideFunctionOpen id)
{
	const RecordRef<PlayInfoData> profile = OwnProfile();
	if (!profile)
		return;
	profile->mGuideStep |= 1 << id;
	SendUpdateGuide(profile->mGuideStep);
}

void OpenFunctions::SendUpdateGuide(int iGuideStep)
{
	SendRequest(GSProto::CMD_UPDATE_GUIDESTEP, &GSProto::CSMessage::csUpdateGuideStep, {.iGuideStep = iGuideStep});
}

void OpenFunctions::TakePresent(int iGuideStep, Deal present)
{
	const RecordRef<PlayInfoData> profile = OwnProfile();
	if (!profile)
		return;
	profile->mGuideStep = iGuideStep;
	present.request = {.iCmd = GSProto::CMD_UPDATE_GUIDESTEP,
		.csUpdateGuideStep = GSProto::CMD_UPDATE_GUIDESTEP_CS{.iGuideStep = iGuideStep}};
	present.insists = true;
	Ledger::Begin(present);
}

int OpenFunctions::TakeBits(int known, int fromServer)
{
	const int all = DailyTaskState::Join(fromServer, known);
	if (all != fromServer)
		SendUpdateGuide(all);
	return all;
}
