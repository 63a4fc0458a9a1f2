#include "ui/InfoShowSgl.h"

DESCRIBE(InfoShowSgl)

void InfoShowSgl::Open(const std::string &strContext, Vec3 vPos, float fTime)
{
	if (Ref<InfoShowScript> note = UIWindowSgl::Open())
		note->Open(strContext, vPos, fTime);
}
