#include "ui/QVModifyAllDepth.h"

#include "engine/Object.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Widget.h"

DESCRIBE(QVModifyAllDepth, value, ModifyAllDepth)

void QVModifyAllDepth::SetModify(Object &tree, int iValue)
{
	if (Ref<Widget> widget = tree.Get<Widget>())
		widget->depth += iValue;
	else if (Ref<Panel> panel = tree.Get<Panel>())
		panel->depth += iValue;
	for (const Ref<Object> &child : tree.Children())
		SetModify(*child, iValue);
}
