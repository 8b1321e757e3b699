#pragma once

#include "engine/ui/widgets.h"
#include "terms/booster_type.h"

namespace Orvale {

// A badge with the bonus of a booster. It is visible while the booster has charges or works in the current
// battle.
class BuffDependedUI : public engine::Component {
    DESCRIBED(engine::Component)
public:
    bool IsActive() const { return container->IsActiveSelf(); }

private:
    // In spite of its name, this shows nothing. It tells whether the booster works in the current battle,
    // even if this battle has used up its last charge.
    static bool ShowIngame(BoosterType kind);
    void OnFrame() override;
    void ShowBooster();
    void HideBooster() { container->SetActive(false); }

    BoosterType boosterType = BoosterType::None;
    engine::Ref<engine::SceneObject> container;
    engine::Ref<engine::Image> imgBuff;
    engine::Ref<engine::Label> txtValue;
};

}  // namespace Orvale
