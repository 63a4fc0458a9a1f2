#include "model/BackgroundMusic.h"

#include "config/PlayerFactory.h"
#include "config/QVAudioSgl.h"
#include "engine/Random.h"
#include "engine/Text.h"

void PlayRandomBGM()
{
	const std::vector<std::string> pieces =
		Split(PlayerFactory::GetInstance().GetGlobalValue(enGlobal::KEY_RANDOM_BGM), '#');
	const std::optional<int> piece = TryReadInt(pieces[RandomInt(0, pieces.size())]);
	QVAudioSgl::GetInstance().PlayBGM(piece.value_or(0), true);
}
