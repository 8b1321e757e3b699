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
constexpr int kStruckAtOnce = 2;  // players
constexpr int kBoltsEach = 2;     // bolts of lightning to each struck player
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

// His clip has reached the moment of the blow. Gun1 and Gun2 are his attacks with lightning.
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

// Strikes players at random, but only those who stand in front of him.
void ZombieBossChief::StrikeRandomPlayers() {
    std::vector<PlayerRef> living = FindAlivePlayers();
    ZURExtensions::ListExtensions::Shuffle(living);
    int struck = 0;
    for (const PlayerRef& player : living) {
        const bool isInFront = Dot(Object().Forward().Flat(), GetHorizontalDir(player->Position())) > 0;
        if (!isInFront) continue;
        player->BeHit(damage, ZombieModel::None, this);
        StrikeWithLightning(player->Object());
        ++struck;
        if (struck == kStruckAtOnce) return;
    }
}

// Only shows the lightning. The callers do the damage.
void ZombieBossChief::StrikeWithLightning(const engine::SceneObject& player) {
    constexpr float kOverhead = 1.25f;  // metres above the player's position, which is at his eyes
    const Vec3 from = fireObject->Position();
    const Vec3 to = player.Position() + Vec3::Up() * kOverhead;
    for (int bolt = 0; bolt < kBoltsEach; ++bolt) {
        const auto effect = EffectPoolManager::instance()->SpawnEff(strEffectLighting);
        if (!effect) return;
        effect->SetPosition(from);
        effect->Get<LighttingEffect>()->StartAction(from, to, /*haveCore=*/true, /*isFromBoss=*/true);
    }
}

}  // namespace Orvale
