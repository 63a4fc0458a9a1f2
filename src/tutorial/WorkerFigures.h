#pragma once

#include "engine/Component.h"
#include "windows/HeldTasks.h"

#include <optional>
#include <vector>

// Makes bees on land that has just been opened introduce themselves, all in one talk. Then they begin to work as if the
// player had tapped them. GuideManager creates this component.
class WorkerFigures : public Component {
protected:
	void OnCreated() override;

private:
	void HandleWorkerAppearEvent(const Ref<Object> &figure);
	void PlayUnlockWorkerDialog();
	void UnlockWorkers();
	void CheckGuideOpenCloud();

	std::vector<Ref<Object>> m_unlockedWorker; // bees that wait for their talk
	std::optional<HeldTasks> mHeldTasks;       // holds back windows that open by themselves until the bees talk

	DESCRIBED(WorkerFigures, Component)
};
