#pragma once

#include "engine/Component.h"
#include "engine/Layer.h"
#include "engine/Math.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

class ChildIndex;

// A thing in a scene: a name, a place in the tree of objects, a placement in space, and components that make it do
// something. World.h makes new ones (NewObject, Copy, AddChild) and destroys them (Destroy, DestroyNow).
//
// Look-ups return handles, and a null one when nothing is found.
class Object : public Referable {
public:
	~Object() override;

	const std::string &Name() const { return mName; }
	void SetName(std::string name);

	// An inactive object, and all below it, is neither drawn nor touched and has no frame callbacks.
	void SetActive(bool isActive);
	bool IsActive() const { return mIsActive; }
	bool IsActiveInHierarchy() const { return mIsLive; }

	Layer GetLayer() const { return mLayer; }
	void SetLayer(Layer layer) { mLayer = layer; }
	void SetLayerOfTree(Layer layer);

	// Components.
	template <class T>
	T &Add()
	{
		CheckDescribed<T>();
		return static_cast<T &>(Add(T::StaticDescription()));
	}
	template <class T>
	T &GetOrAdd()
	{
		Ref<T> component = Get<T>();
		return component ? *component : Add<T>();
	}
	// Returns the first component of this class or of one derived from it.
	template <class T>
	Ref<T> Get() const
	{
		CheckDescribed<T>();
		return static_cast<T *>(FindComponent(T::StaticDescription()));
	}
	// Returns the nearest component of this class, on this object or above it.
	template <class T>
	Ref<T> GetAbove() const
	{
		CheckDescribed<T>();
		return static_cast<T *>(FindComponentAbove(T::StaticDescription()));
	}
	// GetBelow returns the first component of this class on this object and below it, GetAllBelow returns all of them,
	// in the order of the tree. Inactive objects below this one are skipped, unless withInactive is set.
	template <class T>
	Ref<T> GetBelow(bool withInactive = false) const
	{
		CheckDescribed<T>();
		return static_cast<T *>(FindComponentBelow(T::StaticDescription(), withInactive));
	}
	template <class T>
	std::vector<Ref<T>> GetAllBelow(bool withInactive = false) const
	{
		CheckDescribed<T>();
		std::vector<Ref<T>> found;
		ForEachBelow(T::StaticDescription(), withInactive,
			[&](Component &component) { found.push_back(static_cast<T *>(&component)); });
		return found;
	}
	const std::vector<std::unique_ptr<Component>> &Components() const { return mComponents; }

	Component &Add(const Description &kind);
	Component *FindComponent(const Description &kind) const;
	Component *FindComponentAbove(const Description &kind) const;
	Component *FindComponentBelow(const Description &kind, bool withInactive) const;
	void ForEachBelow(const Description &kind, bool withInactive, const std::function<void(Component &)> &visit) const;

	// The tree. A new child comes last. Without a parent an object stands at the top of its scene.
	Ref<Object> Parent() const;
	void SetParent(Ref<Object> parent, bool keepWorldPlacement = false);
	Ref<Object> Root() const;
	int ChildCount() const { return mChildren.size(); }
	Object &Child(int index) const { return *mChildren.at(index); }
	// Returns handles to the present children, for loops that destroy or move them.
	std::vector<Ref<Object>> Children() const;
	bool IsBelow(const Object &other) const; // also true for `other` itself
	// Whether this object comes after the other one in the tree, depth first. Of two with the same drawing depth, the
	// later one is on top.
	bool ComesAfter(const Object &other) const;

	// Finds a child by its name, or an object farther below by its path ("Top/Label"), inactive ones included. Of
	// several with one name the first is found. It takes the same time however many children there are.
	Ref<Object> Find(std::string_view path) const;
	// Find objects by their exact name in the tree below this one, itself included, depth first.
	Ref<Object> FindInTree(std::string_view name, bool onlyActive = false) const;
	std::vector<Ref<Object>> FindAllInTree(std::string_view name) const;

