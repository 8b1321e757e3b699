#pragma once

#include "engine/scene/template.h"

// The short form in which screens are written (docs/ui.md). Every tree that is read passes through here.
namespace engine::ScreenForm {

// Writes out what is short: pieces of the kit, rows, styles, texts by id. An object with a mistake is
// reported and left empty.
Value Expand(const Value& data, const std::function<void(const std::string&)>& report);

// Gives each empty field of the game's components the widget of its name.
void Connect(SceneObject& top, const Template::Form::Report& report);

// Finds handlers that nothing has, and text ids that there are not.
void Check(SceneObject& top, const Template::Form::Report& report);

}  // namespace engine::ScreenForm
