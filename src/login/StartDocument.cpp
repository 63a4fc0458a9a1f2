#include "login/StartDocument.h"

using startDocument::accepted;

std::string startDocument::HomeSiteUrl()
{
	std::string address = *accepted ? (*accepted)->homesite_url : "";
	if (address.ends_with('/'))
		address.pop_back();
	return address;
}

std::string startDocument::FeedbackUrl()
{
	return *accepted ? (*accepted)->user_feedback_url : "";
}

std::string startDocument::ShareUrl()
{
	return *accepted ? (*accepted)->user_config_share_url : "";
}
