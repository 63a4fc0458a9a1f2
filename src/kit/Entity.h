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

// An object that lives on a map of walls. It keeps track of its cell, tells blocks when it enters and leaves them,
// reserves the cells on its way, and is told when it meets another entity. Derived classes define how it moves.
class Entity : public QuilletMapBoundObject {
public:
	// Puts the entity on the map, once. Unless `initializeOnAwake` is off, this happens by itself in the first frame,
	// on the map that the template names or else on any map.
	void InitializeEntity(BlockMap &map);
	// Takes the entity off the map, and gives its object back to the map's pool.
	void DestroyEntity();

	const MapCell &Cell() const { return mCell; }
	const std::string &EntityType() const { return entityType; }
	bool IsMoving() const { return isMoving; }
	void SetIsMoving(bool is) { isMoving = is; }
	bool IsIdle() const { return isIdle; }
	void SetIsIdle(bool is) { isIdle = is; }

	// Keeps the entity from falling below this height of the map, whatever blocks there are.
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
	// Whether the cell lies inside the map, has no solid block, and is reserved by nobody.
	bool CanMoveTo(const MapCell &cell) const;
	// Whether the cell lies inside the map and has no solid block.
	bool BlockIsEmpty(const MapCell &cell) const;
	// Reserve does nothing when automaticallyReservePosition is off.
	void Reserve(const MapCell &cell);
	void Unreserve(const MapCell &cell);
	// Updates the entity's cell after its object has moved, and notifies the blocks and the other entities there.
	// Returns false when that has destroyed the entity.
	bool UpdateMapPosition();
	// Turns the entity towards a neighbouring cell. On a wall, its picture is mirrored when the cell lies on the left.
	void Face(const MapCell &step);

	bool isMoving = false;
	bool isIdle = false;
	MapCell facing{1, 0};
	bool arbitraryGroundPointEnabled = false;
	float arbitraryGroundPoint = 0;
	float yGroundOffset = 0; // how high the entity's centre lies above its lowest point

private:
	void UpdateAnimation(float deltaTime);
	void HandleBlockExit(const MapCell &cell);
	void HandleBlockEntry(const MapCell &cell);

	std::string entityType = "Default"; // the group under which the entity reserves cells
	AnimationPackage anim_idle, anim_moving;
	bool automaticallyReservePosition = true;
	bool initializeOnAwake = true;
	MapCell mCell;
	Ref<EntityController> controller;

	DESCRIBED(Entity, QuilletMapBoundObject)
};

// The list of all entities, and of the cells that they have reserved. It is created with the first entity.
class EntityController : public Component {
public:
	static EntityController &GetInstance();

	void SubscribeEntity(Entity &entity) { entities.emplace_back(entity); }
	void UnSubscribeEntity(Entity &entity); // also frees the entity's cells
	std::vector<Ref<Entity>> GetEntitiesAt(const MapCell &cell) const;

	Reservations reservations;
	bool CanMoveTo(const MapCell &cell) const { return !reservations.IsReservedByAny(cell); }

	void RegisterPlayer(Entity &entity) { playerEntity = entity; }
	// Whether the player stands in this cell. Returns false when there is no player.
	bool HasCollidedWithPlayer(const MapCell &cell) const { return playerEntity && playerEntity->Cell() == cell; }

private:
	inline static Ref<EntityController> instance;

	std::vector<Ref<Entity>> entities; // the oldest first
	Ref<Entity> playerEntity;

	DESCRIBED(EntityController, Component)
};
}
