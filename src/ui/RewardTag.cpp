#include "ui/RewardTag.h"

#include "config/QVAudioSgl.h"
#include "config/ShopItemInfo.h"
#include "engine/World.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Grid.h"
#include "ui/VornBagItemScript.h"

DESCRIBE(RewardTag, mGrid, mCell, OnRead)
DESCRIBE(RewardTagSgl)

void RewardTag::Show(const std::vector<ShopItemInfo> &rewards)
{
	for (const Ref<Object> &old : mGrid->GetObject().Children())
		DestroyNow(old);
	for (const ShopItemInfo &reward : rewards)
		AddChild(mGrid->GetObject(), mCell)->Get<VornBagItemScript>()->SetDisPlay(reward);
	mGrid->LayOut();
	GetObject().Get<Animator>()->Play("RewardTag");
	QVAudioSgl::GetInstance().PlayUISoundEffect(enSound::KEY_GETTING);
}

void RewardTag::OnRead()
{
	RewardTagSgl::Hidden();
}
