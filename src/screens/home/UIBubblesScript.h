#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

#include <vector>

class ActorAI;
class Curve;
class ParticleSystem;
class UITextureInfo;

// The reward bubble. Elements that the player gets while a window is open fly into a bubble over the screens, and the
// bubble drops onto the board when the window closes. Code that gives something says what, and from where:
//
//     ShopFactory::AddResource(awards, cell.GetObject().Position());
//
// The elements belong to the map from that moment on, and are saved with it; the bubble only shows them. In the
// functions below, `start` is a place in the world of the screens, and `end` the bubble's place below "PanelBubbles".
class UIBubblesScript : public Component {
public:
	static constexpr Vec3 BesideWindow{-411, 174, 0};

	static bool IsReady(); // whether there is a bubble, over a board that can take elements
	static void AddBubbles(
		int blockID, int num, Vec3 start, Vec3 end = BesideWindow, float fDelay = 0, bool isActivityBg = false);
	// Only shows elements that the server gives, as a row of the shop. With `isToServer` that row is bought here.
	static void AddBubbleItems(int iBlockID, int iShopID, int num, Vec3 start, Vec3 end = BesideWindow,
		float fDelay = 0, bool isActivityBg = false, bool isToServer = false);
	// Called by windows that close: drop the bubble onto the board now, or make it fly to the button that leads home.
	// Without such a call, the bubble drops once no window is open any more.
	static void DropMap();
	static void DropMainMap();
	// Drops elements at once, without a window.
	static void DropBubbles(int blockID, int num, Vec3 start);
	// Drops the bubble, and closes all windows.
	void DropMapAndClearUI();

protected:
	void OnFrame() override;

private:
	static Ref<UIBubblesScript> Find();
	Vec3 PlaceAtWindow() const;
	void Collect(int element, int count, Vec3 end, bool isActivityBg);
	void Fly(int element, Vec3 start, float delay);
	void HandleBuyTraMoveFinish(Object &icon);
	void ShowNewest();
	void DropToBoard();
	void DropToHome();
	void BeginDrop(Vec3 place, float scale, float seconds, const Curve &growth);
	void DropFinish();
	void OnDropScaleFinish();

	// Filled in by the template.
	Ref<Object> mBubbiesObj;                         // the bubble, which moves
	std::vector<Ref<UITextureInfo>> mBubbiesWidgets; // the newest first; icons fly to the first one and look like it
	Ref<Object> mTextureNormalBgObj;
	Ref<Object> mTextureActivityBgObj;
	Ref<ParticleSystem> mParticleSystemAddBubble;

	Ref<ActorAI> mBubble;          // the bubble on the board, hidden until the drop
	std::vector<int> mBlockIDList; // the elements that the bubble shows
	int mFlying = 0;
	bool isAnimationFinish = false; // whether an element has arrived in the bubble

	DESCRIBED(UIBubblesScript, Component)
};
