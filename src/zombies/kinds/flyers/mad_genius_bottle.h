#pragma once

#include <functional>

#include "zombies/gear/equipment_new.h"

namespace Orvale {

class ObliqueThrowing;

// A bottle of the mad genius. He throws it at a dead enemy to bring him back to life, or at the player to
// hurt him. The player can shoot the bottle in the hand of the mad genius and in the air. When a bottle has
// landed or is shot, the mad genius takes out the next one.
class MadGeniusBottle final : public EquipmentNew {
    DESCRIBED(EquipmentNew)
public:
    using Body = engine::Ref<ZombieNormalNew>;

    void Init(int ID, ZombieEquipmentNew& holder) override;
    void ThrowTo(engine::SceneObject& player) override;
    void ThrowTo(const Body& body, std::function<void(const Body&)> onLanding);
    void Hide();  // until the next Init, also in the middle of a flight

    Body target;  // the dead enemy at whom the bottle is or will be thrown; empty if it is for the player

private:
    void OnFrame() override;
    void SetMyState(MyState state) override;
    void DoDeadExtend() override;
    void Throw(engine::Vec3 point);
    void Land();

    engine::Ref<ObliqueThrowing> obliqueThrowing;   // moves the bottle in an arc
    engine::Ref<engine::SceneObject> ActiveEffect;  // shows while the bottle flies
    engine::Ref<engine::SceneObject> enemyTarget;   // the player, if the bottle is thrown at him
    std::function<void(const Body&)> action;        // `onLanding`
};

}  // namespace Orvale
