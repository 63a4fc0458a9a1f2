#include "core/CGWallShaderControlScript.h"

#include "engine/Object.h"
#include "engine/Renderer.h"
#include "engine/Time.h"

DESCRIBE(CGWallShaderControlScript, mControlCurve, mControlPropertyName, mSpeed)

void CGWallShaderControlScript::StartControl(const std::string &strPropertyName, float fSpeed)
{
	mControlPropertyName = strPropertyName;
	mSpeed = fSpeed;
	fTime = 0;
	if (strPropertyName == "_FillPhase")
		mControlCurve = {{0, 0}, {0.5f, 0.5f}, {1, 0}};
	else if (strPropertyName == "_Alpha" || mControlCurve.Empty())
		mControlCurve = {{0, 1}, {3, 0}};
}

void CGWallShaderControlScript::OnFixedStep()
{
	Ref<Renderer> renderer = GetObject().Get<Renderer>();
	if (!renderer || mControlCurve.Empty())
		return;
	fTime += Time::FixedStep * mSpeed;
	renderer->material.SetNumber(mControlPropertyName, mControlCurve.At(fTime));
}
