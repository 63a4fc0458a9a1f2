#include "tutorial/GuideFactory.h"

#include "config/TableOwnerMaking.h"
#include "core/NumberLists.h"

template class TableOwner<GuideFactory>;

void GuideFactory::Initlize()
{
	LoadTables(mGuideDialogDic, mGuideDialogSentenceDic);
}

std::vector<DialogData> GuideFactory::GetGuideDialogSentenceList(int dialogId) const
{
	std::vector<DialogData> lines;
	const auto &talk = mGuideDialogDic.Find(dialogId);
	for (int id : Global::SplitToIntArray(talk ? talk->mDialogSentenceID : "", '#'))
		if (const auto &row = GetGuideDialogSentenceItem(id))
			lines.push_back({row, ""});
	return lines;
}
