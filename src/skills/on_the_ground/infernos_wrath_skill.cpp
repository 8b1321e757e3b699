// Hands rise out of the ground, the first under whoever was hit. They hold and drag all around them, and
// strike who is close. Out of each then comes a reaper, who goes for one whom it has slowed, and leaves marks
// on everybody near as he goes.

#include "core/list_extensions.h"
#include "engine/animation/animator.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/render/effect.h"
#include "player/player_controller.h"
#include "skills/frame/riding_mark.h"
#include "skills/frame/skill_family.h"
#include "skills/frame/skill_item.h"
#include "skills/frame/vanish.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

struct InfernosWrathSkillSet {
    DESCRIBED_RECORD()
    int amount = 5;
    float sizeMul = 1;
    float slowTime = 3, slowMultiplier = 0.5f;  // of a hand's strike; 0: no reaper comes
    float range = 8, rangeDamage = 2, damageMultiplier = 12;
    float grimReaperInitDuration = 1.5f, grimReaperFindingTimeout = 7, grimReaperAttackRange = 1.5f;
    float grimReaperAttackNormalDamageMul = 3.5f, grimReaperAttackSpecialDamageMul = 7;
    bool isUlti = true;  // he marks everybody at his end
    float ultiDamagePerSecond = 5, ultiThreshold = 1, ultiRange = 1.5f, ultiExploseDamage = 12;
};
DESCRIBE(InfernosWrathSkillSet, amount, sizeMul, slowTime, slowMultiplier, range, rangeDamage,
         damageMultiplier, grimReaperInitDuration, grimReaperFindingTimeout, grimReaperAttackRange,
         grimReaperAttackNormalDamageMul, grimReaperAttackSpecialDamageMul, isUlti, ultiDamagePerSecond,
         ultiThreshold, ultiRange, ultiExploseDamage)

// Burns at the feet of its enemy.
class InfernosWrathMark : public RidingMark {
    DESCRIBED(RidingMark)
    Vec3 Seat(ZombieBase& enemy, const Rotation&) const override { return enemy.Position(); }
};
DESCRIBE(InfernosWrathMark)

// The reaper.
class GrimReeaperController : public SkillItem {
    DESCRIBED(SkillItem)
public:
    void Init(const InfernosWrathSkillSet& record, const std::vector<ZombieHandle>& slowed) {
        set = record, _slowZombies = slowed;
    }

private:
    Routine<> Live() override {
        constexpr float kFliesOff = 1;
        const float timeout = Time::Now() + set.grimReaperFindingTimeout;
        Pose({});
        co_await Seconds(set.grimReaperInitDuration);
        co_await Hunt(timeout);
        if (set.isUlti) co_await Ulti();
        Pose({});
        Effect::Play(_fxFlyOnDisappear, Position());
        co_await Vanish(Object(), kFliesOff);
    }

    // One attack is all he makes.
    Routine<> Hunt(float timeout) {
        bool isTold = false;
        for (; Time::Now() < timeout; co_await NextFrame()) {
            const ZombieHandle target = FindingTarget();
            if (!target && !std::exchange(isTold, true)) {
                log::Info("2");
                log::Info("No zombie to attack");
            }
            if (!target) continue;
            const bool isThere = co_await MoveTo(target, timeout);
            if (isThere) co_return co_await Attack(target);
        }
    }

    ZombieHandle FindingTarget() const {
        std::vector<ZombieHandle> alive = _slowZombies;
        std::erase_if(alive, [](const ZombieHandle& enemy) { return !enemy.IsAlive(); });
        if (!alive.empty()) return ListExtensions::RandomElement(alive);
        Claims nearest;
        return nearest.Next(Targets::Visible(*launch->player), Position());
    }

    Routine<bool> MoveTo(ZombieHandle target, float timeout) {
        constexpr float kNear = 1, _moveSpeed = 10;
        Pose("isMoving");
        while (target.IsAlive() && Time::Now() < timeout) {
            const Vec3 way = target->Position() - Position();
            if (way.Flat().Length() > 0) SetTurn(Rotation::Look(way.Flat()));
            if (way.Length() < kNear) co_return true;
            SetPosition(MoveTowards(Position(), target->Position(), _moveSpeed * Time::Delta()));
            co_await NextFrame();
        }
        Pose({});
        co_return false;
    }

    Routine<> Attack(ZombieHandle target) {
        constexpr float kFirst = 0.3f, kSecond = 0.5f, kLast = 2.1f, kSlow = 0.1f, kSlowTime = 3;
        Pose("isAttacking");
        if (target.IsAlive())
            launch->Hold(*target, {.kind = Hold::Slow, .seconds = kSlowTime, .strength = kSlow});
        co_await Seconds(kFirst);
        Strike(target, set.grimReaperAttackNormalDamageMul, _fxAttacking);
        co_await Seconds(kSecond);
        Strike(target, set.grimReaperAttackNormalDamageMul, _fxAttacking);
        co_await Seconds(kLast);
        Strike(target, set.grimReaperAttackSpecialDamageMul, _fxAttackingFinal);
    }

