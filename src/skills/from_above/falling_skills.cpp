// Skills that let burning stones, cards and snowflakes fall from the sky.

#include <algorithm>

#include "engine/audio/sound_source.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/render/effect.h"
#include "skills/frame/thrown_skill.h"
#include "zombies/body/zombie_utils.h"

namespace Orvale {

using namespace engine;

// A burning stone or a card. It waits high above its enemy, and then falls on him. A mark on the ground shows
// where the thing will land.
class FallingItem : public ThrownItem {
    DESCRIBED(ThrownItem)
    Routine<> Arrive() override {
        // The search for a ceiling begins this many metres above the ground, so that it doesn't find the
        // ground itself.
        constexpr float kAboveGround = 0.1f;
        Vec3 goal = Position();
        mark->SetActive(true);
        SetPosition(Targets::CeilingPoint(goal + Vec3::Up() * kAboveGround, Random::Range(lowest, highest)));
        const float fallsAt = Time::Now() + Random::Range(leastHitDelay, maxHitDelay);
        bool hasSoundBegun = false;
        while (Position() != goal) {
            if (target.IsAlive()) goal = GroundOrWaterBelow(*target);
            if (Time::Now() >= fallsAt) {
                SetPosition(MoveTowards(Position(), goal, thing.moveSpeed * Time::Delta()));
                const float secondsLeft = Distance(Position(), goal) / thing.moveSpeed;
                if (!hasSoundBegun) hasSoundBegun = PlayFallSound(secondsLeft);
            }
            mark->SetPosition(goal);
            co_await NextFrame();
        }
        mark->SetActive(false);
    }
    // The sound contains a fall and then a thud. It begins so that the thud is heard as the thing lands. If
    // less time is left, as below a low roof, the beginning of the sound is skipped. The result is false
    // while it is too early.
    bool PlayFallSound(float secondsLeft) const {
        constexpr float kThudAt = 0.45f;  // seconds into the sound
        if (secondsLeft > kThudAt) return false;
        fall->Play();
        fall->SetPlayTime(kThudAt - secondsLeft);
        return true;
    }
    Ref<SceneObject> mark;
    Ref<SoundSource> fall;
    // Metres above the ground where the thing waits. Below a lower roof, the thing waits just below the roof.
    float lowest = 21, highest = 30;
    float leastHitDelay = 0, maxHitDelay = 0;  // seconds that the thing waits there
};
DESCRIBE(FallingItem, mark, fall, lowest, highest, leastHitDelay, maxHitDelay)

// ---- Burning stones on the nearest enemies, up to three on each

struct ChaosDemonReworkSkillSet {
    DESCRIBED_RECORD()
    int amountTarget = 8;                        // enemies
    int amountStoneMin = 1, amountStoneMax = 3;  // stones for each of them
    int thing = 0;                               // the stone's index in `things`
};
DESCRIBE(ChaosDemonReworkSkillSet, amountTarget, amountStoneMin, amountStoneMax, thing)

class ChaosDemonReworkSkill : public LayingSkill<DamageType::ChaosDemonRework, ChaosDemonReworkSkillSet> {
    DESCRIBED(BaseSkill)
    void ActiveSkill(SkillManager&, const ZombieBehitEvent& hit) override {
        const ChaosDemonReworkSkillSet& set = currentSkillSet;
        const Vec3 from = hit.zombie->Position();
        Targets::Zombies enemies = Targets::All();
        if (set.amountTarget == 1) enemies = {Targets::BossOrNearest(enemies, from)};  // a boss comes first
        std::ranges::stable_sort(enemies, {},
                                 [&](const auto& enemy) { return Distance(enemy->Position(), from); });
        enemies.resize(std::min(enemies.size(), static_cast<std::size_t>(set.amountTarget)));
        // From the second skill set on (see SkillFamily), a single enemy gets at least two stones. A boss
        // always gets the most.
        const int fewest = enemies.size() == 1 && Tier() != 0 ? 2 : 1;
        for (const auto& enemy : enemies) {
            const int random = std::max(fewest, Random::Range(set.amountStoneMin, set.amountStoneMax + 1));
            const int stones = enemy->IsBoss() ? std::max(random, set.amountStoneMax) : random;
            for (int i = 0; i < stones; ++i) Lay(set.thing, enemy);
        }
    }
};
DESCRIBE(ChaosDemonReworkSkill, _skillSets, things)

// ---- Cards. There are a plain, a burning, a freezing and a stunning card, and an ace that strikes the whole
// field. With each card, a fire appears on the ground where the card will fall. With the third skill set (see
// SkillFamily), the cards are dealt a second time.

class PokerReworkSkill : public ThrownSkill<DamageType::PokerRework> {
    DESCRIBED(BaseSkill)
    void Throw(std::size_t number, int thing, const ZombieHandle& enemy) override {
        constexpr int kPlainCard = 0, kFire = 5;  // indices in `things`
        // Each deal begins with the plain card. The second deal shows the skill's name again.
        const bool beginsSecondDeal = number > 0 && thing == kPlainCard;
        if (beginsSecondDeal) ShowPopupDamage();  // shows no damage, but the skill's name
        Lay(thing, enemy);
        Lay(kFire, enemy);
    }
    Ref<ZombieBase> Choose(Claims& taken, Vec3 from) override {
        return taken.NextOrFirst(Targets::All(), from);
    }
    bool GoesOnWithoutEnemies() const override { return true; }
};
DESCRIBE(PokerReworkSkill, _skillSets, things)

// ---- Snowflakes around the enemy who was hit. With the second skill set, they also slow enemies, and with
// the third skill set an enemy freezes when his slow is over.

struct SnowflakeSkillSet {
    DESCRIBED_RECORD()
    int amount = 17;       // snowflakes
    float rangeSpawn = 5;  // metres around the enemy
    float freezeTime = 3;  // seconds that an enemy is frozen after his slow; 0: nobody freezes
    int thing = 0;         // the snowflake's index in `things`
};
DESCRIBE(SnowflakeSkillSet, amount, rangeSpawn, freezeTime, thing)

class SnowflakeSkill : public LayingSkill<DamageType::Snowflake, SnowflakeSkillSet> {
    DESCRIBED(BaseSkill)
    bool MayStart(const ZombieBehitEvent&) const override { return true; }  // even if no enemy is left
    void ActiveSkill(SkillManager&, const ZombieBehitEvent& hit) override {
        const ThrownThing& snowflake = things.at(static_cast<std::size_t>(currentSkillSet.thing));
        const float slowTime = snowflake.strokes.front().slowTime;
        // Notes when the slow of each enemy ends, because OnFrame freezes him then.
        launch->onStruck = [this, slowTime](ZombieBase& enemy) {
            if (slowTime > 0 && Targets::CanHold(enemy)) slowUntil[&enemy] = Time::Now() + slowTime;
        };
        StartRoutine(Snow(hit.zombie));
    }

