#pragma once

#include <functional>
#include <memory>
#include <typeinfo>

// The base of the services that the game gets from other companies: ads, purchases, sign-ins, analytics. Each is one
// class in the folder services, which by itself does nothing and answers "not ready", "failed" or "signed out", as a
// machine without that service does. A build or a test that has the service derives from that class, and passes its own
// object to SetService. The game always writes
//
//     Service<Ads>().Show(adRewardUnitId);
class ServiceBase {
public:
	virtual ~ServiceBase() = default;

protected:
	// Calls `answer` in a later frame, never inside this call, and not once the service is destroyed.
	void Later(std::function<void()> answer);

private:
	std::shared_ptr<bool> mIsThere = std::make_shared<bool>(true);
};

template <class Kind>
std::unique_ptr<Kind> &ServiceSlot()
{
	static auto service = std::make_unique<Kind>();
	return service;
}

template <class Kind>
Kind &Service()
{
	return *ServiceSlot<Kind>();
}

// Whether this build has such a service at all.
template <class Kind>
bool HasService()
{
	const Kind &service = Service<Kind>();
	return typeid(service) != typeid(Kind);
}

// Replaces the service from now on. With null, the service is missing again.
template <class Kind>
void SetService(std::unique_ptr<Kind> service)
{
	ServiceSlot<Kind>() = service ? std::move(service) : std::make_unique<Kind>();
}
