#include "garden/ProgressManager.h"

#include "core/ServerClock.h"
#include "records/gs_board.h"

#include <algorithm>

namespace {
std::int64_t Milliseconds(float seconds)
{
	return std::int64_t(double(seconds) * 1000);
}

// A damaged garden may hold anything. A countdown with numbers that cannot be times is left out, and restarts.
bool IsTime(const GSProto::stProgress &record)
{
	constexpr std::uint64_t Never = 1ull << 50; // in milliseconds some 35,000 years
	return record.iStartTimeMS < Never && record.iEndTimeMS < Never && record.fDuration >= 0 &&
		   record.fDuration < Never;
}
}

float Progress::LeftTime() const
{
	return std::max<std::int64_t>(0, m_EndTime - ServerClock::GetServerTimeMs()) * 0.001f;
}

void Progress::Restart()
{
	m_StartTime = ServerClock::GetServerTimeMs();
	m_EndTime = m_StartTime + Milliseconds(m_Duration);
	mKeeper->onChange();
}

void Progress::Continue()
{
	m_StartTime = m_EndTime;
	m_EndTime += Milliseconds(m_Duration);
	mKeeper->onChange();
}

void Progress::ReduceTime(float seconds)
{
	m_EndTime = std::max(m_EndTime - Milliseconds(seconds), std::min(m_EndTime, ServerClock::GetServerTimeMs()));
	mKeeper->onChange();
}

void Progress::End()
{
	m_EndTime = ServerClock::GetServerTimeMs();
	mKeeper->onChange();
}

Ref<Progress> ProgressManager::CreateProgress(float duration, int x, int y, int type)
{
	const PieceId piece = type == Progress::EnergyRecovery ? 0 : mBoard.AnchoredAt({x, y});
	Owned<Progress> &progress = m_AllProgress[{piece, type}];
	if (progress && progress->mIsWaiting) {
		progress->mIsWaiting = false;
		return progress.get();
	}
	progress = MakeOwned<Progress>();
	progress->mKeeper = this;
	progress->m_Duration = duration;
	progress->Restart();
	return progress.get();
}

void ProgressManager::RemoveProgress(const Ref<Progress> &progress)
{
	if (std::erase_if(
			m_AllProgress, [&](const auto &entry) { return progress && entry.second.get() == progress.Get(); }))
		onChange();
}

void ProgressManager::TickTimeOutputLapses(float seconds)
{
	for (const auto &[key, progress] : m_AllProgress)
		if (key.second == Progress::TimedProducer)
			progress->ReduceTime(seconds);
}

void ProgressManager::SetBack(std::int64_t milliseconds)
{
	for (const auto &[key, progress] : m_AllProgress) {
		progress->m_StartTime -= milliseconds;
		progress->m_EndTime -= milliseconds;
	}
	onChange();
}

bool ProgressManager::Load(const std::vector<RecordRef<GSProto::stProgress>> &records)
{
	bool isSetBack = false;
	for (const auto &record : records) {
		const PieceId piece =
			record->iType == Progress::EnergyRecovery ? 0 : mBoard.AnchoredAt({record->iTileX, record->iTileY});
		if ((!piece && record->iType != Progress::EnergyRecovery) || !IsTime(*record))
			continue;
		Owned<Progress> &progress = m_AllProgress[{piece, record->iType}] = MakeOwned<Progress>();
		progress->mKeeper = this;
		// The computer's clock may have been set back meanwhile. The countdown moves with it, so that it takes no
		// longer.
		const std::int64_t ahead =
			std::max<std::int64_t>(0, std::int64_t(record->iStartTimeMS) - ServerClock::GetServerTimeMs());
		progress->m_StartTime = std::int64_t(record->iStartTimeMS) - ahead;
		progress->m_EndTime = std::int64_t(record->iEndTimeMS) - ahead;
		progress->m_Duration = record->fDuration;
		progress->mIsWaiting = true;
		isSetBack |= ahead > 0;
	}
	return isSetBack;
}

GSProto::stGameRecord ProgressManager::GetProgressList()
{
	std::erase_if(m_AllProgress, [this](const auto &entry) {
		const PieceId piece = entry.first.first;
		return piece && !mBoard.Find(piece);
	});
	GSProto::stGameRecord list{.iTimeMilliseconds = std::uint64_t(ServerClock::GetServerTimeMs())};
	for (const auto &[key, progress] : m_AllProgress) {
		const Cell cell = key.first ? mBoard.Find(key.first)->area.anchor : Cell();
		list.lstProgress.push_back(GSProto::stProgress{.iType = key.second,
			.iTileX = cell.x,
			.iTileY = cell.y,
			.iStartTimeMS = std::uint64_t(progress->m_StartTime),
			.iEndTimeMS = std::uint64_t(progress->m_EndTime),
			.fDuration = progress->m_Duration});
	}
	return list;
}
