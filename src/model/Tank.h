#pragma once

#include "model/Entity.h"

// A hero of the battle modes, with what he wears.
class Tank : public Entity {
public:
	bool Create(const EntityCreateCtx &createCtx) override;

	int mTankID = 0;
	int mTankLevel = 0;

protected:
	std::vector<SubSystemType> GetSubSystemList() const override;
};
