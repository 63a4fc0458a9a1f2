#include "sandbox/tank/OfflineSector.h"

#include "engine/Time.h"
#include "engine/World.h"
#include "sandbox/View.h"

DESCRIBE(OfflineSector, bullet)
DESCRIBE(OfflineSectorBullet, GetY)
DESCRIBE(Bullet)

namespace {
void MoveOwnWay(Object &object, Vec3 by)
{
	object.SetPosition(object.Position() + object.Rotation() * by);
}
}

void OfflineSector::OnFrame()
{
	if (isBulet)
		Shoot();
	isBulet = timer > 0 && useTime < Time::Game();
	if (!isBulet)
		return;
	useTime = Time::Game() + 1;
	timer -= 2;
}

void OfflineSector::Shoot()
{
	for (const int aside : {1, 5, -5}) {
		const Ref<Object> shot = CopyInactive(bullet);
		if (!shot)
			return;
		shot->SetPosition(GetObject().Position());
		if (const Ref<OfflineSectorBullet> flight = shot->Get<OfflineSectorBullet>())
			flight->GetY(aside);
		shot->SetActive(true);
	}
}

void OfflineSectorBullet::OnFrame()
{
	if (y == 0)
		return;
	MoveOwnWay(GetObject(), Vec3(10, 0, -y) * Time::Delta());
	if (!view::Shows(GetObject().Position(), 0.1f))
		Destroy(GetObject());
}

void Bullet::OnStart()
{
	startTime = Time::Real();
}

void Bullet::OnFrame()
{
	if (Time::Real() - startTime >= 2)
		return Destroy(GetObject());
	MoveOwnWay(GetObject(), Vec3(0, 0, 0.8f) * Time::Delta());
}
