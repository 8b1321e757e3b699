#include "guns/parts/minigun_over_heat.h"

#include "engine/core/time.h"
#include "engine/render/particle_system.h"
#include "engine/render/solids.h"
#include "engine/scene/template.h"
#include "game/performance/optimize_controller.h"

namespace Orvale {

using namespace engine;

DESCRIBE(MinigunOverHeat, overheatMesh, firePoint, smokeOverheatHigh, smokeOverheatLow)

void MinigunOverHeat::OnSceneStart() {
    heatStatusCount = 0;
    // Slow devices get a simpler smoke.
    const bool isSlow = OptimizeController::GetCurPerformance() == PerformanceType::LOW;
    const TemplateRef original = Template::Named(isSlow ? smokeOverheatLow : smokeOverheatHigh);
    if (original) smoke = original->Clone(firePoint.Get())->Get<ParticleSystem>();
    if (smoke) smoke->Play();
}

void MinigunOverHeat::OnFrame() {
    constexpr float kCoolingPerSecond = 0.05f;  // of full heat, so a glowing barrel is cold after 20 seconds
    constexpr float kMostSmoke = 15;            // puffs a second
    heatStatusCount = Clamp01(heatStatusCount - kCoolingPerSecond * Time::Delta());
    smoke->SetRate(heatStatusCount * kMostSmoke);
    // At full heat the barrel glows orange.
    overheatMesh->Get<Solids>()->OwnMaterial().Set("_EmissionColor",
                                                   Colour{1, 0.35f, 0.12f} * heatStatusCount);
}

}  // namespace Orvale
