#include "screens/home/FenroStaytunedScript.h"

#include "engine/Log.h"

DESCRIBE(FenroStaytunedScript)

void FenroStaytunedScript::OpenInsteadOf(std::string_view what)
{
	LogInfo("not built yet: " + std::string(what));
	Open();
}
