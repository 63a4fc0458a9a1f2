#pragma once

#include "config/TableOwner.h"
#include "records/qv_text.h"

#include <string>
#include <vector>

// One line of a talk: its row, and, unless it is empty, a text in place of the row's own.
struct DialogData {
	RecordRef<QVGame::GuideDialogSentenceItem> dialogSentenceItem;
	std::string strContext;
};

// What is said in the tutorials and in the stories of the tasks.
class GuideFactory : public TableOwner<GuideFactory> {
public:
	void Initlize();

	const RecordRef<QVGame::GuideDialogSentenceItem> &GetGuideDialogSentenceItem(int id) const
	{
		return mGuideDialogSentenceDic.Find(id);
	}
	// The lines of a talk, in their order; empty when there is no such talk.
	std::vector<DialogData> GetGuideDialogSentenceList(int dialogId) const;

private:
	ConfigTable<QVGame::GuideDialog> mGuideDialogDic;
	ConfigTable<QVGame::GuideDialogSentence> mGuideDialogSentenceDic;
};
