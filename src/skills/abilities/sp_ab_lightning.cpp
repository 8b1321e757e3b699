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

// Unlike the other abilities, lightning also goes through enemies who are dead already, as long as their
// bodies are there.
void SpAbLightning::FindZombies(SceneObject* /*hitObject*/, Vec3 hitPoint) {
    zombiesAffected.clear();
    for (const Ref<ZombieBase>& zombie : ZombiePoolManager::Instance()->zombiesSpawned) {
        const float distance = Distance(zombie->Position(), hitPoint);
        if (distance < fireSpABConfig->areaOfEffect) zombiesAffected.push_back({distance, zombie});
    }
    std::ranges::stable_sort(zombiesAffected, {}, &ZombieSkillAffect::distance);
    const std::size_t longestChain = fireSpABConfig->numChain;  // enemies
    if (zombiesAffected.size() > longestChain) zombiesAffected.resize(longestChain);
}

// Sends lightning through the whole chain of enemies. It makes no difference what a shot has hit: the chain
// always begins at the enemy nearest to the player.
void SpAbLightning::OnFirstHit(PlayerController& player, SceneObject* /*hitObject*/, Vec3 /*hitPoint*/,
                               bool /*powerFirstBullet*/) {
    FindZombies(/*hitObject=*/nullptr, player.Position());
    Ref<SceneObject> previous;  // where the next bolt starts: the pelvis of the enemy before
    for (const auto& [distance, zombie] : std::vector(zombiesAffected)) {
        // Hits the enemy and starts the effect of lightning. If he dies, isRagdoll throws his body away.
        zombie->zombieSbApEffControl->InitializeSpAb(player, *fireSpABConfig, player.Position(), skilltype,
                                                     /*isRagdoll=*/true);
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
    OnFirstHit(player, /*hitObject=*/nullptr, /*hitPoint=*/{}, /*powerFirstBullet=*/false);
    player.PlayLightingShow();  // only looks dangerous: the sparks around the player hurt nobody
}

}  // namespace Orvale
