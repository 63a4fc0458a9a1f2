#include "screens/board/HabitatScripts.h"

#include "config/AwardList.h"
#include "config/ItemFactory.h"
#include "config/LocManager.h"
#include "config/QVAudioSgl.h"
#include "config/TextOf.h"
#include "engine/Object.h"
#include "engine/Text.h"
#include "engine/Time.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Label.h"
#include "garden/ElementFactory.h"
#include "garden/rules/ElementId.h"
#include "model/ElementNames.h"
#include "screens/home/NamedElements.h"
#include "ui/UIRichText.h"
#include "ui/UITextureInfo.h"

DESCRIBE(FenroHabitatScript, Open, mLabelTitle, mTextureInfoItem, mLabelItemNum, mRichTextDes, OnHelpClick)
DESCRIBE(FenroHabitatUpgradeScript, Open, OnBtnClick)
DESCRIBE(FenroHabitatTipScript, Open, mLabelTitle, mLabelDes, mTextureAnimals, mTextureBigAnimal, mTextureHabitat,
	mTextureHabitat2)
DESCRIBE(FenroHabitatHelpScript, Open, mLeftTextureInfos, mLeftTexture2Infos, mLeftElementExps, mRightTexture)

namespace {
constexpr int HarvestText = 2279;
constexpr float BannerTime = 2.5f; // seconds for which it cannot be closed
}

void FenroHabitatScript::Open(int blockId, int seconds, const OnEventCallBack &speedUp)
{
	const ElementFactory &elements = ElementFactory::GetInstance();
	const int kind = elementId::KindOf(blockId);
	const auto window =
		elements.ParkRewardsItem(kind) ? UIRootCacheManager::GetFunc<FenroHabitatScript>() : Ref<FenroHabitatScript>();
	if (!window)
		return;
	window->mBlockID = kind;
	if (const auto &row = elements.ElementItem(kind)) {
		window->mLabelTitle->SetText(TextOf(ElementNameLocID(row->mBlockName)));
		window->ShowHarvest(row->mElementClickGet);
	}
	window->ShowGrowth(blockId);
	window->Begin(seconds, speedUp);
}

void FenroHabitatScript::ShowHarvest(const std::string &harvest)
{
	const std::vector<Award> awards = ReadAwardList(harvest);
	if (awards.empty())
		return;
	mLabelItemNum->SetText("x" + std::to_string(awards[0].value));
	const auto &item = ItemFactory::GetInstance().GetItem(awards[0].id);
	if (!item)
		return;
	mTextureInfoItem->SetDisplay(item->mSmallArtID);
	mRichTextDes->Set(Format(TextOf(HarvestText), "<" + item->mSmallArtID + ">"));
}

void FenroHabitatScript::OnTimeOver()
{
	CancelAllCalls();
	CloseUI();
}

void FenroHabitatScript::OnHelpClick()
{
	FenroHabitatHelpScript::Open(mBlockID);
}

void FenroHabitatUpgradeScript::Open()
{
	const auto window = UIRootCacheManager::GetFunc<FenroHabitatUpgradeScript>();
	if (!window)
		return;
	window->mStaysUntil = Time::Game() + BannerTime;
	QVAudioSgl::GetInstance().PlayUISoundEffect(enSound::KEY_PARK_LVUP);
	window->GetObject().Get<Animator>()->Play("LandscapeUpgrade");
}

void FenroHabitatUpgradeScript::OnBtnClick()
{
	if (Time::Game() >= mStaysUntil)
		CloseUI();
}

void FenroHabitatTipScript::Open(int noticeId)
{
	const auto &notice = ElementFactory::GetInstance().NoticeBoxItem(noticeId);
	const auto window = UIRootCacheManager::GetFunc<FenroHabitatTipScript>();
	if (!window || !notice)
		return;
	const LocManager &texts = LocManager::GetInstance();
	window->mLabelTitle->SetText(texts.GetText(notice->mName));
	const int lines[] = {notice->mDes, notice->mDes2, notice->mDes3, notice->mDes4};
	for (std::size_t i = 0; i < window->mLabelDes.size(); i++)
		window->mLabelDes[i]->SetText(texts.GetText(lines[i]));
	for (const Ref<UITextureInfo> &animal : window->mTextureAnimals)
		namedElements::Show(animal, notice->mLeftElement);
	namedElements::Show(window->mTextureBigAnimal, notice->mMiddleElement);
	namedElements::Show(window->mTextureHabitat, notice->mRightElement);
	namedElements::Show(window->mTextureHabitat2, notice->mRightElement);
}

void FenroHabitatHelpScript::Open(int habitatId)
{
	const ElementFactory &elements = ElementFactory::GetInstance();
	const auto &row = elements.ParkRewardsItem(elementId::KindOf(habitatId));
	const auto window = UIRootCacheManager::GetFunc<FenroHabitatHelpScript>();
	if (!window || !row)
		return;
	namedElements::Show(window->mLeftTextureInfos, row->mLeftElement);
	namedElements::Show(window->mLeftTexture2Infos, row->mLeftElement);
	const std::vector<int> food = namedElements::Read(row->mLeftElement);
	for (std::size_t i = 0; i < std::min(food.size(), window->mLeftElementExps.size()); i++)
		window->mLeftElementExps[i]->SetText(ToText(elements.KindItem(food[i]).mAddTargetPoint));
	window->mRightTexture->SetDisplay(elementId::KindOf(habitatId));
}
