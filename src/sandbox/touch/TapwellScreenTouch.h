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

// Makes the whole screen one large button, for firing. Touches on the sticks do not count, except for short taps, which
// count only there. The button raises its events or, with `useBroadcast`, calls operations of `receiverObject` that are
// named as in MessageName.
class TapwellScreenTouch : public Component {
public:
	using Event = Multicast<const Gesture &>;
	static Event On_ScreenTouchDown, On_ScreenTouchPress, On_ScreenTouchUp, On_ScreenSimpleTapDown;

	bool enable = true, isActivated = true; // the button reacts only when both are set
	bool isSwipeIn = false;                 // whether a finger that came down elsewhere may press the button
	bool isSwipeOut = false;                // whether the button stays pressed while the finger is outside

	ButtonState State() const { return buttonState; }

	// The button's area is as large as the screen, moved by the offset. It is measured from the top left, in units of
	// the interface; y grows downwards, so `top` is the lower edge.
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
	int frame = 0; // touch events since the button was pressed

	DESCRIBED(TapwellScreenTouch, Component)
};
