#pragma once

#include "engine/Component.h"
#include "windows/HeldTasks.h"

#include <optional>
#include <vector>

// Bees that stand on land which has just been opened. They introduce themselves, all in one talk, and then come to work
// as if the player had tapped them. Part of the tutorials' manager.
class WorkerFigures : public Component {
protected:
	void OnCreated() override;

private:
	void HandleWorkerAppearEvent(const Ref<Object> &figure);
	void PlayUnlockWorkerDialog();
	void UnlockWorkers();
	void CheckGuideOpenCloud();

	std::vector<Ref<Object>> m_unlockedWorker; // those that wait for their talk
	std::optional<HeldTasks> mHeldTasks;       // the praise for the land comes after the talk

	DESCRIBED(WorkerFigures, Component)
};
