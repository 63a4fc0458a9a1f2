#include "screens/home/JourneyCard.h"

#include "board/TileMapEditorManager.h"
#include "config/TextOf.h"
#include "engine/Object.h"
#include "engine/ui/Label.h"
#include "ui/UITextureInfo.h"

DESCRIBE(JourneyCard, mPicture, mName)

void JourneyCard::OnStart()
{
	constexpr int Island = 860, Festival = 170; // texts
	const bool isFestival = TileMapEditorManager::IsActivityMap();
	if (!isFestival && !TileMapEditorManager::IsInstanceGame())
		return GetObject().SetActive(false);
	mPicture->SetDisplay(isFestival ? "fb03" : "fb02");
	mName->SetText(TextOf(isFestival ? Festival : Island));
}
