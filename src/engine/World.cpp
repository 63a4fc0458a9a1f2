#include "engine/World.h"

#include "engine/CallbackList.h"
#include "engine/Guard.h"
#include "engine/Log.h"
#include "engine/MainQueue.h"
#include "engine/PerRun.h"
#include "engine/Routine.h"
#include "engine/StartQueue.h"
#include "engine/Time.h"
#include "engine/TreeChanges.h"

#include <algorithm>
#include <utility>

namespace {
struct Scene {
	std::string name;
	Object *top = nullptr;
};
struct SceneRequest {
	enum Kind { Alone, OnTop, Unload } kind;
	std::string name;
};
struct LateDestruction {
	Ref<Object> object;
	double due;
};

// Everything that one run of the program has. The hidden top objects are made on first use.
struct Run {
	Object *persistent = nullptr;
	Object *templates = nullptr;
	std::vector<Scene> scenes;
	Object *home = nullptr; // the scene that objects without a parent belong to
	std::vector<Ref<Object>> persistentObjects;
	std::vector<SceneRequest> requests;
	std::vector<Ref<Component>> starting;
	std::vector<AnyRef> marked;
	std::vector<LateDestruction> late;
	int fixedSteps = 0;
	bool hasQuit = false;
};
Run run;

World::SceneSource sceneSource;
std::function<void()> inputStep;
std::function<void()> drawStep;

std::vector<std::function<void()>> &RunEndActions()
{
	static auto &actions = *new std::vector<std::function<void()>>();
	return actions;
}
}

void OnRunEnd(std::function<void()> reset)
{
	RunEndActions().push_back(std::move(reset));
}

void OnRunEnd(void (*reset)(void *), void *what)
{
	OnRunEnd([=] { reset(what); });
}

void AddToStartQueue(Component &component)
{
	run.starting.emplace_back(component);
}

// Advances the clocks of Time.
struct Clock {
	static void Advance(float seconds)
	{
		Time::sFrame++;
		Time::sReal += seconds;
		Time::sUnscaledDelta = seconds;
		Time::sDelta = seconds * Time::sScale;
		Time::sGame += Time::sDelta;
	}
	static void SetGame(double seconds) { Time::sGame = seconds; }
	static void Reset()
	{
		Time::sGame = Time::sReal = 0;
		Time::sDelta = Time::sUnscaledDelta = 0;
		Time::sScale = 1;
		Time::sFrame = 0;
	}
};

// Makes, copies and destroys whole trees. It may see the private parts of objects and components.
struct Trees {
	static Object &NewTop(const char *name, bool isLive)
	{
		Object *top = new Object(name);
		top->mIsTop = true;
		top->mIsLive = isLive;
		return *top;
	}

	static Object &New(std::string name, Object &parent)
	{
		Object *object = new Object(std::move(name));
		object->Attach(parent);
		object->UpdateLive();
		return *object;
	}

	// Copies the tree and its components, but not their fields yet. Sets `twin` of everything in the source to its
	// copy.
	static Object &CloneShape(Object &source)
	{
		Object &copy = *new Object(source.mName);
		copy.mPosition = source.mPosition;
		copy.mRotation = source.mRotation;
		copy.mAngles = source.mAngles;
		copy.mScale = source.mScale;
		copy.mLayer = source.mLayer;
		copy.mIsActive = source.mIsActive;
		source.twin = &copy;
		copy.mComponents.reserve(source.mComponents.size());
		for (const auto &component : source.mComponents) {
			copy.mComponents.push_back(component->GetDescription().Make());
			Component &made = *copy.mComponents.back();
			made.mObject = &copy;
			made.mIsEnabled = component->mIsEnabled;
			component->twin = &made;
		}
		copy.mChildren.reserve(source.mChildren.size());
		for (Object *child : source.mChildren)
			CloneShape(*child).Attach(copy);
		return copy;
	}

	static void CopyFields(Object &source)
	{
		for (const auto &component : source.mComponents) {
			auto &made = static_cast<Component &>(*component->twin);
			for (const Description *kind = &component->GetDescription(); kind; kind = kind->Base())
				for (const Field &field : kind->OwnFields())
					field.kind->copy(field.at(made), field.at(*component));
		}
		for (Object *child : source.mChildren)
			CopyFields(*child);
	}

	static void ForgetTwins(Object &source)
	{
		source.twin = nullptr;
		for (const auto &component : source.mComponents)
			component->twin = nullptr;
		for (Object *child : source.mChildren)
			ForgetTwins(*child);
	}

