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
	float timer = 0; // what is left, two for each fan of bullets
	float useTime = 0;
	bool isBulet = false; // it fires in the next frame

	DESCRIBED(OfflineSector, Component)
};

// Flies ahead, and to the side with a speed that the turret sets. Until then it stands still.
class OfflineSectorBullet : public Component {
public:
	void GetY(int newY) { y = newY; }

protected:
	void OnFrame() override;

private:
	int y = 0;

	DESCRIBED(OfflineSectorBullet, Component)
};

// Drifts along its own z axis for two seconds.
class Bullet : public Component {
protected:
	void OnStart() override;
	void OnFrame() override;

private:
	float startTime = 0;

	DESCRIBED(Bullet, Component)
};
