#pragma once

#include "engine/Services.h"

#include <string>

// The device's own sheet from which players send something to others.
class ShareSheet : public ServiceBase {
public:
	struct Parcel {
		std::string text;
		std::string picture; // the path of a picture file
		std::string link;
		std::string title;
		std::string type; // the MIME type
		std::string chooserTitle;
	};
	// Opens the sheet. Returns false where there is none.
	virtual bool Open(const Parcel &parcel)
	{
		(void)parcel;
		return false;
	}
};
