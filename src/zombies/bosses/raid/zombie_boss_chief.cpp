#include "zombies/bosses/raid/zombie_boss_chief.h"

#include "core/list_extensions.h"
#include "effects/beams/lightting_effect.h"
#include "effects/effect_pool_manager.h"
#include "game/d_system.h"
#include "player/player_controller.h"

namespace Orvale {

using engine::Vec3;

DESCRIBE(ZombieBossChief, fireObject, melleeTrialEffect, chargeEffect, charge2Effect, attackFar1Effect,
         attackFar2Effect, strEffectLighting, ShowFarAttackEffect, ShowChargeEffect, ShowCharge2Effect,
         ShowMeleeTrailEffect, AttackDone)

namespace {
constexpr int kStruckAtOnce = 2, kBoltsEach = 2;
}  // namespace

void ZombieBossChief::StateAttack(StateMachine& machine, Phase phase) {
    ZombieWalkRaidboss::StateAttack(machine, phase);
    if (phase == Phase::Enter)
        for (const ObjectRef& effect : {attackFar1Effect, attackFar2Effect}) effect->SetActive(false);
    if (phase == Phase::Exit) melleeTrialEffect->SetActive(false);
}

void ZombieBossChief::ShowFarAttackEffect() {
    if (curAttackType == AnimAttackType::Gun1) attackFar1Effect->SetActive(true);
    if (curAttackType == AnimAttackType::Gun2) attackFar2Effect->SetActive(true);
}

void ZombieBossChief::AttackDone() {
    if (isDead()) return;
    hasAttackPlayer = false;
    if (curAttackType == AnimAttackType::Gun2) {
        StrikeRandomPlayers();
    } else if (targetPlayer()) {
        StrikeTarget();
        if (curAttackType == AnimAttackType::Gun1) StrikeWithLightning(*GetTarget());
    }
    for (const ObjectRef& effect : {chargeEffect, charge2Effect}) effect->SetActive(false);
}

void ZombieBossChief::StrikeRandomPlayers() {
    std::vector<PlayerRef> living = FindAlivePlayers();
    ZURExtensions::ListExtensions::Shuffle(living);
    int struck = 0;
    for (const PlayerRef& player : living) {
        if (Dot(Object().Forward().Flat(), GetHorizontalDir(player->Position())) <= 0) continue;
        player->BeHit(damage, ZombieModel::None, this);
        StrikeWithLightning(player->Object());
        if (++struck == kStruckAtOnce) return;
    }
}

void ZombieBossChief::StrikeWithLightning(const engine::SceneObject& player) {
    for (int bolt = 0; bolt < kBoltsEach; ++bolt) {
        const auto effect = EffectPoolManager::instance()->SpawnEff(strEffectLighting);
        if (!effect) return;
        effect->SetPosition(fireObject->Position());
        effect->Get<LighttingEffect>()->StartAction(fireObject->Position(),
                                                    player.Position() + Vec3::Up() * 1.25f, true, true);
    }
}

}  // namespace Orvale
