#include "engine/Time.h"
#include "engine/WorldSprite.h"
#include "engine/motion/Tweens.h"
#include "engine/ui/Widget.h"
#include "support/Scene.h"

#include <gtest/gtest.h>

// Counts its calls.
class TweenListener : public Component {
public:
	int heard = 0;
	void Hear() { heard++; }

	DESCRIBED(TweenListener, Component)
};
DESCRIBE(TweenListener, Hear)

class TweenTest : public testing::Test {
protected:
	void TearDown() override { World::End(); }

	static void Pass(int tenths)
	{
		for (int i = 0; i < tenths; i++)
			World::Frame(0.1f);
	}

	// Adds a tween that goes from 0 to 10 along x in one second.
	template <class Kind = PositionTween>
	Kind &Slide()
	{
		Kind &tween = object->Add<Kind>();
		tween.from = Vec3(0);
		tween.to = Vec3(10, 0, 0);
		tween.AddFinishHandler([this] { finished++; });
		return tween;
	}
	float X() const { return object->LocalPosition().x; }

	Ref<Object> object = NewObject("thing");
	int finished = 0;
};

TEST(Curve, GoesSmoothlyThroughItsKeys)
{
	const Curve curve = {{0, 0}, {0.5f, 1.2f}, {1, 1}};
	EXPECT_EQ(curve.At(-1), 0);
	EXPECT_EQ(curve.At(0.5f), 1.2f);
	EXPECT_EQ(curve.At(3), 1);
	EXPECT_FLOAT_EQ(curve.At(0.25f), 0.6f);
	EXPECT_LT(curve.At(0.05f), 0.05f); // the curve starts flat
	EXPECT_FLOAT_EQ(Curve::Straight({{0, 0}, {1, 1}}).At(0.05f), 0.05f);
	EXPECT_EQ(Curve().At(1), 0);

	// Two keys at one moment are a jump.
	const Curve jump = {{0, 1}, {1, 1}, {1, 5}, {2, 5}};
	EXPECT_FLOAT_EQ(jump.At(0.99f), 1);
	EXPECT_EQ(jump.At(1), 5);
}

TEST(Curve, IsReadFromText)
{
	const std::vector<Curve> place = ReadCurves("straight 0:0,1 0.5:-1.5,2  2:1,3");
	ASSERT_EQ(place.size(), 2u);
	EXPECT_EQ(place[0].At(0.5f), -1.5f);
	EXPECT_EQ(place[0].At(0.25f), -0.75f);
	EXPECT_EQ(place[1].At(9), 3);
	EXPECT_EQ(ReadCurves("0:#ff000080")[3].At(0), 128 / 255.0f);
	EXPECT_EQ(ReadCurves("steps 0:no 1:yes")[0].At(0.9f), 0);
}

TEST_F(TweenTest, RunsOnceAndTellsThatItHasFinished)
{
	PositionTween &tween = Slide();
	tween.Restart();
	Pass(5);
	EXPECT_FLOAT_EQ(X(), 5);
	EXPECT_TRUE(tween.IsEnabled());
	EXPECT_EQ(finished, 0);
	Pass(5);
	EXPECT_EQ(X(), 10);
	EXPECT_FALSE(tween.IsEnabled());
	object->SetLocalPosition(Vec3(3, 0, 0));
	Pass(5);
	EXPECT_EQ(X(), 3);
	EXPECT_EQ(finished, 1);
}

TEST_F(TweenTest, AFinishHandlerMayStartItAgainOrEndItsObject)
{
	PositionTween &tween = Slide();
	tween.SetFinishHandler([&] {
		EXPECT_FALSE(tween.IsEnabled());
		if (++finished < 3)
			tween.Restart();
		else
			DestroyNow(object);
	});
	tween.Restart();
	Pass(10);
	EXPECT_EQ(finished, 1);
	EXPECT_TRUE(tween.IsEnabled());
	EXPECT_EQ(X(), 0); // the new run begins in the same frame
	Pass(20);
	EXPECT_EQ(finished, 3);
	EXPECT_FALSE(object);
}

