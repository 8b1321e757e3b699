#pragma once

#include "engine/scene/template.h"

// Templates of screens are written in a short form (docs/ui.md). These functions turn it into ordinary data
// and complete what was made from this data. The loader calls them for every template, in this order.
namespace engine::ScreenForm {

// Replaces pieces of the kit, rows, styles and texts by id with the components and fields that they stand
// for. An object with a mistake is reported and left empty.
Value Expand(const Value& data, const std::function<void(const std::string&)>& report);

// Fills each empty field of the game's components with the widget or object that has the field's name.
void Connect(SceneObject& top, const Template::Form::Report& report);

// Reports handlers that no component has, and ids of texts that don't exist.
void Check(SceneObject& top, const Template::Form::Report& report);

}  // namespace engine::ScreenForm
