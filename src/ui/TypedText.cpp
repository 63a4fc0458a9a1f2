#include "ui/TypedText.h"

#include "config/GameTool.h"
#include "config/ReservedWordsManager.h"
#include "engine/ui/InputField.h"

TypedText TypedText::Take(InputField &field, const Rule &rule)
{
	TypedText typed{GameTool::SubInputString(field.Text(), rule.places)};
	field.SetText(typed.text);
	if (typed.text.empty())
		typed.complaint = rule.whenEmpty;
	else if (ReservedWordsManager::GetInstance().HasKey(typed.text))
		typed.complaint = rule.whenReserved;
	return typed;
}
