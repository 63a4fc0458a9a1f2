#include "login/WebTexts.h"

#include "config/LocManager.h"
#include "engine/Json.h"
#include "windows/UINetTipsSgl.h"

WebRequest AskForText(const std::string &address)
{
	UINetTipsSgl::Show();
	return WebPost(address, {{"lang", LocManager::GetInstance().GetCurLangStr()}});
}

LiveJosnData LiveJosnData::Read(std::string_view text)
{
	LiveJosnData data;
	const Json json = Json::Parse(text);
	for (const Json &group : json["groups"].Items()) {
		LiveGroupData &read = data.groups.emplace_back(LiveGroupData{.title = group["title"].Text()});
		for (const Json &entry : group["list"].Items())
			read.list.push_back({entry["img"].Text(), entry["url"].Text(), entry["t"].Text()});
	}
	return data;
}
