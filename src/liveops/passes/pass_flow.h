#pragma once

#include "terms/event_id.h"
#include "ui/screens/map/flows/icon_flow.h"

namespace Orvale {

// The base class of the flows that introduce the three passes. Each flow ends on the screen of its pass: the
// list scrolls once through all rewards, and then the guide's hand points at the first one.
class PassFlow : public IconFlow {
    DESCRIBED(IconFlow)
protected:
    PassFlow(EventID pass, Row row) : IconFlow(row), pass(pass) {}

    int UnlockValue() const override;  // the mission that opens the pass, from ConfigBattlePassIntro

    // ---- Steps. The `step` numbers are reported to analytics.
    // Leads the player from the map to the pass. First the pass's banner opens. Then the guide points at the
    // icon on the map, and in the screen behind it at the pass's button. `passButton` returns the object that
    // contains this button, or null while that screen is closed.
    engine::Routine<> LeadFromMap(const engine::TypeInfo* banner,
                                  engine::Ref<engine::SceneObject> (*passButton)());
    // Points at the button in `group` until the player taps it.
    engine::Routine<> PointAtButton(engine::SceneObject& group, const Highlight& highlight = {}) const;
    engine::Routine<> ShowFirstReward(int step) const;  // the last step, on the pass's screen

    // Guesses whether the pass is new to the player, for a save that is older than the introductions. The
    // pass counts as new if he hasn't claimed its first free reward. The answer is stored under `key`.
    static bool GuessFirstTime(EventID pass, const char* key);

private:
    const EventID pass;
};

}  // namespace Orvale
