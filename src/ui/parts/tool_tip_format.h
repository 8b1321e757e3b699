#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// The frame of a tooltip's card.
class ToolTipFormat : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Hangs the card by one of its corners, and turns its tail there.
    virtual void RefreshPivot(bool showLeft, bool showBottom);

private:
    engine::Ref<engine::SceneObject> _bg;
};

}  // namespace Orvale
