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

// The machine that the game runs on. This class is for a Linux desktop; tests derive from it and change what they need.
class Device {
public:
	virtual ~Device() = default;

	// Returns the network over which the game's server can be reached, or None without a route to it. A server on this
	// machine counts as LocalNetwork.
	virtual NetworkKind Network() const;
	virtual SystemLanguage Language() const;
	virtual std::string Model() const;
	// Returns a random text that is made at the first start and kept. It says nothing about the machine or the player.
	virtual std::string Id() const;
	virtual std::string Platform() const { return "Linux"; }

	// The size of the window in pixels, and the part of it that nothing covers.
	Vec2 ScreenSize() const { return mScreenSize; }
	virtual Rect SafeArea() const { return {0, 0, mScreenSize.x, mScreenSize.y}; }
	// Raised when the player has made the window larger or smaller.
	Multicast<> screenSizeChanged;

	virtual void SetClipboard(const std::string &text);
	virtual std::string Clipboard() const;
	// Shows a web page in the player's browser. Anything but http and https is refused.
	void OpenAddress(const std::string &address);
	// Saves what the player saw last as a PNG file. Returns false when that fails.
	bool SavePicture(const std::string &path) const { return mPicture && mPicture(path); }

	// Set the window's size, the function that saves its picture, and the server's IP address.
	void SetScreenSize(Vec2 size);
	void SetPicture(std::function<bool(const std::string &path)> save) { mPicture = std::move(save); }
	void SetServer(const std::string &address) { mServer = address; }

protected:
	virtual void Browse(const std::string &address);

private:
	Vec2 mScreenSize{1136, 640};
	std::function<bool(const std::string &path)> mPicture;
	std::string mServer = "127.0.0.1";
	std::string mClipboard; // the copied text, for when there is no desktop
};

Device &ThisDevice();
void SetDevice(std::unique_ptr<Device> device);
