#include "core/BaseHandler.h"

DESCRIBE(BaseHandler, mTweenScale, m_BaseObj, m_UpgradeHint)
