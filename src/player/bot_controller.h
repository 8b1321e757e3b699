#pragma once

#include <vector>

#include "player/player_controller.h"
#include "terms/show_hp_type.h"

namespace Orvale {

class PlayerAutoPlay;

// A player whom the computer plays: a team-mate in a squad raid, or the hologram that a gun skill sends. The
// user sees him from outside, so he has a body, which turns from the waist to where he aims. His object is at
// his feet; only the object of the user's own player is at the eye. The `mainCamera` is switched off and
// draws no picture. It marks the place of his eye.
class BotController : public PlayerController {
    DESCRIBED(PlayerController)
public:
    BotController();
    ~BotController() override;

    void Init() override;
    void FindCamera() override {}  // the bot's template (Prefab/Player/Ally) already sets `mainCamera`
    void BeHit(double dame, ZombieModel myModel, ZombieBase* attacker = nullptr, bool isIgnoreArmor = false,
               OBThrowByZombie* objThrow = nullptr) override;
    void PlayerDead() override;
    void Respawn(bool shield) override;

    void SetActiveShieldFx(bool isActive);
    // Turns the object to where the bot aims, but not up or down.
    void RotateObjectToAimDir(engine::SceneObject& gameObj) const;

    std::unique_ptr<PlayerAutoPlay> brain;  // aims and fires for the bot
    // `RotateSpine` is an empty object at the bot's gun, and `brain` turns it to where he aims. `SpineCopy`
    // is the same object. `RotateTarget` is the bone of his spine. It gets the same turn in each frame, and
    // so his upper body turns with the gun.
    engine::Ref<engine::SceneObject> RotateSpine;
    engine::Ref<engine::SceneObject> SpineCopy, RotateTarget;
    // The effects of the protection that a respawned bot gets. They are switched off by the next Init.
    engine::Ref<engine::SceneObject> ShieldFx, RecainFx;
    engine::Ref<engine::SceneObject> hpObject;  // the bot's health bar shows above this object

private:
    // What the health bar shows after a hit.
    struct PosShowHP {
        float value = 0;  // the share of his health that is left, from 0 to 1
        ShowHPType hpType = ShowHPType::Total;
    };

    void OnCreate() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void PlayerStateNormal() override;  // called in each frame while the bot lives: he aims and fires

    // Each hit appends an entry. In each frame the health bar shows the next entry, which is the one at
    // `indexShowHPBar`.
    std::vector<PosShowHP> listHpShow;
    std::size_t indexShowHPBar = 0;
};

}  // namespace Orvale