	// Placement in the parent.
	Vec3 LocalPosition() const { return mPosition; }
	void SetLocalPosition(Vec3 position);
	Quat LocalRotation() const { return mRotation; }
	void SetLocalRotation(Quat rotation);
	Vec3 LocalAngles() const { return mAngles; }
	void SetLocalAngles(Vec3 degrees);
	Vec3 LocalScale() const { return mScale; }
	void SetLocalScale(Vec3 scale);

	// Placement in the world.
	const Mat4 &WorldMatrix() const;
	// Returns a number that differs after each change of the matrix, for callers that cache what they compute from it.
	std::uint32_t PlacementNumber() const { return mPlacementNumber; }
	Vec3 Position() const { return Vec3(WorldMatrix()[3]); }
	void SetPosition(Vec3 position);
	Quat Rotation() const;
	void SetRotation(Quat rotation);
	void SetAngles(Vec3 degrees) { SetRotation(FromEuler(degrees)); }
	// Returns the scale along the object's own axes. It is exact unless something above is both turned and stretched.
	Vec3 WorldScale() const;
	Vec3 Right() const { return Rotation() * Vec3(1, 0, 0); }
	Vec3 Up() const { return Rotation() * Vec3(0, 1, 0); }
	Vec3 Forward() const { return Rotation() * Vec3(0, 0, 1); }
	void SetForward(Vec3 direction);
	Vec3 ToWorld(Vec3 point) const { return Vec3(WorldMatrix() * glm::vec4(point, 1)); }
	Vec3 DirectionToWorld(Vec3 direction) const { return Vec3(WorldMatrix() * glm::vec4(direction, 0)); }
	// Converts a point of the world to the object's local space. Along an axis that is scaled to 0, the result is 0.
	Vec3 ToLocal(Vec3 point) const;
	// Returns the bounds, in the x-y plane of this object, of an area in the x-y plane of another one.
	Rect ToLocal(const Object &other, const Rect &area) const;

	// Keeps the object when its scene is unloaded.
	void SetPersistent();
	bool IsPersistent() const { return mIsPersistent; }
	// Whether the object will be destroyed at the end of this frame, alone or with something above it.
	bool IsMarked() const;
	bool IsTemplate() const;

private:
	friend class World;
	friend struct Trees;
	friend class Component;
	friend class ChildIndex;

	explicit Object(std::string name);

	template <class T>
	static void CheckDescribed()
	{
		static_assert(std::is_same_v<typename T::Described, T>, "the class lacks its line DESCRIBED(Class, Base)");
	}

	void Attach(Object &parent);
	void Detach();
	Object *FindChild(std::string_view name) const;
	void PlacementChanged();
	// Updates mIsLive here and below, then calls the callbacks that follow from it: all OnCreated before the first
	// OnEnabled.
	void UpdateLive();
	void CollectChanged(std::vector<Ref<Component>> &changed);
	static void RunFirstCallbacks(const std::vector<Ref<Component>> &changed);

	std::string mName;
	Object *mParent = nullptr;
	std::vector<Object *> mChildren;    // sorted by order number
	std::unique_ptr<ChildIndex> mIndex; // an index by name, once there are many children
	Object *mPreviousOfName = nullptr;
	Object *mNextOfName = nullptr;
	std::uint64_t mOrder = 0;
	std::vector<std::unique_ptr<Component>> mComponents;

	Vec3 mPosition{0};
	Quat mRotation{1, 0, 0, 0};
	Vec3 mAngles{0};
	Vec3 mScale{1};
	mutable Mat4 mWorldMatrix{1};
	mutable bool mIsPlacementStale = true;
	std::uint32_t mPlacementNumber = 1;

	std::uint8_t mLayer = 0;
	bool mIsActive = true;
	bool mIsLive = false; // whether this object and all above it are active, in a loaded scene
	bool mIsPersistent = false;
	bool mIsMarked = false;
	bool mIsDying = false;
	bool mIsTop = false; // whether this is the hidden object above all others of a scene, or above all templates
};
