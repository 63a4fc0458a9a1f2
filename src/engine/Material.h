#pragma once

#include "engine/FieldText.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/Texture.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

// How a renderer paints its picture: a look, chosen by its name, and named values. Each renderer has its own. All
// values can be set and read back; these have an effect: the colours "_Color" and "_TintColor" and the numbers "_Alpha"
// and "_DissolveThreshold" tint the picture, "_FillColor" and "_FillPhase" blend it towards a colour where the look
// fills, and "_isUseArea" with "_Area" (left, bottom, right, top in the world) clip it.
class Material {
public:
	// Chooses the look. An unknown name is logged, and painted as normal.
	void SetShader(std::string_view name);
	const std::string &Shader() const { return mShader; }

	void SetColor(std::string_view name, Color color);
	Color GetColor(std::string_view name) const; // white if it was never set
	void SetNumber(std::string_view name, float number);
	float GetNumber(std::string_view name) const;
	void SetVector(std::string_view name, Rect vector);
	Rect GetVector(std::string_view name) const;

	Texture texture;
	Vec2 textureOffset{0}; // as a fraction of the texture's size

	// Used by the renderer.
	const Brush &GetBrush() const { return mBrush; }
	const std::optional<Rect> &Area() const { return mArea; }

private:
	struct Value {
		std::string name;
		Rect content;
	};
	const Value *Find(std::string_view name) const;
	void Set(std::string_view name, Rect content);
	void Apply();

	std::string mShader = "Legacy Shaders/Particles/Alpha Blended";
	std::vector<Value> mValues;
	Brush mBrush;
	std::optional<Rect> mArea;
};

// In a template: "texture flower, shader Custom/Gray, _TintColor #ffffff80, _FillPhase 0.5". Every part may be left
// out.
template <>
struct FieldText<Material> {
	static void Read(Material &field, std::string_view text, FieldReader &reader);
};
