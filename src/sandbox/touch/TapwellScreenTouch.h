#pragma once

#include "engine/Component.h"
#include "engine/FieldText.h"
#include "engine/Handler.h"
#include "engine/Math.h"
#include "engine/input/Gestures.h"

#include <string>

enum class ButtonState { Down, Press, Up, None };
enum class ScreenTouchAnchor { MiddleCenter };
enum class InteractionType { Event, Include };
enum class Broadcast { SendMessage, SendMessageUpwards, BroadcastMessage };
enum class MessageName { On_ScreenTouchDown, On_ScreenTouchPress, On_ScreenTouchUp, On_ScreenSimpleTap };

template <>
struct EnumNames<InteractionType> {
	static constexpr std::string_view names[] = {"Event", "Include"};
};
template <>
struct EnumNames<Broadcast> {
	static constexpr std::string_view names[] = {"SendMessage", "SendMessageUpwards", "BroadcastMessage"};
};

// Makes one large button of the screen, for firing; the sticks keep their own touches. Only short taps are reported the
// other way round: On_ScreenSimpleTap comes for those on a stick. It reports by its events, or to one object by
// messages, which are operations of that name.
class TapwellScreenTouch : public Component {
public:
	using Event = Multicast<const Gesture &>;
	static Event On_ScreenTouchDown, On_ScreenTouchPress, On_ScreenTouchUp, On_ScreenSimpleTapDown;

	bool enable = true, isActivated = true; // it reacts only with both
	bool isSwipeIn = false;                 // a finger that began elsewhere may press it
	bool isSwipeOut = false;                // it stays pressed while the finger is beside it

	ButtonState State() const { return buttonState; }

	// The area is as large as the screen, moved by the offset. It counts from the top left, in units of the screens,
	// down being the larger `top`.
	ScreenTouchAnchor Anchor() const { return anchor; }
	void SetAnchor(ScreenTouchAnchor newAnchor);
	Vec2 Offset() const { return offset; }
	void SetOffset(Vec2 newOffset);
	Vec2 Scale() const { return scale; }
	void SetScale(Vec2 newScale);
	void ComputeButtonAnchor(ScreenTouchAnchor anchor);
	const Rect &GetBtnRect() const { return screenTouchRect; }

	void RaiseEvent(MessageName msg, const Gesture &gesture);

protected:
	void OnStart() override;
	void OnEnabled() override;
	void OnDisabled() override;
	void OnFrame() override;

private:
	void On_TouchStart(const Gesture &gesture);
	void On_TouchDown(const Gesture &gesture);
	void On_TouchUp(const Gesture &gesture);
	void On_SampleTap(const Gesture &gesture);

	bool Reacts() const { return enable && isActivated; }
	bool Covers(const Gesture &gesture) const;
	void Press(const Gesture &gesture);
	std::string MessageOf(MessageName msg) const;
	void Send(const std::string &message);

	ButtonState buttonState = ButtonState::None;
	ScreenTouchAnchor anchor = ScreenTouchAnchor::MiddleCenter;
	Vec2 offset{0}, scale{1};
	InteractionType interaction = InteractionType::Event;
	bool useBroadcast = false;
	Ref<Object> receiverObject;
	Broadcast messageMode = Broadcast::SendMessage;
	bool useSpecificalMethod = false;
	std::string downMethodName, pressMethodName, upMethodName;
	Rect screenTouchRect;
	int screenTouchFingerIndex = -1;
	int frame = 0; // held events since the last down

	DESCRIBED(TapwellScreenTouch, Component)
};
