#include "board/PurchaseBlock.h"

#include "board/BoardView.h"
#include "board/TileGrey.h"
#include "board/TileMapEditorManager.h"
#include "engine/Object.h"
#include "garden/rules/Board.h"
#include "model/BagSystem.h"
#include "windows/Windows.h"
#include "windows/enFuncName.h"

#include <algorithm>

DESCRIBE(PurchaseBlock, m_PurchaseGreyBlockId, m_ShopItemId, m_StoreItemId, mSign, OnClick)

void PurchaseBlock::OfferLand(int fog)
{
	for (const Ref<PurchaseBlock> &sign : TileMapEditorManager::instance->GetObject().GetAllBelow<PurchaseBlock>())
		if (sign->m_PurchaseGreyBlockId == fog)
			return sign->OnClick();
}

void PurchaseBlock::OnStart()
{
	Refresh();
	CallEvery<&PurchaseBlock::Refresh>(0.5f, 0.5f);
}

void PurchaseBlock::Refresh()
{
	const Ref<TileMapEditorManager> manager = TileMapEditorManager::instance;
	const bool isOwn = manager->GetBoard() && !manager->IsGuest();
	const std::vector<Cell> cells = isOwn ? manager->Fog()->GetGreyBlocks(m_PurchaseGreyBlockId) : std::vector<Cell>();
	const bool isBought = bool(BagSystem::GetBagItemInfo(m_ShopItemId));
	const bool isForSale = !cells.empty() && !isBought && manager->GetBoard()->GetLand().IsUnlocked(cells.front());
	mSign->SetActive(isForSale);
	if (isForSale)
		GetObject().SetLocalPosition(boardView::PlaceOf(manager->GetBoard()->GetLand(), cells[cells.size() / 2]));
	if (!cells.empty() && isBought)
		manager->Fog()->UngreyBlocks(m_PurchaseGreyBlockId);
}

void PurchaseBlock::OnClick()
{
	OpenWindow(enFuncName_FenroBuyLand, {m_StoreItemId, 0});
}
