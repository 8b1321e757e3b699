#include "skills/abilities/sp_ab_lightning.h"

#include <algorithm>

#include "config/tables/guns/config_skill_sp_ab.h"
#include "engine/core/log.h"
#include "player/player_controller.h"
#include "skills/abilities/effect_skill_on_line.h"
#include "terms/skill_type.h"
#include "zombies/body/zombie_bone.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"
#include "zombies/zombie_sb_ap_eff_control.h"

namespace Orvale {

using namespace engine;

void SpAbLightning::Initialize() {
    skilltype = Skill_Type::Lightning;
    SpAb::Initialize();
}

void SpAbLightning::FindZombies(SceneObject*, Vec3 hitPoint) {
    zombiesAffected.clear();
    for (const Ref<ZombieBase>& zombie : ZombiePoolManager::Instance()->zombiesSpawned)
        if (const float distance = Distance(zombie->Position(), hitPoint);
            distance < fireSpABConfig->areaOfEffect)
            zombiesAffected.push_back({distance, zombie});
    std::ranges::stable_sort(zombiesAffected, {}, &ZombieSkillAffect::distance);
    if (zombiesAffected.size() > fireSpABConfig->numChain) zombiesAffected.resize(fireSpABConfig->numChain);
}

void SpAbLightning::OnFirstHit(PlayerController& player, SceneObject*, Vec3, bool) {
    FindZombies(nullptr, player.Position());
    Ref<SceneObject> previous;
    for (const auto& [distance, zombie] : std::vector(zombiesAffected)) {
        zombie->zombieSbApEffControl->InitializeSpAb(player, *fireSpABConfig, player.Position(), skilltype,
                                                     true);
        Ref<SceneObject> anchor = ZombieBone::Find(zombie->Object(), BonePartName::Pelvis);
        if (!anchor) anchor = zombie->Object();
        if (previous)
            SceneObject::Create("Lightning")
                ->Add<EffectSkillOnLine>()
                ->PlayEffect(previous, anchor, fireSpABConfig->timeAlive);
        previous = anchor;
    }
}

void SpAbLightning::OnFirstHit(PlayerController& player) {
    OnFirstHit(player, nullptr, {}, false);
    player.PlayLightingShow();
}

}  // namespace Orvale
