// Skills that let things fall from the sky on one enemy after another.

#include <algorithm>

#include "engine/audio/sound_source.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/render/effect.h"
#include "skills/frame/thrown_skill.h"
#include "zombies/body/zombie_utils.h"

namespace Orvale {

using namespace engine;

// Waits high above its enemy, and then falls on him. A mark on the ground shows where.
class FallingItem : public ThrownItem {
    DESCRIBED(ThrownItem)
    Routine<> Arrive() override {
        constexpr float kAbove = 0.1f;
        Vec3 goal = Position();
        mark->SetActive(true);
        SetPosition(Targets::CeilingPoint(goal + Vec3::Up() * kAbove, Random::Range(lowest, highest)));
        const float falls = Time::Now() + Random::Range(leastHitDelay, maxHitDelay);
        bool isHeard = false;
        while (Position() != goal) {
            if (target.IsAlive()) goal = GroundOf(*target);
            if (Time::Now() >= falls) {
                SetPosition(MoveTowards(Position(), goal, thing.moveSpeed * Time::Delta()));
                isHeard = isHeard || Hear(Distance(Position(), goal) / thing.moveSpeed);
            }
            mark->SetPosition(goal);
            co_await NextFrame();
        }
        mark->SetActive(false);
    }
    // Its thud comes as it lands, also below a low roof.
    bool Hear(float secondsLeft) const {
        constexpr float kThuds = 0.45f;  // seconds into the sound
        if (secondsLeft > kThuds) return false;
        fall->Play();
        fall->SetPlayTime(kThuds - secondsLeft);
        return true;
    }
    Ref<SceneObject> mark;
    Ref<SoundSource> fall;
    float lowest = 21, highest = 30;           // metres that it begins above the ground, or below a roof
    float leastHitDelay = 0, maxHitDelay = 0;  // seconds that it waits there
};
DESCRIBE(FallingItem, mark, fall, lowest, highest, leastHitDelay, maxHitDelay)

// ---- Burning stones on the nearest enemies, up to three on each

struct ChaosDemonReworkSkillSet {
    DESCRIBED_RECORD()
    int amountTarget = 8, amountStoneMin = 1, amountStoneMax = 3;
    int thing = 0;
};
DESCRIBE(ChaosDemonReworkSkillSet, amountTarget, amountStoneMin, amountStoneMax, thing)

class ChaosDemonReworkSkill : public ThingsSkill<DamageType::ChaosDemonRework, ChaosDemonReworkSkillSet> {
    DESCRIBED(BaseSkill)
    void ActiveSkill(SkillManager&, const ZombieBehitEvent& hit) override {
        const ChaosDemonReworkSkillSet& set = currentSkillSet;
        const Vec3 from = hit.zombie->Position();
        Targets::Zombies enemies = Targets::All();
        if (set.amountTarget == 1) enemies = {Targets::BossOrNearest(enemies, from)};
        std::ranges::stable_sort(enemies, {},
                                 [&](const auto& enemy) { return Distance(enemy->Position(), from); });
        enemies.resize(std::min(enemies.size(), static_cast<std::size_t>(set.amountTarget)));
        const int least = enemies.size() == 1 && Tier() != 0 ? 2 : 1;  // who is alone gets more
        for (const auto& enemy : enemies) {
            const int drawn = std::max(least, Random::Range(set.amountStoneMin, set.amountStoneMax + 1));
            const int stones = enemy->IsBoss() ? std::max(drawn, set.amountStoneMax) : drawn;
            for (int i = 0; i < stones; ++i) Lay(set.thing, enemy);
        }
    }
};
DESCRIBE(ChaosDemonReworkSkill, _skillSets, things)

// ---- Cards: plain, burning, freezing, stunning, and one that strikes the whole field. Where each will fall,
// the ground burns. A full hand is dealt twice.

class PokerReworkSkill : public ThrownSkill<DamageType::PokerRework> {
    DESCRIBED(BaseSkill)
    void Throw(std::size_t number, int thing, const ZombieHandle& enemy) override {
        constexpr int kRain = 5;
        if (number > 0 && thing == 0) ShowPopupDamage();  // the second deal
        Lay(thing, enemy);
        Lay(kRain, enemy);
    }
    Ref<ZombieBase> Choose(Claims& taken, Vec3 from) override {
        return taken.NextOrFirst(Targets::All(), from);
    }
    bool GoesOnWithoutEnemies() const override { return true; }
};
DESCRIBE(PokerReworkSkill, _skillSets, things)

// ---- Snowflakes around one place. Who is slow from the cold freezes when that is over.

struct SnowflakeSkillSet {
    DESCRIBED_RECORD()
    int amount = 17;
    float rangeSpawn = 5, freezeTime = 3;
    int thing = 0;
};
DESCRIBE(SnowflakeSkillSet, amount, rangeSpawn, freezeTime, thing)

class SnowflakeSkill : public ThingsSkill<DamageType::Snowflake, SnowflakeSkillSet> {
    DESCRIBED(BaseSkill)
    bool MayStart(const ZombieBehitEvent&) const override { return true; }
    void ActiveSkill(SkillManager&, const ZombieBehitEvent& hit) override {
        const float chills =
            things.at(static_cast<std::size_t>(currentSkillSet.thing)).strokes.front().slowTime;
        launch->onStruck = [this, chills](ZombieBase& enemy) {
            if (chills > 0 && Targets::CanHold(enemy)) chilledUntil[&enemy] = Time::Now() + chills;
        };
        StartRoutine(Snow(hit.zombie));
    }

