#pragma once

#include "engine/Services.h"

#include <string>

// The device's own sheet from which players send something to others.
class ShareSheet : public ServiceBase {
public:
	struct Parcel {
		std::string text;
		std::string picture; // the path of a file
		std::string link;
		std::string title;
		std::string type; // MIME
		std::string chooserTitle;
	};
	// False where there is no such sheet.
	virtual bool Open(const Parcel &parcel)
	{
		(void)parcel;
		return false;
	}
};
