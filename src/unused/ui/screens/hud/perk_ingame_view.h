#pragma once

#include <vector>

#include "engine/core/per_run.h"
#include "engine/ui/widgets.h"
#include "meta/cards/battle/card_activity.h"
#include "unused/ui/screens/hud/perk_ingame_element.h"

namespace Orvale {

// A row at the HUD's side for each card that is acting. Those below one that ends move up.
class PerkIngameView : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static inline engine::PerRun<engine::Ref<PerkIngameView>> Instance;

    void OnPerkActivate(CardActivity& activity);
    void OnDeactivatePerk(PerkIngameElement& row);
    void RearrangePerk(PerkIngameElement& row);
    void SetPositionLeft() { SetSide(true); }
    void SetPositionRight() { SetSide(false); }

    std::vector<engine::Ref<PerkIngameElement>> dicActivePerk;  // by slot, without gaps

private:
    void OnCreate() override { *Instance = this; }
    void OnFrame() override;
    void SetSide(bool isLeft);

    engine::Ref<engine::CanvasGroup> canvasGroup;
    std::vector<engine::Ref<PerkIngameElement>> perkPool;
    std::vector<engine::Ref<engine::SceneObject>> anchors;  // the slots, from the top
    std::vector<engine::Ref<engine::Box>> spawnPoint;       // where a row starts, and what it flies through
};

}  // namespace Orvale
