#pragma once

#include "guns/fired/wave_item.h"

namespace Orvale {

// A wave that runs through all enemies on its way, and tells the HUD the number of its kills at its end. No
// gun sends such a wave. To see one, run `ORVALE_BUILD=dev ./play --scene Workbench` with a script that
// contains `call ShockWave.Roll`.
class ShockWave : public WaveItem {
    DESCRIBED(WaveItem)
public:
    void Init(const FiredShot& fired, const engine::Vec3& destination);
    void AddKill() { ++kills; }

    // The damage of the latest hit, and its kind
    double damage = 0;
    DamageType damageType = DamageType::Normal;
    int kills = 0;

private:
    void Roll();  // lets the wave run straight ahead; only for scripts
    engine::Routine<> Live() override;
    void OnTriggerEnter(engine::Collider& other) override {
        if (IsOut()) Pierce(other, this);  // hits what the wave touches
    }

    float lifeTime = 1;  // seconds
    float speed = 1;     // 2: in a second, the wave runs twice as far as `move`
    engine::Vec3 move;   // the way from its start to its destination
};

}  // namespace Orvale
