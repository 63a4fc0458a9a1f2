#include "engine/Material.h"

#include "engine/Log.h"

#include <algorithm>

namespace {

struct ShaderLook {
	std::string_view name;
	Look look;
	bool isColorless = false; // whether the look uses only the alpha of the colour
};
constexpr ShaderLook shaderLooks[] = {
	{"Legacy Shaders/Particles/Alpha Blended", Look::Normal},
	{"Legacy Shaders/Particles/Additive", Look::Additive},
	{"Unlit/TextureColorAlpha", Look::Normal},
	{"Unlit/TextureColor", Look::Normal},
	{"Unlit/Texture", Look::Normal},
	{"Custom/Gray", Look::Grey},
	{"Custom/TransparentGray", Look::TransparentGrey},
	{"Unlit/Transparent Gray", Look::Grey, true},
	{"Custom/Alpha Blend Clip", Look::Normal},
	{"Custom/Particles Additive Clip", Look::Additive},
	{"Skelda/Skeleton Fill", Look::Fill},
};

const ShaderLook *FindLook(std::string_view name)
{
	const ShaderLook *end = std::end(shaderLooks), *found = std::ranges::find(shaderLooks, name, &ShaderLook::name);
	return found == end ? nullptr : found;
}

}

void Material::SetShader(std::string_view name)
{
	if (!FindLook(name))
		LogWarning("There is no shader \"" + std::string(name) + "\"; it is painted as normal");
	mShader = name;
	Apply();
}

const Material::Value *Material::Find(std::string_view name) const
{
	auto value = std::ranges::find(mValues, name, &Value::name);
	return value == mValues.end() ? nullptr : &*value;
}

void Material::Set(std::string_view name, Rect content)
{
	auto value = std::ranges::find(mValues, name, &Value::name);
	if (value != mValues.end())
		value->content = content;
	else
		mValues.push_back({std::string(name), content});
	Apply();
}

void Material::SetColor(std::string_view name, Color color)
{
	Set(name, {color.r, color.g, color.b, color.a});
}

Color Material::GetColor(std::string_view name) const
{
	const Value *value = Find(name);
	return value ? Color{value->content.left, value->content.bottom, value->content.right, value->content.top}
				 : Color();
}

void Material::SetNumber(std::string_view name, float number)
{
	Set(name, {number});
}

float Material::GetNumber(std::string_view name) const
{
	const Value *value = Find(name);
	return value ? value->content.left : 0;
}

void Material::SetVector(std::string_view name, Rect vector)
{
	Set(name, vector);
}

Rect Material::GetVector(std::string_view name) const
{
	const Value *value = Find(name);
	return value ? value->content : Rect();
}

// Updates the brush and the area from the shader and the named values.
void Material::Apply()
{
	const ShaderLook *look = FindLook(mShader);
	mBrush.look = look ? look->look : Look::Normal;
	mBrush.color = GetColor("_Color") * GetColor("_TintColor");
	if (look && look->isColorless)
		mBrush.color = {1, 1, 1, mBrush.color.a};
	for (const char *part : {"_Alpha", "_DissolveThreshold"})
		if (Find(part))
			mBrush.color.a *= GetNumber(part);
	mBrush.fill = GetColor("_FillColor");
	mBrush.fillPhase = GetNumber("_FillPhase");
	mArea.reset();
	if (GetNumber("_isUseArea") != 0)
		mArea = GetVector("_Area");
}

void FieldText<Material>::Read(Material &field, std::string_view text, FieldReader &reader)
{
	for (std::string_view part : SplitList(text)) {
		const std::size_t blank = part.find(' ');
		if (blank == std::string_view::npos)
			throw FieldError("a part of a material is a name and a value, not \"" + std::string(part) + "\"");
		const std::string_view name = part.substr(0, blank), value = Trim(part.substr(blank));
		if (name == "texture") {
			FieldText<Texture>::Read(field.texture, value, reader);
		} else if (name == "shader") {
			if (!FindLook(value))
				throw FieldError("there is no shader \"" + std::string(value) + "\"");
			field.SetShader(value);
		} else if (value.starts_with('#')) {
			Color color;
			FieldText<Color>::Read(color, value, reader);
			field.SetColor(name, color);
		} else {
			field.SetNumber(name, float(ReadNumber(value)));
		}
	}
}
