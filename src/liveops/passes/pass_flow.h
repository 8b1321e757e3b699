#pragma once

#include "terms/event_id.h"
#include "ui/screens/map/flows/icon_flow.h"

namespace Orvale {

// Introduces a pass. Each ends on the pass's own screen, whose rewards roll by, with the hand on the first
// one.
class PassFlow : public IconFlow {
    DESCRIBED(IconFlow)
protected:
    PassFlow(EventID pass, Row row) : IconFlow(row), pass(pass) {}

    int UnlockValue() const override;  // of the pass's row in ConfigBattlePassIntro

    // ---- Steps
    // On the map by a banner and the icon, and then by the button in the icon's screen, once it is there.
    engine::Routine<> LeadFromMap(const engine::TypeInfo* banner,
                                  engine::Ref<engine::SceneObject> (*passButton)());
    engine::Routine<> PointAtButton(engine::SceneObject& group, const Highlight& highlight = {}) const;
    engine::Routine<> ShowFirstReward(int step) const;

    // For players who are older than the introductions: the pass is new to him while he hasn't claimed its
    // first free reward. Keeps the answer under the key.
    static bool GuessFirstTime(EventID pass, const char* key);

private:
    const EventID pass;
};

}  // namespace Orvale