	static Object &Clone(Object &source)
	{
		Object &copy = CloneShape(source);
		CopyFields(source);
		ForgetTwins(source);
		return copy;
	}

	static bool HasAllOf(const Object &copy, const Object &source)
	{
		auto sameKind = [](const auto &one, const auto &other) {
			return &one->GetDescription() == &other->GetDescription();
		};
		if (!std::ranges::equal(copy.mComponents, source.mComponents, sameKind))
			return false;
		if (copy.mChildren.size() < source.mChildren.size())
			return false;
		for (std::size_t i = 0; i < source.mChildren.size(); i++)
			if (copy.mChildren[i]->mName != source.mChildren[i]->mName ||
				!HasAllOf(*copy.mChildren[i], *source.mChildren[i]))
				return false;
		return true;
	}

	static void Renew(Object &copy, Object &source)
	{
		for (std::size_t i = copy.mChildren.size(); i-- > source.mChildren.size();)
			DestroyNow(*copy.mChildren[i]);
		copy.SetLocalPosition(source.mPosition);
		copy.SetLocalRotation(source.mRotation);
		copy.SetLocalScale(source.mScale);
		copy.mLayer = source.mLayer;
		source.twin = &copy;
		for (std::size_t i = 0; i < source.mComponents.size(); i++) {
			source.mComponents[i]->twin = copy.mComponents[i].get();
			copy.mComponents[i]->CancelAllCalls();
			copy.mComponents[i]->SetEnabled(source.mComponents[i]->mIsEnabled);
		}
		for (std::size_t i = 0; i < source.mChildren.size(); i++) {
			Renew(*copy.mChildren[i], *source.mChildren[i]);
			copy.mChildren[i]->SetActive(source.mChildren[i]->mIsActive);
		}
	}

	static void Register(Object &object)
	{
		for (const auto &component : object.mComponents)
			component->Register();
		for (Object *child : object.mChildren)
			Register(*child);
	}

	// Activates a scene as a whole, once all of its objects are there.
	static void Wake(Object &top)
	{
		top.mIsLive = true;
		std::vector<Ref<Component>> changed;
		for (Object *root : top.mChildren)
			root->CollectChanged(changed);
		Object::RunFirstCallbacks(changed);
	}

	static void Place(Object &copy, Object &parent)
	{
		copy.Attach(parent);
		if (!copy.IsTemplate())
			Register(copy);
		copy.UpdateLive();
	}

	// Calls OnDisabled in the whole tree, then OnDestroyed, and repeats this until the callbacks leave nothing new
	// behind.
	static void RunLastCallbacks(Object &top)
	{
		do {
			while (Disable(top) > 0) {
			}
		} while (EndComponents(top) > 0);
	}
	static int Disable(Object &object)
	{
		object.mIsDying = true;
		int calls = 0;
		for (std::size_t i = 0; i < object.mComponents.size(); i++) {
			if (!object.mComponents[i]->mIsRunning)
				continue;
			object.mComponents[i]->SetRunning(false);
			calls++;
		}
		for (std::size_t i = 0; i < object.mChildren.size(); i++)
			calls += Disable(*object.mChildren[i]);
		return calls;
	}
	static int EndComponents(Object &object)
	{
		// An object that a callback has just added to the tree is disabled first, in the next round.
		if (!object.mIsDying)
			return 0;
		int calls = 0;
		for (std::size_t i = 0; i < object.mComponents.size(); i++)
			if (!object.mComponents[i]->mIsRunning)
				calls += End(*object.mComponents[i]);
		for (std::size_t i = 0; i < object.mChildren.size(); i++)
			calls += EndComponents(*object.mChildren[i]);
		return calls;
	}
	static int End(Component &component)
	{
		if (std::exchange(component.mIsDestroyed, true))
			return 0;
		if (component.mIsCreated)
			Guard(&component, "being destroyed", [&] { component.OnDestroyed(); });
		return 1;
	}

	// Makes all handles to the tree null. The memory is freed at the end of the frame.
	static void Release(Object &object)
	{
		// Code that is still running on the object finds it empty.
		for (auto &component : std::exchange(object.mComponents, {}))
			Release(std::move(component));
		for (Object *child : object.mChildren)
			Release(*child);
		Retire(std::unique_ptr<Referable>(&object));
	}
	static void Release(std::unique_ptr<Component> component)
	{
		treeChanges++;
		component->CancelAllCalls();
		StopRoutines(*component);
		component->Unregister();
		Retire(std::move(component));
	}

