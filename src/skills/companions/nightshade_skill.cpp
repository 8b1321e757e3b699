// When a hit has set off the skill, bats appear near the enemies who are not behind a wall, again and again
// until the battle ends. Each bat flies through up to three enemies, hurts them and slows them down. Then it
// flies away.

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
    int amount = 5;  // bats that appear at the same time
    float sizeMul = 1;
    float lifeTime = 2;             // seconds that a bat flies on when it has no enemy left
    float damageMultiplier = 1.5f;  // times the damage of the gun's hit that has set off the skill
    float moveSpeed = 8;            // metres a second; a faster bat also turns faster
    int attackAmount = 3;           // enemies through whom a bat flies
    bool isSlow = true;             // whether these enemies are slowed down
};
DESCRIBE(NightshadeSkillSet, amount, sizeMul, lifeTime, damageMultiplier, moveSpeed, attackAmount, isSlow)

// A bat.
class NightshadeItem : public SkillItemWith<NightshadeSkillSet> {
    DESCRIBED(SkillItem)
    Routine<> Live() override {
        constexpr float kFades = 0.5f, kShrinks = 0.125f;  // seconds
        constexpr float kLongestStep = 1;                  // metres in one frame, also in a slow one
        struck.clear();
        if (target) Object().LookAt(Targets::AimPoint(*target, ZombiePart::Head));
        Vec3 way = Object().Forward();
        float end = kInfinity;  // game time; infinite as long as there are enemies left for this bat
        for (; Time::Now() < end; co_await NextFrame()) {
            if (end == kInfinity && !Seek()) end = Time::Now() + set.lifeTime;
            if (target) way = Targets::AimPoint(*target, ZombiePart::Head) - Position();
            if (way.Length() > 0) SetTurn(Slerp(Turn(), Rotation::Look(way), set.moveSpeed * Time::Delta()));
            const Vec3 last = Position();
            SetPosition(last + Object().Forward() * std::min(kLongestStep, set.moveSpeed * Time::Delta()));
            for (const auto& enemy : Targets::OnLine(last, Position(), reach)) {
                const bool isNew = struck.insert(enemy).second;
                if (isNew) Strike(*enemy);
            }
        }
        Tween::Scale(Object(), /*scale=*/{}, kShrinks);
        co_await Seconds(kFades);
    }

    // Keeps the present enemy, or chooses another visible one. False if the bat has struck often enough, or
    // if nobody is left.
    bool Seek() {
        if (std::ssize(struck) < set.attackAmount) {
            if (target.IsAlive() && !struck.contains(target)) return true;
            Targets::Zombies seen = Targets::Visible(*launch->player);
            std::erase_if(seen, [&](const auto& enemy) { return struck.contains(enemy); });
            target = Targets::Nearest(seen, Position());
        } else {
            target = {};
        }
        return static_cast<bool>(target);
    }

    // Hurts the enemy, and slows him down to half his speed.
    void Strike(ZombieBase& enemy) const {
        constexpr float kSlow = 5;  // seconds
        Effect::Play(explosePrefab, Targets::AimPoint(enemy));
        Hit(enemy, set.damageMultiplier);
        if (set.isSlow)
            launch->Hold(enemy, {.kind = Hold::Slow, .seconds = kSlow, .strength = 0.5, .look = "Benighted"});
    }

    std::set<ZombieHandle> struck;  // the enemies through whom the bat has flown
    float reach = 0.6f;             // metres to each side of the bat's way
    TemplateRef explosePrefab;
};
DESCRIBE(NightshadeItem, reach, explosePrefab)

class NightshadeSkill : public SkillFamily<DamageType::Nightshade, NightshadeSkillSet> {
    DESCRIBED(BaseSkill)
    bool GoesOn() const override { return true; }  // bats appear until the battle ends, without further hits
    void ActiveSkill(SkillManager&, const ZombieBehitEvent&) override {
        if (!releasing.IsRunning()) releasing = StartRoutine(ReleaseAgainAndAgain());
    }
    Routine<> ReleaseAgainAndAgain() {
        constexpr float AUTO_SPAWN_SKILL_TIME = 1;  // second until the next bats
        constexpr float kNextFrame = 0;             // if no bat has come, Release is tried again at once
        for (;;) co_await Seconds(Release() ? AUTO_SPAWN_SKILL_TIME : kNextFrame);
    }
    // Sends out a bat for each enemy who is not behind a wall, up to `amount`. False if none has come,
    // because there is no enemy, or because there are too many bats already.
    bool Release() {
        constexpr std::size_t MAX_SKILL_AMOUNT = 20;  // bats at the same time
        constexpr float kNear = 4;                    // metres from an enemy to his bat
        std::erase_if(out, [](const auto& item) { return !item || !item->IsOut(); });
        const std::size_t before = out.size();
        Targets::Zombies seen = Targets::Visible(*player);
        seen.resize(std::min(
            {seen.size(), static_cast<std::size_t>(currentSkillSet.amount), MAX_SKILL_AMOUNT - before}));
        for (const auto& enemy : seen)
            out.push_back(launch->Spawn<NightshadeItem>(
                _skillItem,
                {Targets::StandingPoint(enemy->Position() + Random::InsideUnitSphere() * kNear),
                 /*turn=*/{}, Vec3::One() * currentSkillSet.sizeMul},
                currentSkillSet, ZombieHandle(enemy)));
        return out.size() > before;
    }

    TemplateRef _skillItem;
    RoutineHandle releasing;
    std::vector<Ref<NightshadeItem>> out;  // the bats in the battle
};
DESCRIBE(NightshadeSkill, _skillSets, _skillItem)

}  // namespace Orvale
