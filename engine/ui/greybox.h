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
// under the name of its field. A described operation without parameters gets a button too: the field's, where
// one has the same name ("readAll" and "OnReadAllClick"), else one of its own. What the template already
// names stays as it is, so a drawn layout can take over piece by piece.
//
//     "greybox": { "stars": 5, "glow": 0, "Refresh": 0 }      how many to make, if not the usual number
namespace engine {

class Component;

void CompleteWithGreybox(Component& component, const Value& counts);

// "btnBuyByCash", "OnBuyByCashClick" and "lb_BuyByCash" are all "Buy by cash".
std::string ReadableName(std::string_view name);

}  // namespace engine
