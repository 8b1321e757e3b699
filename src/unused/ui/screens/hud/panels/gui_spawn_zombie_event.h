#pragma once

#include <string>

#include "engine/ui/widgets.h"
#include "terms/model_lod.h"
#include "ui/host/panel_controller.h"

namespace Orvale {

// Chooses how finely enemies are drawn. Another quality ends the battle.
class GuiSpawnZombieEvent : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetQualityHigh() { Choose(ZombieQuality::High); }
    void SetQualityMid() { Choose(ZombieQuality::Mid); }
    void SetQualityLow() { Choose(ZombieQuality::Low); }
    void OnClick(const std::string& control);  // "HighPoly", "MidPoly", "LowPoly" or "BtnOK"

private:
    void OnSceneStart() override;
    void Choose(ZombieQuality quality);
    void Confirm();

    engine::Ref<engine::Label> txtAmount, txtZombieType;
    engine::Ref<engine::Toggle> cbHighPoly, cbMidPoly, cbLowPoly;
    ZombieQuality nextQuality = ZombieQuality::None;
};

class GuiSpawnZombieController : public PanelController {
    DESCRIBED(PanelController)
};

}  // namespace Orvale
