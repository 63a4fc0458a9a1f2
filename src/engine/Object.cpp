#include "engine/Object.h"

#include "engine/ChildIndex.h"
#include "engine/Guard.h"
#include "engine/TreeChanges.h"
#include "engine/World.h"

#include <algorithm>

namespace {
constexpr std::size_t ManyChildren = 16;
std::uint64_t lastOrder = 0;
}

Object::Object(std::string name) : mName(std::move(name)) {}

Object::~Object() = default;

void Object::SetName(std::string name)
{
	bool isIndexed = mParent && mParent->mIndex;
	if (isIndexed)
		mParent->mIndex->Remove(*this);
	mName = std::move(name);
	if (isIndexed)
		mParent->mIndex->Add(*this);
}

void Object::SetActive(bool isActive)
{
	if (mIsActive == isActive)
		return;
	mIsActive = isActive;
	UpdateLive();
}

void Object::SetLayerOfTree(Layer layer)
{
	mLayer = layer;
	for (Object *child : mChildren)
		child->SetLayerOfTree(layer);
}

void Object::UpdateLive()
{
	if (mIsDying)
		return;
	std::vector<Ref<Component>> changed;
	CollectChanged(changed);
	RunFirstCallbacks(changed);
}

void Object::RunFirstCallbacks(const std::vector<Ref<Component>> &changed)
{
	for (const Ref<Component> &component : changed) {
		if (component && component->GetObject().mIsLive && !component->mIsCreated) {
			component->mIsCreated = true;
			Guard(component.Get(), "being created", [&] { component->OnCreated(); });
		}
	}
	for (const Ref<Component> &component : changed)
		if (component)
			component->SetRunning(component->mIsEnabled && component->GetObject().mIsLive);
}

void Object::CollectChanged(std::vector<Ref<Component>> &changed)
{
	bool isLive = mIsActive && mParent && mParent->mIsLive;
	if (isLive == mIsLive)
		return;
	mIsLive = isLive;
	treeChanges++;
	for (const auto &component : mComponents)
		changed.emplace_back(component.get());
	for (Object *child : mChildren)
		child->CollectChanged(changed);
}

Component &Object::Add(const Description &kind)
{
	if (IsExpired())
		throw NoneError("a component is added to " + mName + ", which has been destroyed");
	std::unique_ptr<Component> made = kind.Make();
	if (!made)
		throw std::logic_error(std::string(kind.Name()) + " is only a base, no component of its own");
	Component &component = *made;
	component.mObject = this;
	mComponents.push_back(std::move(made));
	treeChanges++;
	if (!IsTemplate())
		component.Register();
	if (mIsLive) {
		component.mIsCreated = true;
		Ref<Component> ref = component;
		Guard(&component, "being created", [&] { component.OnCreated(); });
		if (ref)
			component.SetRunning(component.mIsEnabled && mIsLive);
	}
	return component;
}

Component *Object::FindComponent(const Description &kind) const
{
	for (const auto &component : mComponents)
		if (component->GetDescription().IsA(kind))
			return component.get();
	return nullptr;
}

Component *Object::FindComponentAbove(const Description &kind) const
{
	for (const Object *object = this; object; object = object->mParent)
		if (Component *component = object->FindComponent(kind))
			return component;
	return nullptr;
}

Component *Object::FindComponentBelow(const Description &kind, bool withInactive) const
{
	if (Component *component = FindComponent(kind))
		return component;
	for (const Object *child : mChildren)
		if (withInactive || child->mIsActive)
			if (Component *component = child->FindComponentBelow(kind, withInactive))
				return component;
	return nullptr;
}

void Object::ForEachBelow(
	const Description &kind, bool withInactive, const std::function<void(Component &)> &visit) const
{
	for (std::size_t i = 0; i < mComponents.size(); i++)
		if (mComponents[i]->GetDescription().IsA(kind))
			visit(*mComponents[i]);
	for (std::size_t i = 0; i < mChildren.size(); i++)
		if (withInactive || mChildren[i]->mIsActive)
			mChildren[i]->ForEachBelow(kind, withInactive, visit);
}

