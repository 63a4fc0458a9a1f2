#include "net/NetworkRunner.h"

#include "engine/Object.h"
#include "net/QVNetworkManager.h"

DESCRIBE(NetworkRunner)

void NetworkRunner::OnStart()
{
	GetObject().SetPersistent();
}

void NetworkRunner::OnFrame()
{
	QVNetworkManager::RunNetwork();
}
