#include "engine/Routine.h"
#include "engine/Time.h"
#include "engine/World.h"

#include <gmock/gmock.h>

#include <map>

// Whatever a callback does to the objects around it, the life of every component keeps to its rules. Each case below
// is one deed in one callback.

class Liver;

namespace {
using Deed = std::function<void(Liver &)>;

std::string guilty; // the callback that does the deed
Deed deed;
int births;
std::map<int, std::string> lives; // what each component has gone through, one letter a callback
}

class Liver : public Component {
public:
	bool isActor = false; // whether this component does the deed
	Ref<Liver> neighbour;
	const int number = ++births;

	void Live(char letter, std::string_view callback)
	{
		lives[number] += letter;
		if (!isActor || callback != guilty)
			return;
		std::exchange(deed, [](Liver &) {})(*this);
		// The deed may have destroyed this component. Its code must still find its own fields, and can do no harm.

		CallLater<&Liver::Tick>(0);
		GetObject().Get<Liver>();
		GetObject().FindInTree("leaf");
		GetObject().SetActive(GetObject().IsActive());
		GetObject().SetLocalPosition({1, 2, 3});
		SetEnabled(IsEnabled());
	}
	void Tick() { Live('t', "timed call"); }
	Routine Wander()
	{
		co_await NextFrame();
		Live('r', "routine");
	}

protected:
	void OnCreated() override { Live('C', "created"); }
	void OnEnabled() override
	{
		Live('+', "enabled");
		CallLater<&Liver::Tick>(0);
		Wander();
	}
	void OnDisabled() override { Live('-', "disabled"); }
	void OnStart() override { Live('S', "start"); }
	void OnFrame() override { Live('f', "frame"); }
	void OnFixedStep() override { Live('x', "fixed step"); }
	void OnAnimate() override { Live('a', "animate"); }
	void OnLate() override { Live('l', "late"); }
	void OnDestroyed() override { Live('D', "destroyed"); }

	DESCRIBED(Liver, Component)
};
DESCRIBE(Liver, isActor, neighbour)

