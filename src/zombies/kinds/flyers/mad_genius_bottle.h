#pragma once

#include <functional>

#include "zombies/gear/equipment_new.h"

namespace Orvale {

class ObliqueThrowing;

// What the mad genius throws, at the player or at a body. It can be shot in his hand and in the air. However
// it ends, he then takes out the next.
class MadGeniusBottle final : public EquipmentNew {
    DESCRIBED(EquipmentNew)
public:
    using Body = engine::Ref<ZombieNormalNew>;

    void Init(int ID, ZombieEquipmentNew& holder) override;
    void ThrowTo(engine::SceneObject& player) override;
    void ThrowTo(const Body& body, std::function<void(const Body&)> onLanding);
    void Hide();

    Body target;

private:
    void OnFrame() override;
    void SetMyState(MyState state) override;
    void DoDeadExtend() override;
    void Throw(engine::Vec3 point);
    void Land();

    engine::Ref<ObliqueThrowing> obliqueThrowing;
    engine::Ref<engine::SceneObject> ActiveEffect;  // in the air
    engine::Ref<engine::SceneObject> enemyTarget;
    std::function<void(const Body&)> action;
};

}  // namespace Orvale
