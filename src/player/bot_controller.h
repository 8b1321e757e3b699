#pragma once

#include <vector>

#include "player/player_controller.h"
#include "terms/show_hp_type.h"

namespace Orvale {

class PlayerAutoPlay;

// A player whom the computer plays: a team-mate in a squad raid, or the hologram that a gun skill sends. The
// user sees him from outside, so he has a body, which turns from the waist to where he aims. The camera that
// his template names as `mainCamera` is switched off: it only tells where his eye is.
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

    std::unique_ptr<PlayerAutoPlay> brain;         // aims and fires for him
    engine::Ref<engine::SceneObject> RotateSpine;  // its forward axis points to where he aims
    // Each frame RotateTarget gets the turn of SpineCopy.
    engine::Ref<engine::SceneObject> SpineCopy, RotateTarget;
    engine::Ref<engine::SceneObject> ShieldFx, RecainFx;  // shown from a new life with a shield until Init
    engine::Ref<engine::SceneObject> hpObject;            // his health bar shows above this object

private:
    struct PosShowHP {
        float value = 0;  // the share of his health that is left
        ShowHPType hpType = ShowHPType::Total;
    };

    void OnCreate() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void PlayerStateNormal() override;

    // Each hit adds the health that it leaves. The health bar shows one entry a frame, beginning with the
    // first; `indexShowHPBar` is the next one.
    std::vector<PosShowHP> listHpShow;
    std::size_t indexShowHPBar = 0;
};

}  // namespace Orvale