namespace {
// Checks the life of a component: it is created once, then enabled and disabled by turns. The callbacks of the frame
// come only while it is enabled and has started. At the end it is destroyed, and nothing comes after that.
testing::AssertionResult IsWhole(const std::string &life)
{
	bool isOn = false, hasStarted = false, isOver = false;
	auto wrong = [&life](const char *what) { return testing::AssertionFailure() << what << " in " << life; };
	for (std::size_t i = 0; i < life.size(); i++) {
		const char letter = life[i];
		if (isOver)
			return wrong("something after the end");
		if ((letter == 'C') != (i == 0))
			return wrong("created at the wrong moment");
		if ((letter == '+' && isOn) || (letter == '-' && !isOn))
			return wrong("enabled or disabled twice");
		if (letter == '+' || letter == '-')
			isOn = letter == '+';
		if (letter == 'S' && (hasStarted || !isOn))
			return wrong("a start at the wrong moment");
		hasStarted |= letter == 'S';
		if (std::string("fxal").find(letter) != std::string::npos && !(isOn && hasStarted))
			return wrong("a frame's callback at the wrong moment");
		if (letter == 'D' && isOn)
			return wrong("destroyed while enabled");
		isOver = letter == 'D';
	}
	return isOver || life.empty() ? testing::AssertionSuccess() : wrong("no end");
}

Object &Own(Liver &who)
{
	return who.GetObject();
}

void MakeChild(Liver &who)
{
	Object &child = NewObject("new");
	child.SetParent(Own(who));
	child.Add<Liver>();
}

const std::pair<const char *, Deed> deeds[] = {
	{"ends itself", [](Liver &who) { DestroyNow(Ref<Component>(who)); }},
	{"ends its object", [](Liver &who) { DestroyNow(Own(who)); }},
	{"ends its parent", [](Liver &who) { DestroyNow(Own(who).Parent()); }},
	{"ends its child", [](Liver &who) { DestroyNow(Own(who).Find("leaf")); }},
	{"ends a component before it", [](Liver &who) { DestroyNow(Ref<Component>(Own(who).Get<Liver>())); }},
	{"ends its neighbour", [](Liver &who) { DestroyNow(Ref<Component>(who.neighbour)); }},
	{"ends all, then itself again",
		[](Liver &who) {
			DestroyNow(Own(who).Root());
			DestroyNow(Own(who));
			DestroyNow(Ref<Component>(who));
			Destroy(Own(who));
		}},
	{"marks itself", [](Liver &who) { Destroy(Ref<Component>(who)); }},
	{"marks its parent", [](Liver &who) { Destroy(Own(who).Parent()); }},
	{"hides its object", [](Liver &who) { Own(who).SetActive(false); }},
	{"hides its parent and shows it",
		[](Liver &who) {
			Ref<Object> parent = Own(who).Parent();
			if (!parent)
				return;
			parent->SetActive(false);
			parent->SetActive(true);
		}},
	{"shows what is hidden", [](Liver &who) { Own(who).Root()->FindInTree("hidden")->SetActive(true); }},
	{"turns itself off", [](Liver &who) { who.SetEnabled(false); }},
	{"turns itself off and on",
		[](Liver &who) {
			who.SetEnabled(false);
			who.SetEnabled(true);
		}},
	{"adds a component", [](Liver &who) { Own(who).Add<Liver>(); }},
	{"adds a component to its parent",
		[](Liver &who) {
			if (Ref<Object> parent = Own(who).Parent())
				parent->Add<Liver>();
		}},
	{"adds a child", &MakeChild},
	{"ends its object and adds to it",
		[](Liver &who) {
			DestroyNow(Own(who));
			MakeChild(who);
			if (!Own(who).IsExpired())
				return; // the object was being destroyed already
			EXPECT_THROW(Own(who).Add<Liver>(), NoneError);
			EXPECT_THROW(AddChild(Own(who), World::NewTemplate("late")), NoneError);
		}},
	{"moves away", [](Liver &who) { Own(who).SetParent(nullptr); }},
	{"sends its child away",
		[](Liver &who) {
			if (Ref<Object> child = Own(who).Find("leaf"))
				child->SetParent(nullptr);
		}},
	{"copies all", [](Liver &who) { Copy(Own(who).Root()); }},
	{"stays when scenes go", [](Liver &who) { Own(who).SetPersistent(); }},
	{"asks for another scene", [](Liver &) { LoadScene("next"); }},
	{"fails", [](Liver &) { throw std::runtime_error("on purpose"); }},
};

Liver &AddTo(Object &object)
{
	return object.Add<Liver>();
}

// Returns a template: a root, below it an object with three components of which the second one acts, and below that
// object a visible and a hidden one.
Object &MakeTemplate()
{
	Object &root = World::NewTemplate("root"), &middle = World::NewTemplate("middle");
	Object &leaf = World::NewTemplate("leaf"), &hidden = World::NewTemplate("hidden");
	middle.SetParent(root);
	leaf.SetParent(middle);
	hidden.SetParent(middle);
	hidden.SetActive(false);
	AddTo(root);
	AddTo(middle);
	Liver &actor = AddTo(middle);
	actor.isActor = true;
	actor.neighbour = AddTo(middle);
	AddTo(leaf);
	AddTo(hidden);
	return root;
}
}

class LifeCycle : public testing::TestWithParam<const char *> {};

INSTANTIATE_TEST_SUITE_P(Callbacks, LifeCycle,
	testing::Values("created", "enabled", "start", "frame", "fixed step", "timed call", "routine", "animate", "late",
		"disabled", "destroyed"),
	[](const auto &info) {
		std::string name = info.param;
		std::erase(name, ' ');
		return name;
	});

TEST_P(LifeCycle, IsWholeWhateverACallbackDoes)
{
	for (std::size_t i = 0; i < 2 * std::size(deeds); i++) {
		const auto &[name, wanted] = deeds[i / 2];
		const bool isAlone = i % 2; // the acting component is destroyed alone, before its object
		SCOPED_TRACE(name);
		lives.clear();
		guilty = GetParam();
		deed = wanted;
		Object &source = MakeTemplate();
		World::SetSceneSource([&source](std::string_view) { return std::vector<Ref<Object>>{source}; });
		Ref<Object> copy = Copy(source);
		for (int frame = 0; frame < 3; frame++)
			World::Frame(0.025f);
		if (isAlone && copy)
			for (const Ref<Liver> &liver : copy->GetAllBelow<Liver>())
				if (liver && liver->isActor)
					DestroyNow(Ref<Component>(liver));
		World::Frame(0.025f);
		Destroy(copy);
		World::Frame(0.025f);
		World::End();
		for (const auto &[number, life] : lives)
			EXPECT_TRUE(IsWhole(life)) << "component " << number;
		EXPECT_GE(lives.size(), 3u);
	}
	World::SetSceneSource(nullptr);
}
