#pragma once

#include <vector>

#include "player/player_controller.h"
#include "terms/show_hp_type.h"

namespace Orvale {

class PlayerAutoPlay;

// A second player who fights by himself: a team-mate in a squad raid, or the double of a gun skill. He is
// seen from outside, so he has a body, which turns from the waist to where he aims. His template names a
// switched off camera as his eye.
class BotController : public PlayerController {
    DESCRIBED(PlayerController)
public:
    BotController();
    ~BotController() override;

    void Init() override;
    void FindCamera() override {}
    void BeHit(double dame, ZombieModel myModel, ZombieBase* attacker = nullptr, bool isIgnoreArmor = false,
               OBThrowByZombie* objThrow = nullptr) override;
    void PlayerDead() override;
    void Respawn(bool shield) override;

    void SetActiveShieldFx(bool isActive);
    void RotateObjectToAimDir(engine::SceneObject& gameObj) const;

    std::unique_ptr<PlayerAutoPlay> brain;                     // it plays for him
    engine::Ref<engine::SceneObject> RotateSpine;              // its forward is where he aims
    engine::Ref<engine::SceneObject> SpineCopy, RotateTarget;  // the second turns like the first
    engine::Ref<engine::SceneObject> ShieldFx, RecainFx;
    engine::Ref<engine::SceneObject> hpObject;  // his health bar is above it

private:
    struct PosShowHP {
        float value = 0;
        ShowHPType hpType = ShowHPType::Total;
    };

    void OnCreate() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void PlayerStateNormal() override;

    std::vector<PosShowHP> listHpShow;
    std::size_t indexShowHPBar = 0;  // one is shown a frame
};

}  // namespace Orvale
