// Hands rise out of the ground, the first one under the enemy who was hit. A hand goes through these steps:
// 1. It holds all enemies around it, and drags them towards itself.
// 2. It strikes those who are close, and slows them.
// 3. It releases everybody, and a reaper comes out of it. He attacks one of the slowed enemies.
// 4. Before he leaves, he puts marks on all enemies near him. A mark bursts after a while.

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

// All damage values are multiples of the damage of the hit that set the skill off.
struct InfernosWrathSkillSet {
    DESCRIBED_RECORD()
    int amount = 5;  // hands
    float sizeMul = 1;
    // How a hand's strike slows enemies: for how many seconds, and what is left of their speed. If one of the
    // two is 0, nobody is slowed and no reaper comes.
    float slowTime = 3, slowMultiplier = 0.5f;
    float range = 8;              // metres within which a hand holds enemies, and the reaper marks them
    float rangeDamage = 2;        // metres that a hand's strike reaches
    float damageMultiplier = 12;  // damage of a hand's strike

    float grimReaperInitDuration = 1.5f;  // seconds that the reaper takes to rise
    float grimReaperFindingTimeout = 7;   // seconds from the reaper's start until he gives up his hunt
    float grimReaperAttackRange = 1.5f;   // metres
    float grimReaperAttackNormalDamageMul = 3.5f;  // damage of the reaper's first two strikes
    float grimReaperAttackSpecialDamageMul = 7;    // damage of the reaper's third and last strike

    // ---- What the reaper does before he leaves: he marks enemies, and strikes around himself.
    bool isUlti = true;             // whether he does this at all
    float ultiDamagePerSecond = 5;  // damage of each strike around himself, not of a second
    float ultiThreshold = 1;        // seconds between two of these strikes
    float ultiRange = 1.5f;         // metres that these strikes reach
    float ultiExploseDamage = 12;   // damage of a mark's burst
};
DESCRIBE(InfernosWrathSkillSet, amount, sizeMul, slowTime, slowMultiplier, range, rangeDamage,
         damageMultiplier, grimReaperInitDuration, grimReaperFindingTimeout, grimReaperAttackRange,
         grimReaperAttackNormalDamageMul, grimReaperAttackSpecialDamageMul, isUlti, ultiDamagePerSecond,
         ultiThreshold, ultiRange, ultiExploseDamage)

// The reaper's mark burns at the feet of its enemy.
class InfernosWrathMark : public RidingMark {
    DESCRIBED(RidingMark)
    Vec3 Seat(ZombieBase& enemy, const Rotation&) const override { return enemy.Position(); }
};
DESCRIBE(InfernosWrathMark)

// The reaper who comes out of a hand
class GrimReeaperController : public SkillItem {
    DESCRIBED(SkillItem)
public:
    void Init(const InfernosWrathSkillSet& record, const std::vector<ZombieHandle>& slowed) {
        set = record;
        _slowZombies = slowed;
    }

private:
    Routine<> Live() override {
        constexpr float kVanishes = 1;  // seconds
        const float timeout = Time::Now() + set.grimReaperFindingTimeout;
        Pose({});  // idles
        co_await Seconds(set.grimReaperInitDuration);
        co_await Hunt(timeout);
        if (set.isUlti) co_await Ulti();
        Pose({});
        Effect::Play(_fxFlyOnDisappear, Position());
        co_await Vanish(Object(), kVanishes);
    }

    // The reaper goes after one enemy after another until he has reached and attacked one of them.
    Routine<> Hunt(float timeout) {
        bool isLogged = false;
        for (; Time::Now() < timeout; co_await NextFrame()) {
            const ZombieHandle target = FindingTarget();
            // The log has to contain exactly these two texts, although the first one says nothing.
            if (!target && !isLogged) {
                isLogged = true;
                log::Info("2");
                log::Info("No zombie to attack");
            }
            if (!target) continue;
            const bool hasReachedHim = co_await MoveTo(target, timeout);
            if (hasReachedHim) co_return co_await Attack(target);
        }
    }

