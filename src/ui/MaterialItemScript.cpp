#include "ui/MaterialItemScript.h"

#include "config/ItemFactory.h"
#include "engine/Text.h"
#include "engine/ui/Label.h"
#include "ui/UITextureInfo.h"

DESCRIBE(MaterialItemScript, mTextureInfo, mLabelContext)

void MaterialItemScript::SetDisplay(int iItem, int iCurrentCount, int iNeedCount)
{
	const auto &item = ItemFactory::GetInstance().GetItem(iItem);
	if (!item)
		return;
	mTextureInfo->SetDisplay(item->mUIArtID);
	mLabelContext->SetText(
		iNeedCount > 0 ? Format("[ff0000]{0}[-]/{1}", iCurrentCount, iNeedCount) : ToText(iCurrentCount));
}
