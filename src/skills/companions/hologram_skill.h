#pragma once

#include "engine/scene/component.h"

namespace Orvale {

class BotController;
class PlayerController;
class SkillButtonUI;
struct OnGunInitCompleteEvent;

// Brings in a double of the player when he presses its button: a device flies ahead and drops, and there the
// double stands, fights with the player's gun, and draws the enemies, until its time ends or they kill it.
class HologramSkill : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(PlayerController& player, float seconds, float pause, bool nova);
    void Activate();  // nothing happens while it must rest
    void Reset();     // the double goes at once
    bool IsActivated() const { return isActivated; }
    const engine::Ref<BotController>& HoloBot() const { return bot; }

private:
    void OnFrame() override;
    void OnDestroy() override;
    void FindButton();

    engine::Routine<> SendOut();
    engine::Routine<> Nova(engine::Vec3 place);
    void TurnOnBot(engine::Vec3 place);
    void TurnOffBot();
    void TakeUpGun();  // the one that his owner holds, and with it its skills
    void OnGunInitComplete(const OnGunInitCompleteEvent& event);

    engine::Ref<PlayerController> owner;
    engine::Ref<BotController> bot;
    engine::Ref<engine::SceneObject> device, projectorEffect;
    engine::Ref<SkillButtonUI> skillButton;  // of the main player; other fighters have none
    engine::Vec3 deviceLocalOriginPos;
    float activeTime = 0, cooldown = 0, currentActiveTime = 0, currentCooldown = 0;
    bool hasNova = false, isActivated = false;
    engine::RoutineHandle use;
};

}  // namespace Orvale
