#include "screens/economy/CoinInfoPanelSgl.h"

DESCRIBE(CoinInfoPanelSgl, Open)

void CoinInfoPanelSgl::Open(int iItemID, bool isMoreTips, int curNum)
{
	if (Ref<CoinInfoPanel> panel = UIWindowSgl::Open())
		panel->Open(iItemID, isMoreTips, curNum);
}
