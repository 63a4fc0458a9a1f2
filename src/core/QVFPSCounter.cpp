#include "core/QVFPSCounter.h"

#include "engine/Object.h"
#include "engine/Time.h"
#include "engine/ui/Label.h"

DESCRIBE(QVFPSCounter, updateInterval)

void QVFPSCounter::OnFrame()
{
	passed += Time::UnscaledDelta();
	frames++;
	if (passed < updateInterval)
		return;
	Show(int(frames / passed));
	passed = 0;
	frames = fixedUpdateTime = 0;
}

void QVFPSCounter::Show(int framesASecond)
{
	Ref<Label> label = GetObject().Get<Label>();
	if (!label)
		return;
	label->SetText(std::to_string(framesASecond) + "/" + std::to_string(int(fixedUpdateTime / updateInterval)));
	const Color red{1, 0, 0}, yellow{1, 1, 0}, green{0, 1, 0};
	label->color = framesASecond < 10 ? red : framesASecond < 30 ? yellow : green;
}
