// A whirlpool in the street. Whoever gets near is drawn in and worn down. In some lives a shark, which bites
// once.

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
    static constexpr float RANGE = 3, kWideRange = 5;
    static constexpr int kTicks = 5;  // one a second

    Routine<> Live() override {
        caught.clear();
        const bool isSpecial =
            GameHub::instance()->random.Range(0, 100) < launch->skin.WhirlPoolSpecialEffectRate;
        range = isSpecial ? kWideRange : RANGE;
        water->SetLocalScale(Vec3::One() * (range / RANGE));
        shark->SetActive(false);
        for (int tick = 0; tick < kTicks; ++tick) {
            co_await Seconds(1);
            DealDamagePerSec();
        }
        if (!isSpecial) co_return;
        shark->SetActive(true);  // it leaps
        co_await Seconds(0.5f);
        launch->player->ShowSkillPopup(DamageType::Megadolon);
        MegalodonEffect();
        co_await Seconds(1.5f);
    }

    void DealDamagePerSec() {
        constexpr float kHeight = 1;
        for (const auto& enemy : Targets::InDisc(Position(), range))
            if (std::abs(enemy->Position().y - Position().y) <= kHeight && caught.insert(enemy).second)
                SuckZbIn(*enemy);
        const HitOptions blow{
            .push = 0, .part = Random::Value() < 0.5f ? ZombiePart::LeftLegBelow : ZombiePart::RightLegBelow};
        for (const ZombieHandle& enemy : caught)
            if (enemy.IsAlive()) Hit(*enemy, 1, blow);
    }

    // Not through a wall.
    void SuckZbIn(ZombieBase& enemy) {
        constexpr float kAside = 0.75f;
        if (!Hold(enemy, {}) || !enemy.IsA(ZombieWalkingBase::DescribedType()) || enemy.IsMoveToPosition)
            return;
        const Vec3 goal = Position() + Vec3(Random::Range(-kAside, kAside), 0, 0);
        const Vec3 chest = Vec3::Up(), way = enemy.Position() - goal;
        if (!Physics::Raycast(goal + chest, way, way.Length(), DDefine::WallLayerMask))
            Hold(enemy, {.kind = Hold::Pull, .strength = 0.5, .to = goal});
    }

    // Of a boss it takes a fifth.
    void MegalodonEffect() {
        constexpr float kBite = 1.5f;
        SkillLaunch bite = *launch;
        for (const ZombieHandle& enemy : caught) {
            if (!enemy.IsAlive() || Distance(enemy->Position(), Position()) >= kBite) continue;
            const bool isBoss = enemy->IsBoss();
            bite.damage = isBoss ? enemy->TotalHP() / 5 + enemy->GetCurArmor() : enemy->CurTotalHP();
            bite.Hit(*enemy, 1, {.from = Position(), .kills = !isBoss});
        }
    }

    Ref<SceneObject> water, shark;
    std::set<ZombieHandle> caught;
    float range = RANGE;
};
DESCRIBE(WhirlPool, water, shark)

}  // namespace Orvale
