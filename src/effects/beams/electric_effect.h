#pragma once

#include "effects/beams/electric_arcs.h"
#include "engine/render/line.h"

namespace Orvale {

class GunController;
class ZombieBase;

// On an enemy, at most one on each. When it dies, a further arc may join it to the muzzle.
class ElectricEffect final : public ElectricArcs {
    DESCRIBED(ElectricArcs)
public:
    static constexpr float ActiveTime = 1.25f;

    static bool Has(const ZombieBase& zombie);
    void Init(ZombieBase& struck, GunController& source, bool hasDeadLine);

private:
    void OnFrame() override;
    void OnDisable() override;
    void DrawDeadLine();

    engine::Ref<engine::Line> deadLine;

    engine::Ref<ZombieBase> zombie;
    bool hasDead = false, showDeadLine = false;
    float timeCounter = 0;
};

}  // namespace Orvale
