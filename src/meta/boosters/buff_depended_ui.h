#pragma once

#include "engine/ui/widgets.h"
#include "terms/booster_type.h"

namespace Orvale {

// A badge with a booster's value, while it has charges or works in this battle.
class BuffDependedUI : public engine::Component {
    DESCRIBED(engine::Component)
public:
    bool IsActive() const { return container->IsActiveSelf(); }

private:
    static bool ShowIngame(BoosterType kind);  // also when the battle has taken its last charge
    void OnFrame() override;
    void ShowBooster();
    void HideBooster() { container->SetActive(false); }

    BoosterType boosterType = BoosterType::None;
    engine::Ref<engine::SceneObject> container;
    engine::Ref<engine::Image> imgBuff;
    engine::Ref<engine::Label> txtValue;
};

}  // namespace Orvale
