#pragma once

#include "effects/beams/electric_arcs.h"
#include "engine/render/line.h"

namespace Orvale {

class GunController;
class ZombieBase;

// The electric arcs on an enemy. Each enemy has them at most once. When he dies, the lightning of the gun
// BrokenThor adds a third arc, the "dead line", from his body to the muzzle.
class ElectricEffect final : public ElectricArcs {
    DESCRIBED(ElectricArcs)
public:
    static constexpr float ActiveTime = 1.25f;  // seconds

    static bool Has(const ZombieBase& zombie);
    void Init(ZombieBase& struck, GunController& source, bool hasDeadLine);

private:
    void OnFrame() override;
    void OnDisable() override;
    void DrawDeadLine();

    engine::Ref<engine::Line> deadLine;

    engine::Ref<ZombieBase> zombie;
    // `hasDead`: whether the enemy has died. `showDeadLine`: whether he then gets the dead line.
    bool hasDead = false, showDeadLine = false;
    float timeCounter = 0;  // seconds since the arcs got their present shape
};

}  // namespace Orvale
