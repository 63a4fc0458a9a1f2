#pragma once

#include "ui/QVBaseCellScript.h"

class Sprite;

// An emoticon: the characters that it puts into the line, and its picture.
struct ChatExpressionItem {
	const char *mExpressionID;
	const char *mExpressionIcon;
};

class UIChatExpressionItem : public QVBaseCellScript {
public:
	void SetDisPlay(const ChatExpressionItem &expression);

private:
	Ref<Sprite> mSpriteExpression; // filled in by the template

	DESCRIBED(UIChatExpressionItem, QVBaseCellScript)
};
