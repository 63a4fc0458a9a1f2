#include "screens/economy/OrderMark.h"

#include "elements/CustomerOrders.h"
#include "engine/motion/Tweens.h"
#include "engine/ui/Sprite.h"

void ShowOrderMark(Sprite &mark, CustomerOrders::FenroOrderState state)
{
	constexpr const char *marks[] = {"", "shalou", "tanhao", "gou"};
	mark.GetObject().SetActive(state != CustomerOrders::FenroOrderState_NoWork);
	mark.SetSprite(marks[state]);
	mark.UseOwnSize();
	if (const Ref<RotationTween> turning = mark.GetObject().Get<RotationTween>())
		turning->RunWhile(state == CustomerOrders::FenroOrderState_Cooking);
	if (const Ref<ScaleTween> hopping = mark.GetObject().Get<ScaleTween>())
		hopping->RunWhile(state >= CustomerOrders::FenroOrderState_Ready);
}
