#pragma once

#include "engine/Object.h"

class Collider;

// A shell of the sandbox's tank. It bounces off the first brick that it meets and bursts at the second.
class OfflineTankBullet : public Component {
public:
	void EmitBullet(Quat rotation, Vec3 position);
	// Returns the angle from one direction to another, from 0 to 360 degrees.
	static float angle_360(Vec3 from, Vec3 to);

protected:
	void OnCreated() override;
	void OnFrame() override;

private:
	Ref<Collider> FindContact() const;
	void Bounce(Vec3 contact);
	void Burst();

	Ref<Object> mBomb;
	float mSpeed = 10;
	bool mEmit = false; // whether the shell flies
	float mBulletRadius = 0;
	int mReflectCount = 0;
	Vec3 mLastStep{0};

	DESCRIBED(OfflineTankBullet, Component)
};
