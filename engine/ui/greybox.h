#pragma once

#include <string>
#include <string_view>

#include "engine/data/value.h"

// A screen that is there before anybody has drawn it. A component in a template can say
//
//     "NoticeBoard": { "greybox": true }
//
// Then the loader makes, in plain columns, whatever its described fields still miss: a label for a label, a
// button for a button, a list, an object, a further component of the game with its own fields. Each stands
// under the name of its field. A described operation without parameters whose name holds "Click" gets a
// button too: the field's, where one has the same name ("readAll" and "OnReadAllClick"), else one of its own.
// What the template already names stays as it is, so a drawn layout can take over piece by piece.
//
//     "greybox": { "stars": 5, "camera": 0 }     how many to make for a list of references, or for any field
namespace engine {

class Component;

void CompleteWithGreybox(Component& component, const Value& counts);

// "btnBuyByCash", "OnBuyByCashClick" and "lb_BuyByCash" are all "Buy by cash".
std::string ReadableName(std::string_view name);

}  // namespace engine
