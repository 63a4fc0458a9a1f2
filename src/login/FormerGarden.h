#pragma once

#include "core/QVMonoSignleton.h"

struct EventArgs_BindAccountInfo;
enum class enClickType;

// Offers the player the garden that the server once did not know, as soon as the server knows it again.
class FormerGarden : public QVMonoSignleton<FormerGarden> {
protected:
	void OnCreated() override;

private:
	void HandleSignIn();
	void HandleQueryBindAccountEvent(const EventArgs_BindAccountInfo &event);
	void OnChoice(enClickType button);

	bool mHasAsked = false; // in this run
	bool mIsAsking = false;

	DESCRIBED(FormerGarden, Component)
};
