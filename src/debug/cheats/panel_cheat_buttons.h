#pragma once

#include "engine/scene/component.h"

namespace engine {
class Button;
}

namespace Orvale {

// Buttons for developers in the battle's HUD. They have no effect while cheats are off.
class PanelCheatButtons : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void BtnCheatWinOnClick() { EndBattle(/*won=*/true); }
    void BtnCheatLoseOnClick() { EndBattle(/*won=*/false); }
    static void EndBattle(bool won);  // has no effect if the battle is won or lost already

    void BtnAutoOnClick();              // the bot fights
    void BtnCheatCardOnClick();         // cards start their skills as often as the next button says
    void BtnCheatCardPercentOnClick();  // raises this percentage
    void BtnCheatSkinOnClick();         // skills of gun skins always work
    void BtnCheatRaycastOnClick();      // has no effect
    void BtnCheatDamageOnClick();       // hits do damage 1, the gun's own, or kill
    void BtnMinusOnClick();             // takes one enemy out of the battle
    void OnButtonCheatSelectGun();      // unfolds the buttons that change the gun

    // These three move the player between the points of a grid, which only a test scene has. In all scenes
    // they also do what their comments say.
    void UpBtnOnClick();  // deletes the settings store, and with it the save
    void DownBtnOnClick();
    void LeftBtnOnClick();  // notes a lost battle, but nothing reads this note yet

private:
    void OnSceneStart() override;
    void OnFrame() override;
    void SetCheatSelectGunEnable(bool enable);

    // The whole panel, the buttons that change the gun, and the arrow that unfolds these.
    engine::Ref<engine::SceneObject> cheatPanel, cheatSelectGun, sprArrowExpandCheat;
    // Buttons whose texts show whether the cheat is on.
    engine::Ref<engine::Button> txtAuto, txtCard, txtCardPercent, txtCheatSkill, txtRaycast, txtDamage;
};

}  // namespace Orvale
