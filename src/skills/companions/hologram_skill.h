#pragma once

#include "engine/scene/component.h"

namespace Orvale {

class BotController;
class PlayerController;
class SkillButtonUI;
struct OnGunInitCompleteEvent;

// A skill with a button of its own in the HUD. When the player presses it, a double of him (the hologram)
// appears some metres ahead. The double fights with the player's gun, and enemies attack the double instead
// of the player. He disappears after `activeTime` seconds, or when the enemies have killed him.
class HologramSkill : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // `seconds` is how long the double stays. `pause` is the cooldown, which begins when he is gone. With
    // `nova`, the enemies around him are frozen when he is killed.
    void Init(PlayerController& player, float seconds, float pause, bool nova);
    void Activate();  // sends out the double; does nothing during the cooldown
    void Reset();     // removes the double at once; the cooldown goes on
    bool IsActivated() const { return isActivated; }
    const engine::Ref<BotController>& HoloBot() const { return bot; }

private:
    void OnFrame() override;
    void OnDestroy() override;
    void FindButton();  // sets `skillButton`

    engine::Routine<> SendOut();  // plays one use of the skill, from the device's flight to the double's end
    engine::Routine<> Nova(engine::Vec3 place);  // freezes the enemies around the place
    void TurnOnBot(engine::Vec3 place);          // makes the double appear there
    void TurnOffBot();                           // removes the double from the battle
    void TakeUpGun();  // gives the double the gun that the player holds, with its skills
    void OnGunInitComplete(const OnGunInitCompleteEvent& event);  // a player has taken up a gun

    engine::Ref<PlayerController> owner;
    engine::Ref<BotController> bot;                    // the double
    engine::Ref<engine::SceneObject> device;           // flies ahead, to the place where the double appears
    engine::Ref<engine::SceneObject> projectorEffect;  // the light around the double
    engine::Ref<SkillButtonUI> skillButton;            // empty for all but the player on this device
    engine::Vec3 deviceLocalOriginPos;                 // where the device starts, seen from the player
    float activeTime = 0, cooldown = 0;                // seconds
    float currentActiveTime = 0, currentCooldown = 0;  // seconds left of these times
    bool hasNova = false;
    bool isActivated = false;   // whether the double is there
    engine::RoutineHandle use;  // runs SendOut
};

}  // namespace Orvale
