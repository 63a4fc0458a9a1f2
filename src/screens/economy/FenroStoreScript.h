#pragma once

// The store: energy on its first page, diamonds on its second.
class FenroStoreScript {
public:
	static void Open(int page);
};
