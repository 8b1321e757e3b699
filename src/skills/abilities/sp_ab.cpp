#include "skills/abilities/sp_ab.h"

#include "config/config_manager.h"
#include "config/tables/guns/config_skill_sp_ab.h"
#include "effects/effect_pool_manager.h"
#include "engine/core/log.h"
#include "game/d_system.h"

namespace Orvale {

using namespace engine;

namespace {

int BranchOf(Skill_Type element) {
    using enum Skill_Type;
    constexpr std::pair<Skill_Type, int> branches[] = {{Fire, 1},
                                                       {Ice, 2},
                                                       {Lightning, 3},
                                                       {FireEnvir, 4},
                                                       {FireMiniGrenade, 5},
                                                       {FireSpecal, 6},
                                                       {FireRocketLauncher, 11},
                                                       {FireRocketLauncherMini, 12},
                                                       {WildLotusExplode, 14},
                                                       {DecimatorExplode, 15},
                                                       {VirusExplode, 16},
                                                       {DroneExplode, 17},
                                                       {Firework, 18},
                                                       {SunShine, 19},
                                                       {Trapper, 20},
                                                       {Bomb, 21},
                                                       {FireRaidboss, 201}};
    for (const auto& [each, branch] : branches)
        if (each == element) return branch;
    return 0;
}

}  // namespace

void SpAb::Initialize() {
    if (const int branch = BranchOf(skilltype))
        fireSpABConfig = &DSystem::instance()->GetTotalSkillByBranch(branch);
    if (!fireSpABConfig) log::Error("Can not find " + ToText(skilltype));
    status = SpAbStatus::Ready;
    timeCooldown = 0;
    timeElapsed = 0;
}

void SpAb::ShowImpact(Vec3 point) const {
    const std::string impact =
        ConfigManager::instance()->configSkillSpAbEff()->GetSkillSpAbEff(skilltype, StepSkill::Step3);
    if (!impact.empty()) EffectPoolManager::instance()->SpawnEffAt(impact, point);
}

void SpAb::OnUpdate(float deltaTime) {
    if (timeCooldown < 1) {
        status = SpAbStatus::Ready;
    } else if ((timeElapsed += deltaTime) >= 1) {
        timeElapsed -= 1;
        --timeCooldown;
    }
}

void SpAb::Initialize(Skill_Type element) {
    skilltype = element;
    Initialize();
}

}  // namespace Orvale
