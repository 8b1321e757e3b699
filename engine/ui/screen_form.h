#pragma once

#include "engine/scene/template.h"

// Templates of screens are written in a short form (docs/ui.md). These functions turn it into ordinary data
// and complete what was made from this data. The loader calls them for every template, in this order.
namespace engine::ScreenForm {

// Replaces the short form with the components and fields that it stands for: pieces of the kit (the templates
// in assets/UI/Kit), rows, styles, and texts that are given by their ids. An object with a mistake is
// reported and left empty.
Value Expand(const Value& data, const std::function<void(const std::string&)>& report);

// Fills each empty field of the game's components with the widget or object that has the field's name. Fields
// for which this object has no suitable component are reported.
void Connect(SceneObject& top, const Template::Form::Report& report);

// Reports handlers that no component has, and ids of texts that don't exist.
void Check(SceneObject& top, const Template::Form::Report& report);

}  // namespace engine::ScreenForm
