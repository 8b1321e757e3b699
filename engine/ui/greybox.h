#pragma once

#include <string>
#include <string_view>

#include "engine/data/value.h"

// A greybox is a plain screen that works before anybody has designed its layout. A
// component in a template can say
//
//     "NoticeBoard": { "greybox": true }
//
// Then the loader looks at everything that the component's DESCRIBE lists. For each field that refers to
// nothing yet, it makes what the field needs (a label, a button, a list, an object, a further component of
// the game with its own fields), and puts it into plain columns with the field's name as a caption. For each
// operation (a function in DESCRIBE) without parameters, it makes a button. If a button field has the same
// readable name as an operation ("readAll" and "OnReadAllClick"), this field's button calls the operation.
// Fields that the template fills are left alone, so a designed layout can replace the greybox piece by piece.
//
// Instead of `true`, a template can say how many things to make for a field or operation:
//
//     "greybox": { "stars": 5, "glow": 0, "Refresh": 0 }
namespace engine {

class Component;

// `counts` is what the template says under "greybox".
void CompleteWithGreybox(Component& component, const Value& counts);

// "btnBuyByCash", "OnBuyByCashClick" and "lb_BuyByCash" are all "Buy by cash".
std::string ReadableName(std::string_view name);

}  // namespace engine
