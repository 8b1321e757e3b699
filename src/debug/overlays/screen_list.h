#pragma once

#include <vector>

#include "engine/ui/list_of.h"
#include "engine/ui/widgets.h"

namespace Orvale {

// A list of buttons for developers, which open any screen or popup. Screens that need parameters get none, so
// some of them stay empty.
class ScreenList : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Types = std::vector<const engine::TypeInfo*>;
    void Show(const Types& screenTypes, const Types& popupTypes);

private:
    engine::ListOf<engine::Button> screens, popups;
};

}  // namespace Orvale