TEST_F(TweenTest, AReplacedFinishHandlerDoesNotHearOfTheEarlierRun)
{
	PositionTween &tween = Slide();
	tween.Restart();
	Pass(5);
	int other = 0;
	tween.SetFinishHandler([&] { other++; });
	tween.Restart();
	Pass(20);
	EXPECT_EQ(finished, 0);
	EXPECT_EQ(other, 1);
}

TEST_F(TweenTest, WritesNothingDuringItsDelayWhichGoesOnWhileItsObjectIsOff)
{
	PositionTween &tween = Slide();
	object->SetLocalPosition(Vec3(7, 0, 0));
	object->SetActive(false);
	tween.delay = 0.3f;
	tween.PlayForward();
	Pass(2);
	object->SetActive(true);
	Pass(1);
	EXPECT_EQ(X(), 0); // the delay is over now
	Pass(1);
	EXPECT_FLOAT_EQ(X(), 1);

	// After the delay, the tween pauses while its object is inactive.
	object->SetActive(false);
	Pass(5);
	object->SetActive(true);
	EXPECT_FLOAT_EQ(X(), 1);
	Pass(1);
	EXPECT_FLOAT_EQ(X(), 2);

	tween.ResetToStart();
	object->SetLocalPosition(Vec3(7, 0, 0));
	tween.PlayForward();
	Pass(2);
	EXPECT_EQ(X(), 7);
}

TEST_F(TweenTest, ADelayAlsoCountsFromBeingEnabledForTheFirstTime)
{
	PositionTween &tween = Slide();
	tween.SetEnabled(false);
	tween.delay = 0.2f;
	Pass(5);
	tween.SetEnabled(true);
	object->SetLocalPosition(Vec3(7, 0, 0));
	Pass(1);
	EXPECT_EQ(X(), 7);
	Pass(2);
	EXPECT_FLOAT_EQ(X(), 1);
	// When it is enabled again, the tween goes on where it was.
	tween.SetEnabled(false);
	Pass(5);
	tween.SetEnabled(true);
	Pass(1);
	EXPECT_FLOAT_EQ(X(), 2);
}

TEST_F(TweenTest, ValuesSetBeforeThePlayCallHold)
{
	PositionTween &tween = Slide();
	tween.Restart();
	Pass(3);
	tween.ResetToStart();
	EXPECT_EQ(X(), 0);
	tween.from = Vec3(20, 0, 0);
	tween.to = Vec3(40, 0, 0);
	tween.duration = 0.2f;
	tween.delay = 0.1f;
	tween.PlayForward();
	EXPECT_EQ(X(), 0);
	Pass(2);
	EXPECT_FLOAT_EQ(X(), 30);
	Pass(1);
	EXPECT_EQ(X(), 40);
}

TEST_F(TweenTest, GoesBackToItsStartFromWhereverItIs)
{
	PositionTween &tween = Slide();
	tween.PlayForward();
	Pass(4);
	tween.PlayReverse();
	Pass(3);
	EXPECT_FLOAT_EQ(X(), 1);
	Pass(1);
	EXPECT_EQ(X(), 0);
	EXPECT_FALSE(tween.IsEnabled());
	EXPECT_EQ(finished, 1);
}

TEST_F(TweenTest, JumpsToTheEndWhenItTakesNoTime)
{
	PositionTween &tween = Slide();
	tween.duration = 0;
	tween.PlayForward();
	EXPECT_EQ(X(), 10);
	EXPECT_EQ(finished, 0); // handlers are never called inside PlayForward
	Pass(2);
	EXPECT_EQ(finished, 1);
	EXPECT_FALSE(tween.IsEnabled());
}

TEST_F(TweenTest, LoopsAndGoesBackAndForthInFramesOfAnyLength)
{
	PositionTween &tween = Slide();
	tween.style = TweenStyle::Loop;
	tween.PlayForward();
	World::Frame(0.5f);
	World::Frame(2.25f);
	EXPECT_FLOAT_EQ(X(), 7.5f);

	tween.style = TweenStyle::BackAndForth;
	tween.Restart();
	World::Frame(1.25f);
	EXPECT_FLOAT_EQ(X(), 7.5f);
	World::Frame(0.5f);
	EXPECT_FLOAT_EQ(X(), 2.5f);
	World::Frame(0.5f);
	EXPECT_FLOAT_EQ(X(), 2.5f);
	World::Frame(4);
	EXPECT_FLOAT_EQ(X(), 2.5f);
	World::Frame(0.25f);
	EXPECT_FLOAT_EQ(X(), 5);
	EXPECT_EQ(finished, 0);
}

