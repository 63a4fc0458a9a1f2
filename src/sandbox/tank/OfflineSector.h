#pragma once

#include "engine/Object.h"

// A turret that shoots without a player, its bullets, and one more kind of bullet.

// A turret that fires a fan of three bullets once a second, until it has none left.
class OfflineSector : public Component {
protected:
	void OnStart() override { timer = 100; }
	void OnFrame() override;

private:
	void Shoot();

	Ref<Object> bullet;
	float timer = 0; // the ammunition that is left; each fan of bullets takes 2
	float useTime = 0;
	bool isBulet = false; // whether the turret fires in the next frame

	DESCRIBED(OfflineSector, Component)
};

// A bullet of the turret. It flies ahead, and to the side at the speed that the turret sets with GetY. Before that it
// stands still.
class OfflineSectorBullet : public Component {
public:
	void GetY(int newY) { y = newY; }

protected:
	void OnFrame() override;

private:
	int y = 0;

	DESCRIBED(OfflineSectorBullet, Component)
};

// A bullet that drifts along its own z axis for two seconds.
class Bullet : public Component {
protected:
	void OnStart() override;
	void OnFrame() override;

private:
	float startTime = 0;

	DESCRIBED(Bullet, Component)
};
