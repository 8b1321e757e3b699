#pragma once

#include <string>

#include "engine/ui/widgets.h"

namespace Orvale {

// The base of the cards that a ToolTip shows, with their frame.
class ToolTipFormat : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // The card opens to the left or right and downwards or upwards. So one of its corners is at the cell, and
    // the frame is mirrored so that its pointer is at this corner.
    virtual void RefreshPivot(bool showLeft, bool showBottom);

private:
    engine::Ref<engine::SceneObject> _bg;
};

// A card that contains only texts, for example about money or tickets. Empty texts are hidden.
class ThingToolTip : public ToolTipFormat {
    DESCRIBED(ToolTipFormat)
public:
    struct Words {
        std::string name, amount, use;
    };
    void Refresh(const Words& words);

private:
    engine::Ref<engine::Label> txtName, txtAmount, txtUse;
};

}  // namespace Orvale
