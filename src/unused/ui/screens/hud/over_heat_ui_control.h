#pragma once

#include "engine/ui/widgets.h"

namespace Orvale {

class MyProgressBar;

// A gun's heat, and the damage that it costs. Nothing heats a gun.
class OverHeatUIControl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    enum class LevelOverHeat { Level1, Level2, Level3, Level4 };

    void RefreshInGame(int gunId);
    float GetPercentDamageIngame(int gunId);  // of 1, as it was when first asked
    void OnCoolDownGunClick() {}              // nothing is offered

    std::map<int, float> dicPercentProgress;  // the heat of guns, 0 to 1
    engine::Ref<MyProgressBar> myProgress;
    engine::Ref<engine::Label> lbPercentDecr;

private:
    void OnSceneStart() override { lbPercentDecr->SetText(""); }
    void OnEnable() override;
    float HeatOf(int gunId) const;
    engine::Colour ColourOf(LevelOverHeat level) const;

    engine::Colour colorGreen = engine::Colour::Hex(0x2DBC3E), colorOrange = engine::Colour::Hex(0xFF8000);
    // The offer to cool it down.
    engine::Ref<engine::SceneObject> goCD;
    engine::Ref<engine::Image> progressOH, progressOHEff, backBtnCoolDown, picSprite;
    engine::Ref<engine::Label> timeLB, priceCD, nameItem;

    std::map<int, float> dicPercentDamage;
};

}  // namespace Orvale
