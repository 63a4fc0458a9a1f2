#include "kit/Entity.h"

#include "engine/Time.h"
#include "engine/World.h"
#include "engine/input/Collider.h"

#include <algorithm>

namespace QuilletTileMapper {
DESCRIBE(Entity, entityType, anim_idle, anim_moving, automaticallyReservePosition, initializeOnAwake)
DESCRIBE(EntityController)

void Entity::InitializeEntity(BlockMap &map)
{
	if (controller)
		return;
	parentMap = map;
	GetObject().SetParent(map.GetObject(), true);
	controller = EntityController::GetInstance();
	controller->SubscribeEntity(*this);
	if (const Ref<BoxCollider> collider = GetObject().Get<BoxCollider>())
		yGroundOffset = collider->Size().y * GetObject().WorldScale().y / 2;
	mCell = map.GetMathematicalCoordinates(GetObject().Position());
	Reserve(mCell);
	OnInitializeEntity();
}

void Entity::DestroyEntity()
{
	if (!controller)
		return;
	controller->UnSubscribeEntity(*this);
	controller = nullptr;
	OnDestroyEntity();
	Map().pool.Destroy(GetObject());
}

void Entity::OnDestroyed()
{
	if (controller)
		controller->UnSubscribeEntity(*this);
}

void Entity::OnFrame()
{
	if (!controller) {
		const Ref<BlockMap> map = parentMap ? Ref<BlockMap>(Map()) : FindAny<BlockMap>();
		if (!initializeOnAwake || !map)
			return;
		InitializeEntity(*map);
	}
	UpdateAnimation(Time::Delta());
	OnUpdateEntity(Time::Delta());
	if (controller)
		UpdateMapPosition();
}

BlockMap &Entity::Map() const
{
	return static_cast<BlockMap &>(*parentMap);
}

void Entity::UpdateAnimation(float deltaTime)
{
	if (isIdle)
		anim_idle.Play();
	else if (isMoving)
		anim_moving.Play();
	OnUpdateAnimation(deltaTime);
}

bool Entity::UpdateMapPosition()
{
	const MapCell cell = Map().GetMathematicalCoordinates(GetObject().Position());
	if (cell != mCell)
		HandleBlockExit(mCell);
	if (cell != mCell && controller)
		HandleBlockEntry(cell);
	return bool(controller);
}

void Entity::HandleBlockExit(const MapCell &cell)
{
	if (const Ref<Block> block = Map().GetBlockAt(cell))
		block->ObjectExitedBlock(*this);
	if (!controller)
		return; // the block has destroyed the entity
	Unreserve(cell);
	OnBlockExit(cell);
}

void Entity::HandleBlockEntry(const MapCell &cell)
{
	if (const Ref<Block> block = Map().GetBlockAt(cell))
		block->ObjectEnteredBlock(*this);
	if (!controller)
		return;
	for (const Ref<Entity> &other : controller->GetEntitiesAt(cell)) {
		if (other)
			other->OnEntityCollision(*this);
		if (other)
			OnEntityCollision(*other);
		if (!controller)
			return;
	}
	mCell = cell;
	Reserve(cell);
	OnBlockEntry(cell);
}

bool Entity::BlockIsEmpty(const MapCell &cell) const
{
	return Map().IsWithinMapBounds(cell) && !Map().IsFilled(cell);
}

bool Entity::CanMoveTo(const MapCell &cell) const
{
	return BlockIsEmpty(cell) && controller->CanMoveTo(cell);
}

void Entity::Reserve(const MapCell &cell)
{
	if (automaticallyReservePosition)
		controller->reservations.ReserveBlock(AnyRef(this).Identity(), entityType, cell);
}

void Entity::Unreserve(const MapCell &cell)
{
	controller->reservations.UnreserveBlock(AnyRef(this).Identity(), cell);
}

void Entity::Face(const MapCell &step)
{
	facing = step;
	if (Map().growthAxis == GrowthAxis::Forward)
		GetObject().SetForward(Map().GetObject().DirectionToWorld(Vec3(-step.x, 0, -step.y)));
	else if (step.x != 0)
		GetObject().SetLocalAngles({0, step.x > 0 ? 180 : 0, 0});
}

void Entity::EnableArbitraryGroundPoint(float groundPoint)
{
	arbitraryGroundPoint = groundPoint;
	arbitraryGroundPointEnabled = true;
}

EntityController &EntityController::GetInstance()
{
	if (!instance)
		instance = FindAny<EntityController>();
	if (!instance)
		instance = NewObject("Entity Controller").Add<EntityController>();
	return *instance;
}

void EntityController::UnSubscribeEntity(Entity &entity)
{
	std::erase(entities, Ref<Entity>(entity));
	reservations.UnreserveAll(AnyRef(entity).Identity());
}

std::vector<Ref<Entity>> EntityController::GetEntitiesAt(const MapCell &cell) const
{
	std::vector<Ref<Entity>> found;
	std::ranges::copy_if(entities, std::back_inserter(found),
		[&cell](const Ref<Entity> &entity) { return entity && entity->Cell() == cell; });
	return found;
}
}
