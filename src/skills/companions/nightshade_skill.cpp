// From the first trigger on, bats rise near the enemies that the player sees. Each flies through up to three
// of them, who are slow for a while, and then away.

#include <algorithm>
#include <set>

#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/core/tween.h"
#include "engine/render/effect.h"
#include "player/player_controller.h"
#include "skills/frame/skill_family.h"
#include "skills/frame/skill_item.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

struct NightshadeSkillSet {
    DESCRIBED_RECORD()
    int amount = 5;  // at once
    float sizeMul = 1;
    float lifeTime = 2;  // after its last strike
    float damageMultiplier = 1.5f, moveSpeed = 8;
    int attackAmount = 3;
    bool isSlow = true;
};
DESCRIBE(NightshadeSkillSet, amount, sizeMul, lifeTime, damageMultiplier, moveSpeed, attackAmount, isSlow)

class NightshadeItem : public SkillItemWith<NightshadeSkillSet> {
    DESCRIBED(SkillItem)
    Routine<> Live() override {
        constexpr float kFades = 0.5f, kShrinks = 0.125f, kLongestStep = 1;
        struck.clear();
        if (target) Object().LookAt(Targets::AimPoint(*target, ZombiePart::Head));
        Vec3 way = Object().Forward();
        float end = kInfinity;
        for (Vec3 last = Position(); Time::Now() < end; co_await NextFrame()) {
            if (end == kInfinity && !Seek()) end = Time::Now() + set.lifeTime;
            if (target) way = Targets::AimPoint(*target, ZombiePart::Head) - Position();
            if (way.Length() > 0) SetTurn(Slerp(Turn(), Rotation::Look(way), set.moveSpeed * Time::Delta()));
            last = Position();
            SetPosition(last + Object().Forward() * std::min(kLongestStep, set.moveSpeed * Time::Delta()));
            for (const auto& enemy : Targets::OnLine(last, Position(), reach))
                if (struck.insert(enemy).second) Strike(*enemy);
        }
        Tween::Scale(Object(), {}, kShrinks);
        co_await Seconds(kFades);
    }

    // False when there is nobody left for it.
    bool Seek() {
        if (std::ssize(struck) < set.attackAmount) {
            if (target.IsAlive() && !struck.contains(target)) return true;
            Targets::Zombies seen = Targets::Visible(*launch->player);
            std::erase_if(seen, [&](const auto& enemy) { return struck.contains(enemy); });
            target = Claims().Next(seen, Position());
        } else {
            target = {};
        }
        return static_cast<bool>(target);
    }

    void Strike(ZombieBase& enemy) const {
        constexpr float kSlow = 5;
        Effect::Play(explosePrefab, Targets::AimPoint(enemy));
        Hit(enemy, set.damageMultiplier);
        if (set.isSlow)
            launch->Hold(enemy, {.kind = Hold::Slow, .seconds = kSlow, .strength = 0.5, .look = "Benighted"});
    }

    std::set<ZombieHandle> struck;
    float reach = 0.6f;
    TemplateRef explosePrefab;
};
DESCRIBE(NightshadeItem, reach, explosePrefab)

class NightshadeSkill : public SkillFamily<DamageType::Nightshade, NightshadeSkillSet> {
    DESCRIBED(BaseSkill)
    bool GoesOn() const override { return true; }
    void ActiveSkill(SkillManager&, const ZombieBehitEvent&) override {
        if (!releasing.IsRunning()) releasing = StartRoutine(ReleaseAgainAndAgain());
    }
    Routine<> ReleaseAgainAndAgain() {
        constexpr float AUTO_SPAWN_SKILL_TIME = 1;
        for (;;) co_await Seconds(Release() ? AUTO_SPAWN_SKILL_TIME : 0);
    }
    // False when there was nobody, or no room.
    bool Release() {
        constexpr std::size_t MAX_SKILL_AMOUNT = 20;
        constexpr float kNear = 4;
        std::erase_if(out, [](const auto& item) { return !item || !item->IsOut(); });
        const std::size_t before = out.size();
        Targets::Zombies seen = Targets::Visible(*player);
        seen.resize(std::min(
            {seen.size(), static_cast<std::size_t>(currentSkillSet.amount), MAX_SKILL_AMOUNT - before}));
        for (const auto& enemy : seen)
            out.push_back(launch->Spawn<NightshadeItem>(
                _skillItem,
                {Targets::GroundPoint(enemy->Position() + Random::InsideUnitSphere() * kNear),
                 {},
                 Vec3::One() * currentSkillSet.sizeMul},
                currentSkillSet, ZombieHandle(enemy)));
        return out.size() > before;
    }

    TemplateRef _skillItem;
    RoutineHandle releasing;
    std::vector<Ref<NightshadeItem>> out;
};
DESCRIBE(NightshadeSkill, _skillSets, _skillItem)

}  // namespace Orvale