    // A random one of the enemies whom the hand has slowed. If all of them are dead, the enemy who is the
    // nearest to the reaper, among those whom the player sees.
    ZombieHandle FindingTarget() const {
        std::vector<ZombieHandle> alive = _slowZombies;
        std::erase_if(alive, [](const ZombieHandle& enemy) { return !enemy.IsAlive(); });
        if (!alive.empty()) return ListExtensions::RandomElement(alive);
        return Targets::Nearest(Targets::Visible(*launch->player), Position());
    }

    // The result is false if the enemy dies, or the time is up, before the reaper has reached him.
    Routine<bool> MoveTo(ZombieHandle target, float timeout) {
        constexpr float kNear = 1;        // metres from the enemy at which the reaper has reached him
        constexpr float _moveSpeed = 10;  // metres a second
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
        // Seconds from the start to the first strike, then to the second one, and then to the last
        constexpr float kUntilFirst = 0.3f, kUntilSecond = 0.5f, kUntilLast = 2.1f;
        constexpr float kSlowTime = 3;  // seconds
        constexpr float kSlow = 0.1f;   // what is left of the target's speed
        Pose("isAttacking");
        if (target.IsAlive())
            launch->Hold(*target, {.kind = Hold::Slow, .seconds = kSlowTime, .strength = kSlow});
        co_await Seconds(kUntilFirst);
        Strike(target, set.grimReaperAttackNormalDamageMul, _fxAttacking);
        co_await Seconds(kUntilSecond);
        Strike(target, set.grimReaperAttackNormalDamageMul, _fxAttacking);
        co_await Seconds(kUntilLast);
        Strike(target, set.grimReaperAttackSpecialDamageMul, _fxAttackingFinal);
    }

    // Strikes all enemies around the reaper, and his target once more. So a target within reach takes the
    // damage twice, which is intended.
    void Strike(const ZombieHandle& target, float factor, const TemplateRef& effect) const {
        Effect::Play(effect, Position(), Turn());
        auto struck = Targets::InDisc(Position(), set.grimReaperAttackRange);
        if (target.IsAlive()) struck.push_back(target.Get());
        Hit(struck, factor);
    }

    // Before the reaper leaves, he marks the enemies around him, and strikes those who are close.
    Routine<> Ulti() {
        constexpr float kLasts = 3.5f;       // seconds
        constexpr float kUntilMarks = 1.5f;  // seconds from the start
        constexpr float kMarkTime = 2.5f;    // seconds until a mark bursts
        Pose("isUlti");
        Effect::Play(_fxUlti, Position());
        co_await Seconds(kUntilMarks);
        for (const auto& enemy : Targets::InDisc(Position(), set.range)) MarkZombie(*enemy, kMarkTime);
        float secondsLeft = kLasts - kUntilMarks;
        for (; secondsLeft > set.ultiThreshold; secondsLeft -= set.ultiThreshold) {
            co_await Seconds(set.ultiThreshold);
            Hit(Targets::InDisc(Position(), set.ultiRange), set.ultiDamagePerSecond);
        }
        co_await Seconds(secondsLeft);
    }

    // When the mark bursts, it hurts only the enemy who carries it.
    void MarkZombie(ZombieBase& enemy, float seconds) const {
        const auto explode = [by = launch, factor = set.ultiExploseDamage, effect = _efxExplose](
                                 Vec3 place, ZombieBase* alive) {
            Effect::Play(effect, place);
            if (alive) by->Hit(*alive, factor, {.from = place});
        };
        launch->AddMark(enemy, _markPrefab, explode, seconds);
    }

    // Switches on the animator's bool of this name, and the other two off. With an empty name, the reaper
    // idles.
    void Pose(std::string_view pose) {
        for (const char* each : {"isMoving", "isAttacking", "isUlti"})
            Get<Animator>()->SetBool(each, pose == each);
    }

