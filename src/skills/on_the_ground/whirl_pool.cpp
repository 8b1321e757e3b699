// A whirlpool in the street. Whoever gets near is stunned, drawn in, and hurt once a second. Some whirlpools
// are larger, and at their end a shark leaps out of them and bites once.

#include "engine/core/random.h"
#include "engine/physics/physics.h"
#include "game/game_hub.h"
#include "game/helpers/d_define.h"
#include "player/player_controller.h"
#include "skills/frame/skill_item.h"
#include "zombies/classic/zombie_walking_base.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

class WhirlPool : public SkillItem {
    DESCRIBED(SkillItem)
    static constexpr float RANGE = 3, kRangeWithShark = 5;  // metres
    static constexpr int kStrikes = 5;                      // strikes in all, one a second

    Routine<> Live() override {
        caught.clear();
        constexpr float kUntilBite = 0.5f, kUntilGone = 1.5f;  // seconds, one after the other
        // WhirlPoolSpecialEffectRate is in per cent.
        const bool hasShark =
            GameHub::instance()->random.Range(0, 100) < launch->gunSkills.WhirlPoolSpecialEffectRate;
        range = hasShark ? kRangeWithShark : RANGE;
        water->SetLocalScale(Vec3::One() * (range / RANGE));
        shark->SetActive(false);
        for (int strike = 0; strike < kStrikes; ++strike) {
            co_await Seconds(1);
            DealDamagePerSec();
        }
        if (!hasShark) co_return;
        shark->SetActive(true);
        co_await Seconds(kUntilBite);
        launch->player->ShowSkillPopup(DamageType::Megadolon);  // the bite has a name of its own on the HUD
        MegalodonEffect();
        co_await Seconds(kUntilGone);
    }

    // Stuns the enemies who have just come near, and hurts all who have come near so far.
    void DealDamagePerSec() {
        constexpr float kHeight = 1;  // metres above or below the water, within which enemies are caught
        for (const auto& enemy : Targets::InDisc(Position(), range))
            if (std::abs(enemy->Position().y - Position().y) <= kHeight && caught.insert(enemy).second)
                SuckZbIn(*enemy);
        const HitOptions blow{
            .push = 0, .part = Random::Value() < 0.5f ? ZombiePart::LeftLegBelow : ZombiePart::RightLegBelow};
        for (const ZombieHandle& enemy : caught)
            if (enemy.IsAlive()) Hit(*enemy, 1, blow);
    }

    // Stuns the enemy. The whirlpool also draws him in if he can walk, no other skill pulls him
    // (IsMoveToPosition), and there is no wall on his way.
    void SuckZbIn(ZombieBase& enemy) {
        constexpr double kSpeed = 0.5;   // metres a second
        constexpr float kAside = 0.75f;  // metres, so that not all enemies end up in one point
        if (!Hold(enemy, {.kind = Hold::Stun})) return;
        if (!enemy.IsA(ZombieWalkingBase::DescribedType()) || enemy.IsMoveToPosition) return;
        const Vec3 goal = Position() + Vec3(Random::Range(-kAside, kAside), 0, 0);
        const Vec3 chest = Vec3::Up(), way = enemy.Position() - goal;
        if (!Physics::Raycast(goal + chest, way, way.Length(), DDefine::WallLayerMask))
            Hold(enemy, {.kind = Hold::Pull, .strength = kSpeed, .to = goal});
    }

    // The shark's bite. It kills enemies in the middle of the whirlpool. A boss loses a fifth of his full
    // health, and his armour doesn't help him.
    void MegalodonEffect() {
        constexpr float kBite = 1.5f;  // metres that the bite reaches
        SkillLaunch bite = *launch;    // a copy, because the bite has another damage for each enemy
        for (const ZombieHandle& enemy : caught) {
            if (!enemy.IsAlive() || Distance(enemy->Position(), Position()) >= kBite) continue;
            const bool isBoss = enemy->IsBoss();
            bite.damage = isBoss ? enemy->TotalHP() / 5 + enemy->GetCurArmor() : enemy->CurTotalHP();
            bite.Hit(*enemy, 1, {.from = Position(), .kills = !isBoss});
        }
    }

    Ref<SceneObject> water, shark;
    std::set<ZombieHandle> caught;  // who has come near so far
    float range = RANGE;            // metres
};
DESCRIBE(WhirlPool, water, shark)

}  // namespace Orvale