Ref<Object> Object::Parent() const
{
	return mParent && !mParent->mIsTop ? mParent : nullptr;
}

Ref<Object> Object::Root() const
{
	const Object *object = this;
	while (object->mParent && !object->mParent->mIsTop)
		object = object->mParent;
	return const_cast<Object *>(object);
}

bool Object::IsBelow(const Object &other) const
{
	const Object *object = this;
	while (object && object != &other)
		object = object->mParent;
	return object;
}

bool Object::IsTemplate() const
{
	return &World::TopOf(*this) == &World::Templates();
}

bool Object::IsMarked() const
{
	for (const Object *object = this; object; object = object->mParent)
		if (object->mIsMarked)
			return true;
	return false;
}

void Object::SetParent(Ref<Object> parent, bool keepWorldPlacement)
{
	if (mIsDying)
		return;
	Object &newParent = parent ? *parent : World::TopFor(*this);
	if (newParent.IsBelow(*this))
		throw std::logic_error(mName + " cannot be put below itself");
	if (IsTemplate() != newParent.IsTemplate())
		throw std::logic_error(mName + " cannot move between a template and a scene; copy it");
	Vec3 position = Position(), scale = WorldScale();
	Quat rotation = Rotation();
	Detach();
	Attach(newParent);
	if (keepWorldPlacement) {
		Vec3 above = newParent.WorldScale();
		mScale = {above.x ? scale.x / above.x : scale.x, above.y ? scale.y / above.y : scale.y,
			above.z ? scale.z / above.z : scale.z};
		SetRotation(rotation);
		SetPosition(position);
	}
	UpdateLive();
}

void Object::Attach(Object &parent)
{
	treeChanges++;
	mParent = &parent;
	mOrder = ++lastOrder;
	parent.mChildren.push_back(this);
	if (parent.mIndex) {
		parent.mIndex->Add(*this);
	} else if (parent.mChildren.size() > ManyChildren) {
		parent.mIndex = std::make_unique<ChildIndex>();
		for (Object *child : parent.mChildren)
			parent.mIndex->Add(*child);
	}
	PlacementChanged();
}

void Object::Detach()
{
	if (!mParent)
		return;
	treeChanges++;
	if (mParent->mIndex)
		mParent->mIndex->Remove(*this);
	auto &siblings = mParent->mChildren;
	siblings.erase(std::lower_bound(siblings.begin(), siblings.end(), mOrder,
		[](const Object *sibling, std::uint64_t order) { return sibling->mOrder < order; }));
	mParent = nullptr;
	PlacementChanged();
}

std::vector<Ref<Object>> Object::Children() const
{
	return {mChildren.begin(), mChildren.end()};
}

bool Object::ComesAfter(const Object &other) const
{
	auto depthOf = [](const Object *object) {
		int depth = 0;
		while ((object = object->mParent))
			depth++;
		return depth;
	};
	const int deeper = depthOf(this) - depthOf(&other);
	const Object *one = this, *two = &other;
	for (int i = 0; i < deeper; i++)
		one = one->mParent;
	for (int i = 0; i < -deeper; i++)
		two = two->mParent;
	if (one == two)
		return deeper > 0;
	while (one->mParent != two->mParent) {
		one = one->mParent;
		two = two->mParent;
	}
	return one->mOrder > two->mOrder;
}

Object *Object::FindChild(std::string_view name) const
{
	if (mIndex)
		return mIndex->Find(name);
	for (Object *child : mChildren)
		if (child->mName == name)
			return child;
	return nullptr;
}

Ref<Object> Object::Find(std::string_view path) const
{
	const Object *object = this;
	while (object && !path.empty()) {
		std::size_t end = std::min(path.find('/'), path.size());
		object = object->FindChild(path.substr(0, end));
		path.remove_prefix(std::min(end + 1, path.size()));
	}
	return const_cast<Object *>(object);
}