	static void DestroyNow(Object &object)
	{
		if (object.mIsDying || object.mIsTop)
			return;
		object.Detach();
		RunLastCallbacks(object);
		Release(object);
	}

	static void DestroyNow(Component &component)
	{
		if (component.mIsDestroyed)
			return;
		Ref<Component> ref = component;
		component.mIsLeaving = true;
		component.SetRunning(false);
		End(component);
		// The component's last callbacks may have destroyed it, or all of its object.
		if (!ref)
			return;
		auto &siblings = component.mObject->mComponents;
		auto place = std::ranges::find(siblings, &component, [](const auto &sibling) { return sibling.get(); });
		std::unique_ptr<Component> taken = std::move(*place);
		siblings.erase(place);
		Release(std::move(taken));
	}

	static void EndScene(Object &top)
	{
		for (const Ref<Object> &object : std::vector(run.persistentObjects))
			if (object && !object->mIsDying && object->IsBelow(top))
				MoveToPersistent(*object);
		RunLastCallbacks(top);
		Release(top);
	}

	static void MoveToPersistent(Object &object) { object.SetParent(nullptr, true); }

	static void Start(Component &component)
	{
		if (!component.mIsRunning || std::exchange(component.mIsStarted, true))
			return;
		Ref<Component> ref = component;
		Guard(&component, "its start", [&] { component.OnStart(); });
		if (ref && component.mIsRunning)
			CallbackList::Add(component);
	}

	static void Mark(Object &object)
	{
		if (!std::exchange(object.mIsMarked, true))
			run.marked.emplace_back(object);
	}
	static void Mark(Component &component)
	{
		if (!std::exchange(component.mIsMarked, true))
			run.marked.emplace_back(component);
	}

	static Component *FirstActive(const Description &kind)
	{
		for (Component *component = kind.living.first; component; component = component->mNextLiving)
			if (component->mObject->mIsLive && !component->mObject->mIsDying &&
				World::TopOf(*component->mObject).mIsTop)
				return component;
		return nullptr;
	}

	static void CallAll(Object &object, const std::function<void(Component &)> &call)
	{
		if (!object.mIsLive)
			return;
		for (std::size_t i = 0; i < object.mComponents.size(); i++)
			if (object.mComponents[i]->mIsRunning)
				call(*object.mComponents[i]);
		for (std::size_t i = 0; i < object.mChildren.size(); i++)
			CallAll(*object.mChildren[i], call);
	}
	static void CallAllScenes(const std::function<void(Component &)> &call)
	{
		if (run.persistent)
			CallAll(*run.persistent, call);
		for (std::size_t i = 0; i < run.scenes.size(); i++)
			CallAll(*run.scenes[i].top, call);
	}

	static void Pause(Component &component, bool isPaused) { component.OnPause(isPaused); }
	static void Focus(Component &component, bool hasFocus) { component.OnFocus(hasFocus); }

	static Ref<Object> FindActive(const Object &top, std::string_view path, bool onlyFirstLevel)
	{
		std::string_view first = path.substr(0, path.find('/'));
		for (Object *child : top.mChildren) {
			if (!child->mIsActive)
				continue;
			if (child->mName == first)
				if (Ref<Object> found = FollowActive(*child, path))
					return found;
			if (!onlyFirstLevel)
				if (Ref<Object> found = FindActive(*child, path, false))
					return found;
		}
		return nullptr;
	}
	static Ref<Object> FollowActive(Object &object, std::string_view path)
	{
		std::size_t slash = path.find('/');
		if (slash == std::string_view::npos)
			return object;
		path.remove_prefix(slash + 1);
		std::string_view next = path.substr(0, path.find('/'));
		for (Object *child : object.mChildren)
			if (child->mIsActive && child->mName == next)
				if (Ref<Object> found = FollowActive(*child, path))
					return found;
		return nullptr;
	}
};

