#pragma once

// Constants for the connection and for versions.
struct CommonConfig {
	static constexpr int ROUTER_DEFAULT_PORT = 22322;
	// Ports and zones of the test servers.
	static constexpr int ROUTER_DEV_PORT = 22422;
	static constexpr int ROUTER_GONGCHENG_PORT = 22324;
	static constexpr int ROUTER_OUTNET_TEST_NETZONEID = 100;
	static constexpr int ROUTER_DEV1_TEST_NETZONEID = 101;
	static constexpr int ROUTER_DEV2_TEST_NETZONEID = 102;
	static constexpr int ROUTER_GONGCHENG_TEST_NETZONEID = 103;
	static constexpr int ROUTER_INNET_TEST_NETZONEID = 104;
	static constexpr int ROUTER_CHANNEL_OUTNET_TEST_NETZONEID = 105;

	static constexpr bool DOWNLOAD_OPEN = false; // the game's data ships with it
	static constexpr int MAX_VERSION_LEN = 4;    // how many parts of a version are compared
	static constexpr int PingInterval = 450;     // frames without an answer after which the connection counts as lost
};