Ref<Object> Object::FindInTree(std::string_view name, bool onlyActive) const
{
	if (mName == name)
		return const_cast<Object *>(this);
	for (const Object *child : mChildren)
		if (!onlyActive || child->mIsActive)
			if (Ref<Object> found = child->FindInTree(name, onlyActive))
				return found;
	return nullptr;
}

std::vector<Ref<Object>> Object::FindAllInTree(std::string_view name) const
{
	std::vector<Ref<Object>> found;
	if (mName == name)
		found.push_back(const_cast<Object *>(this));
	for (const Object *child : mChildren)
		std::ranges::copy(child->FindAllInTree(name), std::back_inserter(found));
	return found;
}

void Object::SetLocalPosition(Vec3 position)
{
	mPosition = position;
	PlacementChanged();
}

void Object::SetLocalRotation(Quat rotation)
{
	mRotation = rotation;
	mAngles = ToEuler(rotation);
	PlacementChanged();
}

void Object::SetLocalAngles(Vec3 degrees)
{
	mRotation = FromEuler(degrees);
	mAngles = degrees;
	PlacementChanged();
}

void Object::SetLocalScale(Vec3 scale)
{
	// An element on the board grows a little now and then. In between, its tween sets the same scale in every frame.
	if (mScale == scale)
		return;
	mScale = scale;
	PlacementChanged();
}

// Marks the placement of the object and everything below it as stale. Below a stale one all others are stale, too, so
// the walk can stop there.
void Object::PlacementChanged()
{
	if (mIsPlacementStale)
		return;
	mIsPlacementStale = true;
	mPlacementNumber++;
	for (Object *child : mChildren)
		child->PlacementChanged();
}

const Mat4 &Object::WorldMatrix() const
{
	if (!mIsPlacementStale)
		return mWorldMatrix;
	Mat4 local = glm::mat4_cast(mRotation);
	local[0] *= mScale.x;
	local[1] *= mScale.y;
	local[2] *= mScale.z;
	local[3] = glm::vec4(mPosition, 1);
	mWorldMatrix = mParent && !mParent->mIsTop ? mParent->WorldMatrix() * local : local;
	mIsPlacementStale = false;
	return mWorldMatrix;
}

void Object::SetPosition(Vec3 position)
{
	SetLocalPosition(mParent ? mParent->ToLocal(position) : position);
}

Quat Object::Rotation() const
{
	return mParent ? mParent->Rotation() * mRotation : mRotation;
}

void Object::SetRotation(Quat rotation)
{
	SetLocalRotation(mParent ? glm::inverse(mParent->Rotation()) * rotation : rotation);
}

Vec3 Object::WorldScale() const
{
	return mParent ? mParent->WorldScale() * mScale : mScale;
}

void Object::SetForward(Vec3 direction)
{
	float length = glm::length(direction);
	if (length < 1e-6f)
		return;
	direction /= length;
	float pitch = -glm::degrees(std::asin(glm::clamp(direction.y, -1.0f, 1.0f)));
	float turn = glm::degrees(std::atan2(direction.x, direction.z));
	SetRotation(FromEuler({pitch, turn, 0}));
}

Vec3 Object::ToLocal(Vec3 point) const
{
	if (mParent)
		point = mParent->ToLocal(point);
	point = glm::inverse(mRotation) * (point - mPosition);
	return {mScale.x ? point.x / mScale.x : 0, mScale.y ? point.y / mScale.y : 0, mScale.z ? point.z / mScale.z : 0};
}

Rect Object::ToLocal(const Object &other, const Rect &area) const
{
	Vec2 lowest{0}, highest{0};
	bool isFirst = true;
	for (float x : {area.left, area.right})
		for (float y : {area.bottom, area.top}) {
			const Vec2 corner = Vec2(ToLocal(other.ToWorld({x, y, 0})));
			lowest = isFirst ? corner : glm::min(lowest, corner);
			highest = isFirst ? corner : glm::max(highest, corner);
			isFirst = false;
		}
	return {lowest.x, lowest.y, highest.x, highest.y};
}