namespace {
Object &Persistent()
{
	if (!run.persistent)
		run.persistent = &Trees::NewTop("persistent", true);
	return *run.persistent;
}

Object &Home()
{
	if (!run.home) {
		run.scenes.push_back({"", &Trees::NewTop("scene", true)});
		run.home = run.scenes.back().top;
	}
	return *run.home;
}

void EndScenes()
{
	run.home = nullptr;
	while (!run.scenes.empty()) {
		Object *top = run.scenes.front().top;
		run.scenes.erase(run.scenes.begin());
		Trees::EndScene(*top);
	}
}

void EnterScene(const std::string &name, bool isAlone)
{
	std::vector<Ref<Object>> roots;
	if (sceneSource)
		Guard(nullptr, "loading a scene", [&] { roots = sceneSource(name); });
	if (roots.empty()) {
		LogError("there is no scene " + name);
		return;
	}
	if (isAlone)
		EndScenes();
	// The scene becomes active as a whole, so that every callback finds all of it.
	Object &top = Trees::NewTop("scene", false);
	run.scenes.push_back({name, &top});
	if (isAlone || !run.home)
		run.home = &top;
	for (const Ref<Object> &root : roots)
		Trees::Place(Trees::Clone(*root), top);
	Trees::Wake(top);
}

void CarryOut(const SceneRequest &request)
{
	if (request.kind != SceneRequest::Unload) {
		EnterScene(request.name, request.kind == SceneRequest::Alone);
		return;
	}
	auto scene = std::ranges::find(run.scenes, request.name, &Scene::name);
	if (scene == run.scenes.end())
		return;
	Object *top = scene->top;
	run.scenes.erase(scene);
	if (run.home == top)
		run.home = run.scenes.empty() ? nullptr : run.scenes.front().top;
	Trees::EndScene(*top);
}

void CarryOutRequests()
{
	// A scene's first callbacks may request other scenes. These requests wait for the next frame.
	for (const SceneRequest &request : std::exchange(run.requests, {}))
		CarryOut(request);
}

void RunStarts()
{
	for (std::size_t i = 0; i < run.starting.size(); i++)
		if (Component *component = run.starting[i].Get())
			Trees::Start(*component);
	run.starting.clear();
}

void RunFixedSteps()
{
	const double now = Time::Game();
	while ((run.fixedSteps + 1) * double(Time::FixedStep) <= now) {
		run.fixedSteps++;
		Clock::SetGame(run.fixedSteps * double(Time::FixedStep));
		CallbackList::Call(CallbackList::FixedStep);
	}
	Clock::SetGame(now);
}

void DestroyMarked()
{
	for (LateDestruction &late : run.late)
		if (late.due <= Time::Game())
			Destroy(late.object);
	std::erase_if(run.late, [](const LateDestruction &late) { return !late.object || late.due <= Time::Game(); });
	for (std::size_t i = 0; i < run.marked.size(); i++) {
		Referable *target = run.marked[i].Find();
		if (auto *object = dynamic_cast<Object *>(target))
			Trees::DestroyNow(*object);
		else if (auto *component = dynamic_cast<Component *>(target))
			Trees::DestroyNow(*component);
	}
	run.marked.clear();
}
}

Object &NewObject(std::string name)
{
	return Trees::New(std::move(name), Home());
}

Ref<Object> Copy(Ref<Object> source)
{
	if (!source)
		return nullptr;
	Object &copy = Trees::Clone(*source);
	Trees::Place(copy, Home());
	return copy;
}

Ref<Object> CopyInactive(Ref<Object> source)
{
	if (!source)
		return nullptr;
	Object &copy = Trees::Clone(*source);
	copy.SetActive(false);
	Trees::Place(copy, Home());
	return copy;
}

bool Renew(Object &copy, Object &source)
{
	if (!Trees::HasAllOf(copy, source))
		return false;
	copy.SetActive(false);
	Trees::Renew(copy, source);
	Trees::CopyFields(source);
	Trees::ForgetTwins(source);
	return true;
}

Ref<Object> AddChild(Object &parent, Ref<Object> source)
{
	if (!source)
		return nullptr;
	if (parent.IsExpired())
		throw NoneError("a child is added to " + parent.Name() + ", which has been destroyed");
	Object &copy = Trees::Clone(*source);
	copy.SetLocalPosition(Vec3(0));
	copy.SetLocalAngles(Vec3(0));
	copy.SetLocalScale(Vec3(1));
	copy.SetLayer(parent.GetLayer());
	copy.SetActive(true);
	Trees::Place(copy, parent);
	return copy;
}

void DestroyNow(Ref<Object> object)
{
	if (object)
		Trees::DestroyNow(*object);
}

void DestroyNow(Ref<Component> component)
{
	if (component)
		Trees::DestroyNow(*component);
}

void Destroy(Ref<Object> object)
{
	if (object)
		Trees::Mark(*object);
}

void Destroy(Ref<Component> component)
{
	if (component)
		Trees::Mark(*component);
}