    Routine<> Snow(ZombieHandle hit) {
        constexpr float kPause = 0.5f;  // seconds from one flake to the next
        // The indicator on the ground lasts for as long as 10 flakes need.
        constexpr int kFlakesPerIndicator = 10;
        const SnowflakeSkillSet set = currentSkillSet;
        LastPlace centre(hit);
        for (int i = 0; i < set.amount; ++i) {
            const Vec2 aside = Random::InsideUnitCircle() * set.rangeSpawn;
            const bool needsIndicator = i % kFlakesPerIndicator == 0;
            if (needsIndicator) Effect::Play(indicator, ThrownItem::GroundOrWaterAt(centre.Get()));
            LayAt(set.thing, centre.Get() + Vec3(aside.x, 0, aside.y));
            const float nextFlakeAt = Time::Now() + kPause;
            while (Time::Now() < nextFlakeAt) {
                centre.Refresh();
                co_await NextFrame();
            }
        }
    }

    // Freezes the enemies whose slow is over.
    void OnFrame() override {
        BaseSkill::OnFrame();
        std::vector<ZombieHandle> freezing;
        std::erase_if(slowUntil, [&](const auto& entry) {
            const auto& [enemy, until] = entry;
            const bool isOver = Time::Now() >= until;
            if (isOver && enemy.IsAlive()) freezing.push_back(enemy);
            return isOver || !enemy.IsAlive();
        });
        for (const ZombieHandle& enemy : freezing) Freeze(*enemy);
    }
    void Freeze(ZombieBase& enemy) {
        // An enemy on a ceiling hangs this many metres below his place.
        constexpr float kBelowHanging = 1.3f;
        constexpr float kBetweenSounds = 0.2f;  // seconds
        const float seconds = currentSkillSet.freezeTime;
        if (seconds <= 0 || Holds::Has(enemy, Hold::Freeze)) return;
        launch->Hold(enemy, {.kind = Hold::Freeze, .seconds = seconds, .look = "Frozen"});
        const float lower = ZombieUtils::IsCeilingZb(&enemy) ? kBelowHanging : 0;
        Effect::Play(ice, enemy.Position() - Vec3::Up() * lower);
        if (Time::Now() < lastTimeFreezeSound + kBetweenSounds) return;
        lastTimeFreezeSound = Time::Now();
        SoundSource::PlayAt(freezeSound, enemy.Position());
    }

    TemplateRef indicator, ice;
    Ref<SoundClip> freezeSound;
    float lastTimeFreezeSound = 0;
    std::map<ZombieHandle, float> slowUntil;  // game time at which the slow of each enemy ends
};
DESCRIBE(SnowflakeSkill, _skillSets, things, indicator, ice, freezeSound)

}  // namespace Orvale
