#include "ui/InfoShowSgl.h"

#include "model/HeroFigures.h"

DESCRIBE(InfoShowSgl)

void InfoShowSgl::Open(const std::string &strContext, Vec3 vPos, float fTime, const std::vector<ShopItemInfo> &rewards)
{
	if (Ref<InfoShowScript> note = UIWindowSgl::Open())
		note->Open(strContext, vPos, fTime, rewards);
}

void InfoShowSgl::Open(const std::map<int, int> &propertyDic, Vec3 vPos, float fTime)
{
	Open(heroFigures::DescribeProperties(propertyDic), vPos, fTime);
}

void InfoShowSgl::Open2(const std::string &strContext, float fTime)
{
	if (Ref<InfoShowScript> note = UIWindowSgl::Open())
		note->Open2(strContext, fTime);
}
