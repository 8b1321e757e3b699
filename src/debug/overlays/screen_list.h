#pragma once

#include <vector>

#include "engine/ui/list_of.h"
#include "engine/ui/widgets.h"

namespace Orvale {

// A button for every screen and popup, which opens it without parameters.
class ScreenList : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Types = std::vector<const engine::TypeInfo*>;
    void Show(const Types& screenTypes, const Types& popupTypes);

private:
    engine::ListOf<engine::Button> screens, popups;
};

}  // namespace Orvale
