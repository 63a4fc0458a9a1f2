#include "board/GameElements.h"

#include "core/AssetBundleMgr.h"
#include "engine/Object.h"
#include "engine/PerRun.h"
#include "garden/ElementFactory.h"
#include "garden/rules/ElementId.h"
#include "model/HeroFigures.h"
#include "tilemap/BlockTemplates.h"

GameElements &GameElements::GetInstance()
{
	static PerRun<GameElements> elements;
	return *elements;
}

bool GameElements::Load()
{
	if (mIsLoaded)
		return true;
	mRules.clear();
	BlockTemplates::m_BlockSet->clear();
	for (std::string_view bundle : {"blocks", "blocks2"}) {
		if (!AssetBundleMgr::getAssetBundle(bundle))
			return false;
		for (const Ref<Object> &object : AssetBundleMgr::GetAllTemplates(bundle))
			if (Ref<OrientedBlock> block = object->Get<OrientedBlock>())
				(*BlockTemplates::m_BlockSet)[block->m_blockID] = block;
	}
	const ElementFactory &factory = ElementFactory::GetInstance();
	for (const auto &[id, block] : *BlockTemplates::m_BlockSet) {
		if (id < elementId::FirstElement)
			continue;
		ElementRule rule{.width = block->m_blockSizeX, .height = block->m_blockSizeY};
		if (const auto &row = factory.ElementItem(id)) {
			rule.isMovable = row->mMoveable == 0;
			rule.canCombine = row->mNextId > 0 || !row->mTuvoEggNextId.empty();
			rule.isotope = row->mIsotopeId;
			rule.next = row->mNextId;
			rule.isBuilding = factory.isElementShopID(id);
			rule.isGivenByServer = row->mShopItemId > 0;
			rule.remainder = row->mChangeBlockId;
		}
		mRules[id] = rule;
	}
	mIsLoaded = true;
	return true;
}

const ElementRule *GameElements::Find(int kind) const
{
	auto rule = mRules.find(kind);
	return rule == mRules.end() ? nullptr : &rule->second;
}

bool GameElements::HasRoomFor(int combined) const
{
	if (!ElementFactory::GetInstance().KindItem(combined).mTuvoEggNextId.empty())
		return heroFigures::IsCanAddTuvo();
	if (elementId::IsSoulGem(combined))
		return heroFigures::IsCanAddHero();
	return true;
}

int GameElements::RequiredHealth(int ground) const
{
	const Ref<OrientedBlock> kind = Template(ground);
	return kind ? kind->m_RequireTreatPoint : -1;
}

int GameElements::GetSameTypeBlocksSumLvInMap(const Board &board, int element)
{
	constexpr int CombinedAtOnce = 3;
	const ElementFactory &factory = ElementFactory::GetInstance();
	const auto &wanted = factory.ElementItem(elementId::KindOf(element));
	int sum = 0;
	for (PieceId piece : board.Pieces()) {
		const Piece &one = *board.Find(piece);
		const QVGame::ElementItem &row = factory.KindItem(one.element);
		if (!wanted || row.mTypeId != wanted->mTypeId || !board.GetLand().IsUnlocked(one.area.anchor) ||
			!board.GetLand().IsHealed(one.area.anchor))
			continue;
		int worth = 1;
		for (int level = 1; level < row.mBlockLv; level++)
			worth *= CombinedAtOnce;
		sum += worth;
	}
	return sum;
}

Ref<OrientedBlock> GameElements::Template(int id)
{
	auto block = BlockTemplates::m_BlockSet->find(elementId::KindOf(id));
	return block == BlockTemplates::m_BlockSet->end() ? nullptr : block->second;
}
