#pragma once

#include "engine/scene/component.h"

namespace engine {
class Button;
}

namespace Orvale {

// The developers' buttons of the battle's HUD. None does anything while cheats are off.
class PanelCheatButtons : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // The first outcome of a battle holds.
    void BtnCheatWinOnClick() { EndBattle(true); }
    void BtnCheatLoseOnClick() { EndBattle(false); }
    static void EndBattle(bool won);

    void BtnAutoOnClick();
    void BtnCheatCardOnClick();
    void BtnCheatCardPercentOnClick();
    void BtnCheatSkinOnClick();
    void BtnCheatRaycastOnClick();
    void BtnCheatDamageOnClick();
    void BtnMinusOnClick();
    void OnButtonCheatSelectGun();

    // Between stand points
    void UpBtnOnClick();  // also deletes the settings store
    void DownBtnOnClick();
    void LeftBtnOnClick();  // also counts a loss

private:
    void OnSceneStart() override;
    void OnFrame() override;
    void SetCheatSelectGunEnable(bool enable);

    engine::Ref<engine::SceneObject> cheatPanel, cheatSelectGun, sprArrowExpandCheat;
    engine::Ref<engine::Button> txtAuto, txtCard, txtCardPercent, txtCheatSkill, txtRaycast, txtDamage;
};

}  // namespace Orvale
