#include "engine/Encoding.h"

#include "engine/FormatError.h"

#include <gmock/gmock.h>

TEST(Encoding, Base64ThereAndBack)
{
	using namespace std::string_literals;
	struct {
		std::string bytes, text;
	} cases[] = {{"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}, {"\xFB\xFF\0"s, "+/8A"}};
	for (const auto &[bytes, text] : cases) {
		EXPECT_EQ(ToBase64(bytes), text);
		EXPECT_EQ(FromBase64(text), bytes);
	}
	EXPECT_EQ(FromBase64("Zm9v\r\nZg==\n"), "foof");
	for (const char *wrong : {"Zg", "Zg=", "Z===", "Zg==Zg==", "Zm-_", "====", "="})
		EXPECT_THROW(FromBase64(wrong), FormatError) << wrong;
}

TEST(Encoding, Md5OfKnownTexts)
{
	EXPECT_EQ(Md5(""), "d41d8cd98f00b204e9800998ecf8427e");
	EXPECT_EQ(Md5("message digest"), "f96b697d7cb7938d525a2f31aaf161d0");
}