    Routine<> Snow(ZombieHandle hit) {
        constexpr float kPause = 0.5f;
        constexpr int kMarkLasts = 10;  // flakes
        const SnowflakeSkillSet set = currentSkillSet;
        LastPlace centre(hit);
        for (int i = 0; i < set.amount; ++i) {
            const Vec2 aside = Random::InsideUnitCircle() * set.rangeSpawn;
            if (i % kMarkLasts == 0) Effect::Play(indicator, ThrownItem::GroundAt(centre.Get()));
            LayAt(set.thing, centre.Get() + Vec3(aside.x, 0, aside.y));
            const float next = Time::Now() + kPause;
            for (; Time::Now() < next; co_await NextFrame()) centre.Get();
        }
    }

    void OnFrame() override {
        BaseSkill::OnFrame();
        std::vector<ZombieHandle> freezing;
        std::erase_if(chilledUntil, [&](const auto& one) {
            const bool isOver = Time::Now() >= one.second;
            if (isOver && one.first.IsAlive()) freezing.push_back(one.first);
            return isOver || !one.first.IsAlive();
        });
        for (const ZombieHandle& enemy : freezing) Freeze(*enemy);
    }
    void Freeze(ZombieBase& enemy) {
        constexpr float kHangs = 1.3f, kQuiet = 0.2f;  // seconds between two sounds
        const float seconds = currentSkillSet.freezeTime;
        if (seconds <= 0 || Holds::Has(enemy, Hold::Freeze)) return;
        launch->Hold(enemy, {.kind = Hold::Freeze, .seconds = seconds, .look = "Frozen"});
        const Vec3 hangs = Vec3::Up() * (ZombieUtils::IsCeilingZb(&enemy) ? kHangs : 0);
        Effect::Play(ice, enemy.Position() - hangs);
        if (Time::Now() < lastTimeFreezeSound + kQuiet) return;
        lastTimeFreezeSound = Time::Now();
        SoundSource::PlayAt(freezeSound, enemy.Position());
    }

    TemplateRef indicator, ice;
    Ref<SoundClip> freezeSound;
    float lastTimeFreezeSound = 0;
    std::map<ZombieHandle, float> chilledUntil;  // game time
};
DESCRIBE(SnowflakeSkill, _skillSets, things, indicator, ice, freezeSound)

}  // namespace Orvale
