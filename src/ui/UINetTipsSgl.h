#pragma once

// Shows that the game waits for its server: opened with a request, hidden with the answer.
class UINetTipsSgl {
public:
	static void Show(bool isShow = true);
	static void Hidden() {}
};
