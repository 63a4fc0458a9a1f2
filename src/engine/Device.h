#pragma once

#include "engine/Handler.h"
#include "engine/Math.h"

#include <functional>
#include <memory>
#include <string>

enum class NetworkKind { None, MobileData, LocalNetwork };

// The languages that the game tells apart; every other one counts as English.
enum class SystemLanguage {
	English,
	Chinese,
	ChineseSimplified,
	ChineseTraditional,
	German,
	French,
	Spanish,
	Italian,
	Japanese,
	Korean,
	Russian,
	Ukrainian,
	Portuguese,
	Indonesian,
	Icelandic,
};

// The machine that the game runs on. This one is a Linux desktop; tests put in their own and change what they need.
class Device {
public:
	virtual ~Device() = default;

	// Whether there is a way to the game's server, which may also be this machine.
	virtual NetworkKind Network() const;
	virtual SystemLanguage Language() const;
	virtual std::string Model() const;
	// Made up at the first start and kept; it says nothing about the machine or the player.
	virtual std::string Id() const;
	virtual std::string Platform() const { return "Linux"; }

	// In whole pixels, and the part of it that nothing covers.
	Vec2 ScreenSize() const { return mScreenSize; }
	virtual Rect SafeArea() const { return {0, 0, mScreenSize.x, mScreenSize.y}; }
	// Raised when the player has made the window larger or smaller.
	Multicast<> screenSizeChanged;

	virtual void SetClipboard(const std::string &text);
	virtual std::string Clipboard() const;
	// Shows a web page in the player's browser. Anything but http and https is refused.
	void OpenAddress(const std::string &address);
	// What the player saw last, as a PNG file. False when it cannot be had.
	bool SavePicture(const std::string &path) const { return mPicture && mPicture(path); }

	// For the program: the window's size and picture, and the server's address in numbers.
	void SetScreenSize(Vec2 size);
	void SetPicture(std::function<bool(const std::string &path)> save) { mPicture = std::move(save); }
	void SetServer(const std::string &address) { mServer = address; }

protected:
	virtual void Browse(const std::string &address);

private:
	Vec2 mScreenSize{1136, 640};
	std::function<bool(const std::string &path)> mPicture;
	std::string mServer = "127.0.0.1";
	std::string mClipboard; // where there is no desktop
};

Device &ThisDevice();
void SetDevice(std::unique_ptr<Device> device);