    InfernosWrathSkillSet set;
    std::vector<ZombieHandle> _slowZombies;  // the enemies whom the hand has slowed
    TemplateRef _fxFlyOnDisappear, _fxAttacking, _fxAttackingFinal, _fxUlti, _markPrefab, _efxExplose;
};
DESCRIBE(GrimReeaperController, _fxFlyOnDisappear, _fxAttacking, _fxAttackingFinal, _fxUlti, _markPrefab,
         _efxExplose)

// One of the hands
class InfernosWrathItem : public SkillItemWith<InfernosWrathSkillSet> {
    DESCRIBED(SkillItem)
    Routine<> Live() override {
        constexpr float kUntilStrike = 4, kUntilRelease = 3;  // seconds, one after the other
        Object().SetLocalScale(Vec3::One() * set.sizeMul);
        for (const auto& enemy : Targets::InDisc(Position(), set.range)) StuckZbIn(*enemy);
        co_await Seconds(kUntilStrike);
        const bool slowsEnemies = set.slowTime > 0 && set.slowMultiplier > 0;
        std::vector<ZombieHandle> slowed;
        Effect::Play(_fxStrike, Position());
        for (const auto& enemy : Targets::InDisc(Position(), set.rangeDamage)) {
            Hit(*enemy, set.damageMultiplier);
            if (!slowsEnemies) continue;
            slowed.push_back(enemy);
            launch->Hold(*enemy,
                         {.kind = Hold::Slow, .seconds = set.slowTime, .strength = set.slowMultiplier});
        }
        co_await Seconds(kUntilRelease);  // the hand's life then ends, which releases everybody
        if (slowsEnemies) launch->Spawn<GrimReeaperController>(_grimReaper, Position(), set, slowed);
    }

    // Holds the enemy, and drags him to the hand. He ends up a little to the side, so that not all enemies
    // stand in one point. These holds end with the hand, while those of launch->Hold outlast it.
    void StuckZbIn(ZombieBase& enemy) {
        constexpr float kDragSpeed = 0.25f;  // metres a second
        constexpr float kAside = 0.25f;      // metres
        Hold(enemy, {.kind = Hold::Freeze, .look = "Gripped"});
        Hold(enemy, {.kind = Hold::Pull,
                     .strength = kDragSpeed,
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

    // Sends one hand in each frame. The first rises under the enemy who was hit, and the next ones under the
    // enemies around him. If there are more hands than enemies, each further hand rises near a random enemy.
    Routine<> SpawnSkillItem(ZombieHandle hit, InfernosWrathSkillSet set) {
        constexpr float kScatter = 5;         // metres from an enemy to a hand near him
        constexpr float kAboveGround = 0.1f;  // metres
        LastPlace centre(hit);
        std::vector<Vec3> places;
        for (const auto& enemy : Targets::InDisc(centre.Get(), set.range))
            places.insert(enemy.Get() == hit.Get() ? places.begin() : places.end(), enemy->Position());
        const std::vector<Vec3> placesOfEnemies = places.empty() ? std::vector{centre.Get()} : places;
        places.resize(std::min(places.size(), static_cast<std::size_t>(set.amount)));
        while (std::ssize(places) < set.amount) {
            const Vec2 aside = Random::InsideUnitCircle() * kScatter;
            places.push_back(ListExtensions::RandomElement(placesOfEnemies) + Vec3(aside.x, 0, aside.y));
        }
        for (const Vec3 place : places) {
            launch->Spawn<InfernosWrathItem>(_skillItem, place + Vec3::Up() * kAboveGround, set);
            co_await EndOfFrame();
        }
    }
    TemplateRef _skillItem;
};
DESCRIBE(InfernosWrathSkill, _skillSets, _skillItem)

}  // namespace Orvale
