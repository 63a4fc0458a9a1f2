#pragma once

#include "engine/Object.h"

#include <functional>
#include <stdexcept>
#include <string_view>

// The text form of templates and scenes. A line is an object, a component, or a value; what belongs to it stands below
// it, one tab further in:
//
//     # The tip that floats over the screens.
//     object SampleTips
//         layer = UI
//         position = 0 120 0
//         SampleTipsScript
//             mContext = Text                      the object Text, or its component of the field's kind
//         object Text
//             Label
//                 text = "Hello"
//         object Close : pieces/close_button       begins as a copy of another template
//             position = 400 200 0
//             Button
//                 click = SampleTipsScript.Finish  an operation of the nearest object above that has it
//
// An object has position, rotation (degrees), scale, layer and active; every component has enabled. Paths begin at the
// root, with "./" at the object itself. A component that a copied template has already is changed, not added; the
// second mention of a class is the second component.

// Thrown when a template is wrong. The message names the file, the line and the mistake.
class TemplateError : public std::runtime_error {
public:
	using std::runtime_error::runtime_error;
};

// The function that finds the template that another one begins with. It returns null when there is none.
using TemplateSource = std::function<Ref<Object>(std::string_view name)>;

// Reads a text and returns its top objects as templates. Throws TemplateError when it is wrong, even when it only names
// a class, field, operation or object that does not exist.
std::vector<Ref<Object>> ReadTemplates(std::string_view text, std::string_view fileName, const TemplateSource &source);

// Returns the fields of a template that name nothing, such as "Window/Close: Button.click". Many are meant to be empty,
// but not the click of a button.
std::vector<std::string> OpenFields(const Object &tree);