TEST_F(TweenTest, ACurveMayLeaveTheWay)
{
	PositionTween &tween = Slide();
	tween.curve = {{0, 0}, {0.5f, 1.5f}, {1, 0}};
	tween.method = TweenMethod::EaseInOut;
	tween.PlayForward();
	Pass(5);
	EXPECT_NEAR(X(), 15, 0.001f);
	Pass(5);
	EXPECT_EQ(X(), 0);
}

TEST_F(TweenTest, IsGoneWithTheCallThatRemovesIt)
{
	Slide();
	object->Get<PositionTween>()->PlayForward();
	Pass(4);
	Destroy(object->Get<PositionTween>());
	EXPECT_FALSE(object->Get<PositionTween>());
	Destroy(Slide<WorldPositionTween>());
	EXPECT_FALSE(object->Get<Tween>());
	Pass(10);
	EXPECT_FLOAT_EQ(X(), 4);
	EXPECT_EQ(finished, 0);
}

TEST_F(TweenTest, ATemplateSaysWhatToCallAtTheEnd)
{
	Ref<Object> thing = MakeScene(R"(
object thing
	TweenListener
	ScaleTween
		to = 2 2 2
		duration = 0.2
		method = ease-out
		finished = [TweenListener.Hear, PositionTween.Restart]
	PositionTween
		enabled = no
		to = 1 0 0
		delay = 0.1
		style = back-and-forth
)");
	Pass(3);
	EXPECT_EQ(thing->LocalScale(), Vec3(2));
	EXPECT_EQ(thing->Get<TweenListener>()->heard, 1);
	EXPECT_TRUE(thing->Get<PositionTween>()->IsEnabled());
	// A handler that is set by code replaces those of the template.
	thing->Get<ScaleTween>()->SetFinishHandler([this] { finished++; });
	thing->Get<ScaleTween>()->Restart();
	Pass(3);
	EXPECT_EQ(thing->Get<TweenListener>()->heard, 1);
	EXPECT_EQ(finished, 1);
}

TEST_F(TweenTest, MovesOnWhileTheGameStandsStill)
{
	Slide().PlayForward();
	Time::SetScale(0);
	Pass(5);
	EXPECT_FLOAT_EQ(X(), 5);
}

TEST_F(TweenTest, TheKindsChangeWhatTheyAreNamedFor)
{
	object->SetParent(NewObject("parent"));
	object->Parent()->SetLocalPosition(Vec3(5, 0, 0));
	WorldPositionTween &position = Slide<WorldPositionTween>();
	position.SetStartToCurrentValue();
	EXPECT_EQ(position.from, Vec3(5, 0, 0));
	position.SetCurrentValueToEnd();
	EXPECT_EQ(X(), 5);

	auto &rotation = object->Add<RotationTween>();
	rotation.to = Vec3(0, 0, -1080);
	rotation.PlayForward();
	Pass(5);
	EXPECT_FLOAT_EQ(object->LocalAngles().z, -540);

	// Whatever has a colour can be faded.
	auto &alpha = object->Add<AlphaTween>();
	alpha.SetCurrentValueToStart();
	auto &sprite = object->Add<WorldSprite>();
	sprite.color = {0.5f, 1, 1, 1};
	alpha.to = 0.25f;
	alpha.SetCurrentValueToEnd();
	EXPECT_EQ(sprite.color, (Color{0.5f, 1, 1, 0.25f}));
	Ref<Object> other = NewObject("other");
	other->Add<Widget>();
	auto &color = other->Add<ColorTween>();
	color.to = {0, 0, 0, 0};
	color.duration = 0.2f;
	color.PlayForward();
	Pass(1);
	EXPECT_EQ(other->Get<Widget>()->color, (Color{0.5f, 0.5f, 0.5f, 0.5f}));
}
