#pragma once

#include "guns/fired/wave_item.h"

namespace Orvale {

// A wave that runs over enemies, through all of them, and tells of its kills at its end. No gun sends any: in
// the scene Workbench, `call ShockWave.Roll` lets one run ahead.
class ShockWave : public WaveItem {
    DESCRIBED(WaveItem)
public:
    void Init(const FiredShot& fired, const engine::Vec3& destination);
    void AddKill() { ++kills; }

    double damage = 0;  // of its latest hit
    DamageType damageType = DamageType::Normal;
    int kills = 0;

private:
    void Roll();
    engine::Routine<> Live() override;
    void OnTriggerEnter(engine::Collider& other) override {
        if (IsOut()) Pierce(other, this);
    }

    float lifeTime = 1, speed = 1;  // seconds; shares of its way a second
    engine::Vec3 move;
};

}  // namespace Orvale
