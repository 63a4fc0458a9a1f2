#include "board/CreatureHand.h"

#include "board/BoardView.h"
#include "engine/Camera.h"

#include <utility>

DESCRIBE(CreatureHand)

namespace {
constexpr Vec3 UnderFinger{0, 0, -0.6f};
}

void CreatureHand::PickUp(ActorAI &creature, Vec2 position)
{
	m_CurActorAI = creature;
	mPosition = position;
	creature.SetOnDrag(true);
}

void CreatureHand::OnLate()
{
	if (!m_CurActorAI)
		return;
	HoldUnderFinger();
	mEdge.HoldAt(mPosition);
}

void CreatureHand::HoldUnderFinger()
{
	const Ref<Camera> camera = boardView::Eye();
	if (const std::optional<Vec3> point = camera ? camera->ScreenToRay(mPosition).OnGround() : std::nullopt)
		m_CurActorAI->SetPlace(*point + UnderFinger);
}

void CreatureHand::Drop()
{
	mEdge.End();
	if (!m_CurActorAI)
		return;
	HoldUnderFinger();
	std::exchange(m_CurActorAI, nullptr)->SetOnDrag(false);
}
