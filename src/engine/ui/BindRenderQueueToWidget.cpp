#include "engine/ui/BindRenderQueueToWidget.h"

#include "engine/DrawContext.h"
#include "engine/Object.h"
#include "engine/ui/Widget.h"

DESCRIBE(BindRenderQueueToWidget, bindTarget)

void BindRenderQueueToWidget::OnDrawBelow(DrawContext &context)
{
	if (bindTarget)
		context.TakeOrderOf(bindTarget->GetObject());
}
