#include "engine/services/ChannelHost.h"

#include "engine/Log.h"
#include "engine/World.h"

void ChannelHost::Send(const std::string &object, const std::string &operation, const std::string &text)
{
	Later([=] {
		Ref<Object> target = FindObject(object);
		if (!target)
			return LogWarning("the host calls " + object + ", which is not there");
		for (const auto &component : target->Components())
			if (component->GetDescription().FindOperation(operation)) {
				CallByName(*component, operation, std::vector{Value(text)});
				return;
			}
		LogWarning("the host calls " + operation + ", which " + object + " does not have");
	});
}
