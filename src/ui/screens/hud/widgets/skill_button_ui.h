#pragma once

#include "engine/ui/widgets.h"

namespace Orvale {

// The HUD's button for the hologram, a double of the player that some skins can send into the battle. While
// the double fights, the inner ring empties. Then the outer ring fills, until the skill can be used again.
class SkillButtonUI : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetActive(bool isShown) { Object().SetActive(isShown); }
    // The button glows while the skill can be used.
    void SetEffectActive(bool isReady) { effect->SetActive(isReady); }
    void SetOutterRing(float share) { outerRing->SetAmount(share); }  // 0: empty, 1: full
    void SetInnerRing(float share) { innerRing->SetAmount(share); }
    void SetTime(int seconds);  // until the double disappears, or until the skill can be used again
    void Reset();               // shows that the skill can be used

private:
    engine::Ref<engine::Image> outerRing, innerRing;
    engine::Ref<engine::Label> timeLb;
    engine::Ref<engine::SceneObject> effect;
};

}  // namespace Orvale
