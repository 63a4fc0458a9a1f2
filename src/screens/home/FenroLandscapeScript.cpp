#include "screens/home/FenroLandscapeScript.h"

#include "config/LocManager.h"
#include "core/NumberLists.h"
#include "engine/Object.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Label.h"
#include "garden/ElementFactory.h"
#include "ui/UITextureInfo.h"

DESCRIBE(FenroLandscapeScript, Open, mLabelName, mLabelDes, mTextureBg, mFenroObj, mTextureInfos)

namespace {
// The second number of "1#602#4"; 0 when there is none.
int SecondOf(const std::string &text)
{
	const std::vector<int> numbers = Global::SplitToIntArray(text, '#');
	return numbers.size() > 1 ? numbers[1] : 0;
}
}

void FenroLandscapeScript::Open(int id)
{
	if (Ref<FenroLandscapeScript> window = UIRootCacheManager::GetFunc<FenroLandscapeScript>())
		window->Show(id);
}

void FenroLandscapeScript::Show(int id)
{
	const ElementFactory &elements = ElementFactory::GetInstance();
	const auto &element = elements.ElementItem(id);
	const auto &notice = elements.NoticeBoxItem(element ? SecondOf(element->mOnClickDes) : id);
	if (!notice)
		return;
	const LocManager &texts = LocManager::GetInstance();
	mLabelName->SetText(texts.GetText(notice->mName));
	const int lines[] = {notice->mDes, notice->mDes2, notice->mDes3};
	for (std::size_t i = 0; i < mLabelDes.size(); i++)
		mLabelDes[i]->SetText(lines[i] > 0 ? texts.GetText(lines[i]) : "");
	mTextureBg->SetDisplay(notice->mWindowBg);
	mFenroObj->SetActive(!notice->mLeftElement.empty());
	if (notice->mLeftElement.empty())
		return;
	for (const Ref<UITextureInfo> &picture : mTextureInfos)
		picture->SetDisplay(SecondOf(picture == mTextureInfos.back() ? notice->mRightElement : notice->mLeftElement));
	GetObject().Get<Animator>()->Play("Landscape");
}