void DestroyLater(Ref<Object> object, float seconds)
{
	run.late.push_back({object, Time::Game() + seconds});
}

Component *FindAnyComponent(const Description &kind)
{
	if (Component *component = Trees::FirstActive(kind))
		return component;
	for (const Description *derived : kind.Derived())
		if (Component *component = Trees::FirstActive(*derived))
			return component;
	return nullptr;
}

Ref<Object> FindObject(std::string_view path)
{
	bool isFromTop = path.starts_with('/');
	if (isFromTop)
		path.remove_prefix(1);
	for (const Scene &scene : run.scenes)
		if (Ref<Object> found = Trees::FindActive(*scene.top, path, isFromTop))
			return found;
	return run.persistent ? Trees::FindActive(*run.persistent, path, isFromTop) : nullptr;
}

void LoadScene(std::string_view name)
{
	run.requests.push_back({SceneRequest::Alone, std::string(name)});
}

void LoadSceneOnTop(std::string_view name)
{
	run.requests.push_back({SceneRequest::OnTop, std::string(name)});
}

void UnloadScene(std::string_view name)
{
	run.requests.push_back({SceneRequest::Unload, std::string(name)});
}

bool IsSceneLoaded(std::string_view name)
{
	return std::ranges::find(run.scenes, name, &Scene::name) != run.scenes.end();
}

void Quit()
{
	run.hasQuit = true;
}

void Object::SetPersistent()
{
	if (std::exchange(mIsPersistent, true))
		return;
	run.persistentObjects.emplace_back(this);
	if (mParent && mParent->mIsTop)
		SetParent(nullptr);
}

Object &World::TopOf(const Object &object)
{
	const Object *top = &object;
	while (top->mParent)
		top = top->mParent;
	return const_cast<Object &>(*top);
}

Object &World::TopFor(const Object &object)
{
	return object.mIsPersistent ? Persistent() : Home();
}

Object &World::Templates()
{
	if (!run.templates)
		run.templates = &Trees::NewTop("templates", false);
	return *run.templates;
}

Object &World::NewTemplate(std::string name)
{
	return Trees::New(std::move(name), Templates());
}

Object &World::CopyTemplate(Object &source, Ref<Object> parent)
{
	Object &copy = Trees::Clone(source);
	copy.Attach(parent ? *parent : Templates());
	return copy;
}

void World::SetSceneSource(SceneSource source)
{
	sceneSource = std::move(source);
}

void World::SetInput(std::function<void()> input)
{
	inputStep = std::move(input);
}

void World::SetDrawing(std::function<void()> draw)
{
	drawStep = std::move(draw);
}

void World::Frame(float seconds)
{
	Clock::Advance(seconds);
	RunMainQueue();
	if (inputStep)
		Guard(nullptr, "the input step", inputStep);
	RunStarts();
	RunFixedSteps();
	CallbackList::Call(CallbackList::Frame);
	timedCalls::RunDue();
	routines::RunDue();
	CallbackList::Call(CallbackList::Animate);
	CallbackList::Call(CallbackList::Late);
	DestroyMarked();
	if (drawStep)
		Guard(nullptr, "drawing", drawStep);
	routines::RunDue(true);
	CarryOutRequests();
	FreeRetired();
}

void World::ForEachTop(const std::function<void(Object &top)> &visit)
{
	if (run.persistent)
		visit(*run.persistent);
	for (const Scene &scene : run.scenes)
		visit(*scene.top);
}

bool World::HasQuit()
{
	return run.hasQuit;
}

void World::SetPaused(bool isPaused)
{
	Trees::CallAllScenes(
		[isPaused](Component &component) { Guard(&component, "pausing", [&] { Trees::Pause(component, isPaused); }); });
}

void World::SetFocus(bool hasFocus)
{
	Trees::CallAllScenes([hasFocus](Component &component) {
		Guard(&component, "a change of focus", [&] { Trees::Focus(component, hasFocus); });
	});
}

void World::End()
{
	EndScenes();
	for (Object *top : {std::exchange(run.persistent, nullptr), std::exchange(run.templates, nullptr)}) {
		if (!top)
			continue;
		Trees::RunLastCallbacks(*top);
		Trees::Release(*top);
	}
	// The last callbacks may have made new objects.
	EndScenes();
	timedCalls::Clear();
	routines::Clear();
	ClearMainQueue();
	FreeRetired();
	CallbackList::Clear();
	run = Run();
	Clock::Reset();
	for (const auto &reset : RunEndActions())
		reset();
}
