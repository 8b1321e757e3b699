#include "skills/abilities/sp_ab.h"

#include "config/config_manager.h"
#include "config/tables/guns/config_skill_sp_ab.h"
#include "effects/effect_pool_manager.h"
#include "engine/core/log.h"
#include "game/d_system.h"

namespace Orvale {

using namespace engine;

namespace {

// The branch of the skill tree (ConfigSkillSpAb) that has an element's damage and reach, or 0 if there is
// none. From Firework on, the branch numbers differ from the values of Skill_Type.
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
    for (const auto& [type, branch] : branches)
        if (type == element) return branch;
    return 0;
}

}  // namespace

void SpAb::Initialize() {
    // The record contains the sums of all nodes in the branch.
    if (const int branch = BranchOf(skilltype))
        fireSpABConfig = &DSystem::instance()->GetTotalSkillByBranch(branch);
    if (!fireSpABConfig) log::Error("Can not find " + ToText(skilltype));
    status = SpAbStatus::Ready;
    timeCooldown = 0;
    timeElapsed = 0;
}

void SpAb::ShowImpact(Vec3 point) const {
    // Step 3 of an ability is its hit.
    const std::string impact =
        ConfigManager::instance()->configSkillSpAbEff()->GetSkillSpAbEff(skilltype, StepSkill::Step3);
    if (!impact.empty()) EffectPoolManager::instance()->SpawnEffAt(impact, point);
}

void SpAb::OnUpdate(float deltaTime) {
    if (timeCooldown < 1) {
        status = SpAbStatus::Ready;
    } else {
        timeElapsed += deltaTime;
        if (timeElapsed < 1) return;
        timeElapsed -= 1;
        --timeCooldown;
    }
}

void SpAb::Initialize(Skill_Type element) {
    skilltype = element;
    Initialize();
}

}  // namespace Orvale
