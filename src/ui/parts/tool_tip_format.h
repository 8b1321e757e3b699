#pragma once

#include <string>

#include "engine/ui/widgets.h"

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

// Of what needs no pictures: money, cards, tickets.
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