    // His target takes each strike twice.
    void Strike(const ZombieHandle& target, float factor, const TemplateRef& effect) const {
        Effect::Play(effect, Position(), Turn());
        auto struck = Targets::InDisc(Position(), set.grimReaperAttackRange);
        if (target.IsAlive()) struck.push_back(target.Get());
        Hit(struck, factor);
    }

    Routine<> Ulti() {
        constexpr float kMarks = 1.5f, kMarkTime = 2.5f, kLasts = 3.5f;
        Pose("isUlti");
        Effect::Play(_fxUlti, Position());
        co_await Seconds(kMarks);
        for (const auto& enemy : Targets::InDisc(Position(), set.range)) MarkZombie(*enemy, kMarkTime);
        float left = kLasts - kMarks;
        for (; left > set.ultiThreshold; left -= set.ultiThreshold) {
            co_await Seconds(set.ultiThreshold);
            Hit(Targets::InDisc(Position(), set.ultiRange), set.ultiDamagePerSecond);
        }
        co_await Seconds(left);
    }

    // It hurts only whom it is on.
    void MarkZombie(ZombieBase& enemy, float seconds) const {
        const auto explode = [by = launch, factor = set.ultiExploseDamage, effect = _efxExplose](
                                 Vec3 place, ZombieBase* alive) {
            Effect::Play(effect, place);
            if (alive) by->Hit(*alive, factor, {.from = place});
        };
        launch->AddMark(enemy, _markPrefab, explode, seconds);
    }

    void Pose(std::string_view pose) {
        for (const char* each : {"isMoving", "isAttacking", "isUlti"})
            Get<Animator>()->SetBool(each, pose == each);
    }

    InfernosWrathSkillSet set;
    std::vector<ZombieHandle> _slowZombies;
    TemplateRef _fxFlyOnDisappear, _fxAttacking, _fxAttackingFinal, _fxUlti, _markPrefab, _efxExplose;
};
DESCRIBE(GrimReeaperController, _fxFlyOnDisappear, _fxAttacking, _fxAttackingFinal, _fxUlti, _markPrefab,
         _efxExplose)

// A hand.
class InfernosWrathItem : public SkillItemWith<InfernosWrathSkillSet> {
    DESCRIBED(SkillItem)
    Routine<> Live() override {
        constexpr float kStrikes = 4, kLetsGo = 3;
        Object().SetLocalScale(Vec3::One() * set.sizeMul);
        for (const auto& enemy : Targets::InDisc(Position(), set.range)) StuckZbIn(*enemy);
        co_await Seconds(kStrikes);
        const bool isSlow = set.slowTime > 0 && set.slowMultiplier > 0;
        std::vector<ZombieHandle> slowed;
        Effect::Play(_fxStrike, Position());
        for (const auto& enemy : Targets::InDisc(Position(), set.rangeDamage)) {
            Hit(*enemy, set.damageMultiplier);
            if (!isSlow) continue;
            slowed.push_back(enemy);
            launch->Hold(*enemy,
                         {.kind = Hold::Slow, .seconds = set.slowTime, .strength = set.slowMultiplier});
        }
        co_await Seconds(kLetsGo);
        if (isSlow) launch->Spawn<GrimReeaperController>(_grimReaper, Position(), set, slowed);
    }

    void StuckZbIn(ZombieBase& enemy) {
        constexpr float kDrags = 0.25f, kAside = 0.25f;
        Hold(enemy, {.kind = Hold::Freeze, .look = "Gripped"});
        Hold(enemy, {.kind = Hold::Pull,
                     .strength = kDrags,
                     .to = Position() + Vec3::Right() * Random::Range(-kAside, kAside)});
    }

    TemplateRef _fxStrike, _grimReaper;
};
DESCRIBE(InfernosWrathItem, _fxStrike, _grimReaper)

class InfernosWrathSkill : public SkillFamily<DamageType::InfernosWrath, InfernosWrathSkillSet> {
    DESCRIBED(BaseSkill)
    void ActiveSkill(SkillManager&, const ZombieBehitEvent& hit) override {
        StartRoutine(SpawnSkillItem(hit.zombie, currentSkillSet));
    }

    // One hand a frame: under the enemy himself, then under those around him, and what is left near any of
    // them.
    Routine<> SpawnSkillItem(ZombieHandle hit, InfernosWrathSkillSet set) {
        constexpr float kScatter = 5, kAbove = 0.1f;
        LastPlace centre(hit);
        std::vector<Vec3> places;
        for (const auto& enemy : Targets::InDisc(centre.Get(), set.range))
            places.insert(enemy.Get() == hit.Get() ? places.begin() : places.end(), enemy->Position());
        const std::vector<Vec3> around = places.empty() ? std::vector{centre.Get()} : places;
        places.resize(std::min(places.size(), static_cast<std::size_t>(set.amount)));
        while (std::ssize(places) < set.amount) {
            const Vec2 aside = Random::InsideUnitCircle() * kScatter;
            places.push_back(ListExtensions::RandomElement(around) + Vec3(aside.x, 0, aside.y));
        }
        for (const Vec3 place : places) {
            launch->Spawn<InfernosWrathItem>(_skillItem, place + Vec3::Up() * kAbove, set);
            co_await EndOfFrame();
        }
    }
    TemplateRef _skillItem;
};
DESCRIBE(InfernosWrathSkill, _skillSets, _skillItem)

}  // namespace Orvale
