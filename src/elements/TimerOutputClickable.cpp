#include "elements/TimerOutputClickable.h"

#include "board/PlayerMap.h"
#include "board/TileMapEdit.h"
#include "board/TileMapEditorManager.h"
#include "core/QVAudioSgl.h"
#include "elements/ElementFactory.h"
#include "engine/Object.h"
#include "ui/LocManager.h"
#include "ui/SampleTipsSgl.h"

#include <algorithm>

DESCRIBE(TimerOutputClickable)

void TimerOutputClickable::Init()
{
	Listen(EVENT_CLICK_BLOCK_CONFIRM_OK, Bind<&TimerOutputClickable::HandleClickBlockConfirmOkEvent>(this));
	m_ProbableOutputElements = ReadWeightedGroups(Row().mElementClickGet);
	const float interval = Row().mElementClickGetInterval * 0.001f;
	const Cell cell = Self().area.anchor;
	if (interval > 1)
		m_Progress = TileMapEditorManager::instance->GetMap()->timers.CreateProgress(
			interval, cell.x, cell.y, Progress::TimedProducer);
	else
		MakeReady();
}

// It was drawn once and for all, also when a part of it has been handed out in an earlier session.
void TimerOutputClickable::MakeReady()
{
	mIsReady = true;
	const auto &outputs = TileMapEditorManager::instance->GetMap()->outputs;
	if (const auto begun = outputs.find(Self().id); begun != outputs.end()) {
		m_OutputElementList = begun->second.elements;
		m_OutputIndex = begun->second.index;
		return;
	}
	for (int element : DrawGroup(m_ProbableOutputElements))
		if (const int drawn = RandomFromBlockIdPool(element))
			m_OutputElementList.push_back(drawn);
}

int TimerOutputClickable::NextElement() const
{
	return m_OutputIndex < int(m_OutputElementList.size()) ? m_OutputElementList[m_OutputIndex] : 0;
}

void TimerOutputClickable::OnFrame()
{
	if (!m_Hint && !m_Progress && !mIsReady)
		return;
	const bool isDragged = IsDragged();
	if (m_Hint)
		m_Hint->SetActive(!isDragged);
	if (!isDragged && m_Progress && m_Progress->IsEnd()) {
		TileMapEditorManager::instance->GetMap()->timers.RemoveProgress(m_Progress);
		MakeReady();
	}
	const bool isOrder = ElementFactory::GetInstance().isOrderElement(ElementId());
	if (!m_Hint && mIsReady && Row().mShowConfirmMenu <= 0 && !isOrder)
		CreateHint(NextElement(), ElementFactory::GetInstance().isElementShopID(ElementId()) ? eOM_Hook : eHT_Normal);
}

bool TimerOutputClickable::OnClickTrigger()
{
	if (!mIsReady)
		return false;
	if (Row().mShowConfirmMenu <= 0 || m_OutputIndex > 0)
		return HandOut();
	GlobalEventManager::GetInstance().SetEvent(
		EVENT_CLICK_BLOCK_CONFIRM, EventArgs_ClickBlockConfirm{GetObject(), ProbableOutputBlockId()});
	return false;
}

void TimerOutputClickable::HandleClickBlockConfirmOkEvent(int, const Value &block)
{
	if (IsSelf(block) && mIsReady && HandOut())
		TriggerAfterClick();
}

// Each element once.
std::vector<int> TimerOutputClickable::ProbableOutputBlockId() const
{
	std::vector<int> probable;
	for (const WeightedGroup &group : m_ProbableOutputElements)
		for (int element : group.elements)
			for (int one : RandomListBlockIdPool(element))
				if (!std::ranges::count(probable, one))
					probable.push_back(one);
	return probable;
}

// True when all of it lies on the board.
bool TimerOutputClickable::HandOut()
{
	const Ref<TileMapEditorManager> manager = TileMapEditorManager::instance;
	const int before = m_OutputIndex;
	PlayCombineEffect(GetObject());
	// The goods of an order stay together.
	const bool isWhole =
		ElementFactory::GetInstance().isOrderElement(ElementId())
			? manager->Elements()->CreateBlocksAround(m_OutputElementList, Self().area.anchor, {.source = GetObject()})
			: manager->Elements()->CreateBlocksAround2(m_OutputElementList, m_OutputIndex, GetObject());
	if (!isWhole && m_OutputIndex == before)
		SampleTipsSgl::Open(LocManager::GetInstance().GetText(enLanguage::KEY_STR_382), TipsType::Warn);
	if (m_OutputIndex != before)
		RemoveHint();
	auto &outputs = manager->GetMap()->outputs;
	if (!isWhole) {
		if (m_OutputIndex > 0)
			outputs[Self().id] = {m_OutputElementList, m_OutputIndex};
		return false;
	}
	outputs.erase(Self().id);
	mIsReady = false;
	if (ElementFactory::GetInstance().isElementShopID(ElementId())) {
		ElementFactory::DeleteOrder(ElementId());
		BoardCounters::GetInstance().Add(eP_OrderMadeCount, 1);
	}
	ReportDayTask(Row().mClickGetDayTaskType);
	TileMapEditorManager::playerArchiveAdd(Row().mClickGetArchiveType);
	QVAudioSgl::GetInstance().PlayUISoundEffect(Row().mSFX_Output);
	return true;
}
