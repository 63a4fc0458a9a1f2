#include "screens/home/JourneyCard.h"

#include "config/TextOf.h"
#include "engine/Object.h"
#include "engine/ui/Label.h"
#include "garden/OpenMap.h"
#include "ui/UITextureInfo.h"

DESCRIBE(JourneyCard, mPicture, mName)

void JourneyCard::OnStart()
{
	constexpr int Island = 860, Festival = 170; // numbers of texts
	const bool isFestival = OpenMap::IsActivityMap();
	if (!isFestival && !OpenMap::IsInstanceGame())
		return GetObject().SetActive(false);
	mPicture->SetDisplay(isFestival ? "fb03" : "fb02");
	mName->SetText(TextOf(isFestival ? Festival : Island));
}
