#pragma once

#include "core/AnimationPackage.h"
#include "kit/BlockMap.h"
#include "kit/Reservations.h"
#include "tilemap/QuilletMapBoundObject.h"

#include <string>
#include <vector>

// In a namespace, as src/model has a class Entity, too.
namespace QuilletTileMapper {
class EntityController;

// Something that lives on a map of walls. It knows its cell, tells the blocks when it comes and goes, takes the cells
// on its way, and hears when it meets another one. The kinds below it say how it moves.
class Entity : public QuilletMapBoundObject {
public:
	// Begins its life on the map, once. Unless initializeOnAwake is off, it does so by itself in its first frame, on
	// the map that its template names or else on any.
	void InitializeEntity(BlockMap &map);
	// It leaves the map, which may use it again.
	void DestroyEntity();

	const MapCell &Cell() const { return mCell; }
	const std::string &EntityType() const { return entityType; }
	bool IsMoving() const { return isMoving; }
	void SetIsMoving(bool is) { isMoving = is; }
	bool IsIdle() const { return isIdle; }
	void SetIsIdle(bool is) { isIdle = is; }

	// It does not fall below this height of the map, whatever blocks there are.
	void EnableArbitraryGroundPoint(float groundPoint);
	void DisableArbitraryGroundPoint() { arbitraryGroundPointEnabled = false; }

protected:
	virtual void OnInitializeEntity() {}
	virtual void OnDestroyEntity() {}
	virtual void OnUpdateAnimation(float) {}
	virtual void OnUpdateEntity(float) {}
	virtual void OnBlockEntry(const MapCell &) {}
	virtual void OnBlockExit(const MapCell &) {}
	virtual void OnReachBlockCenter(const MapCell &) {}
	virtual void OnEntityCollision(Entity &) {}

	void OnFrame() override;
	void OnDestroyed() override;

	BlockMap &Map() const;
	EntityController &Controller() const { return *controller; }
	// Inside the map, nobody has taken it, and nothing solid is there.
	bool CanMoveTo(const MapCell &cell) const;
	// No block, or none that is solid, and inside the map.
	bool BlockIsEmpty(const MapCell &cell) const;
	// Reserve does nothing when automaticallyReservePosition is off.
	void Reserve(const MapCell &cell);
	void Unreserve(const MapCell &cell);
	// Takes the cell where its object is now, and tells all that want to know. False when it was destroyed by that.
	bool UpdateMapPosition();
	// Looks towards a neighbouring cell. On a wall its picture is mirrored when that lies on the left.
	void Face(const MapCell &step);

	bool isMoving = false;
	bool isIdle = false;
	MapCell facing{1, 0};
	bool arbitraryGroundPointEnabled = false;
	float arbitraryGroundPoint = 0;
	float yGroundOffset = 0; // from its lowest point to its middle

private:
	void UpdateAnimation(float deltaTime);
	void HandleBlockExit(const MapCell &cell);
	void HandleBlockEntry(const MapCell &cell);

	std::string entityType = "Default"; // the group for which it takes cells
	AnimationPackage anim_idle, anim_moving;
	bool automaticallyReservePosition = true;
	bool initializeOnAwake = true;
	MapCell mCell;
	Ref<EntityController> controller;

	DESCRIBED(Entity, QuilletMapBoundObject)
};

// Knows all who live on the maps, and the cells that they have taken. It appears with the first of them.
class EntityController : public Component {
public:
	static EntityController &GetInstance();

	void SubscribeEntity(Entity &entity) { entities.emplace_back(entity); }
	void UnSubscribeEntity(Entity &entity); // its cells are free again
	std::vector<Ref<Entity>> GetEntitiesAt(const MapCell &cell) const;

	Reservations reservations;
	bool CanMoveTo(const MapCell &cell) const { return !reservations.IsReservedByAny(cell); }

	void RegisterPlayer(Entity &entity) { playerEntity = entity; }
	// Whether the player stands there; without a player nobody does.
	bool HasCollidedWithPlayer(const MapCell &cell) const { return playerEntity && playerEntity->Cell() == cell; }

private:
	inline static Ref<EntityController> instance;

	std::vector<Ref<Entity>> entities; // first come first
	Ref<Entity> playerEntity;

	DESCRIBED(EntityController, Component)
};
}
