#pragma once

#include "engine/Component.h"
#include "engine/Handler.h"
#include "tutorial/GuideFactory.h"
#include "windows/HeldTasks.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

class UITextureInfo;

// People who talk: one at each side, and what they say, line by line. A tap goes on. The handler of a talk is called
// exactly once, even when the overlay closes in the middle of it. Queued windows wait until the talk is over.
class RoleDialogScript : public Component {
public:
	using OnRoleDialogFinish = Handler<int>; // gets the tutorial that the talk belongs to

	// The talk cannot end earlier than fWaitTime seconds after its begin: its last line stays until then.
	void Open(int guide, int dialogId, const OnRoleDialogFinish &finish, float fWaitTime);
	void Open(int guide, const std::string &text, const OnRoleDialogFinish &finish, float fWaitTime);

	// Shows the next line, or ends the talk.
	void DialogTalkRefresh();
	void OnSkipClick();
	void FinishRoleDialog(); // calls the handler now

protected:
	void OnFrame() override;
	void OnDisabled() override;
	void OnDestroyed() override;

private:
	void Begin(int guide, std::vector<DialogData> lines, const OnRoleDialogFinish &finish, float fWaitTime);
	void ShowLine(const DialogData &line);
	void RoleTextureDraw(const std::string &left, const std::string &right, int side);
	void SetRole(const std::string &name, UITextureInfo &portrait);
	void ShowFigure(std::string_view figure, std::string_view animation, Object &portrait);
	static void RoleTextureAnimation(bool isActive, UITextureInfo &portrait);
	void EndAnimation() { isAnimationing = false; }
	void OnCloseClick();

	// Filled in by the template. Each frame has a "RichText", and a "LabelName" where there is room for one.
	Ref<UITextureInfo> mTextureLeftInfo;
	Ref<UITextureInfo> mTextureRightInfo;
	Ref<Object> mLeftTalkObj;
	Ref<Object> mRightTalkObj;
	Ref<Object> mShopTalkObj;

	OnRoleDialogFinish mOnRoleDialog;
	int mIndex = 0; // the index of the next line
	std::vector<DialogData> mEventActionList;
	int mGuide = 0;
	float fTime = 0;
	bool isAnimationing = false; // somebody enters with an animation that a tap must not interrupt
	bool isExiting = false;
	std::optional<HeldTasks> mHeldTasks;

	DESCRIBED(RoleDialogScript, Component)
};
