#include "engine/Services.h"

#include "engine/MainQueue.h"

void ServiceBase::Later(std::function<void()> answer)
{
	CallOnMain([isThere = std::weak_ptr(mIsThere), answer = std::move(answer)] {
		if (!isThere.expired())
			answer();
	});
}
