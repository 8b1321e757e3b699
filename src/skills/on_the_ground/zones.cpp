// Skills whose things lie or drift about, and hurt whoever is near them for as long as they last. The
// strength of their strokes is in the skills' data (ThrownThing).

#include <algorithm>

#include "engine/core/time.h"
#include "guns/gun_controller.h"
#include "skills/ammunition/charges.h"
#include "skills/frame/thrown_skill.h"

namespace Orvale {

using namespace engine;

namespace {

constexpr int kDoomLevel = 3;  // the level of the special ammunition "Doom"

}  // namespace

// ---- Rifts beside the player, which burn all enemies on a line in the direction in which he looks. These
// enemies also suffer what the special ammunition "Doom" does.

class ChaosRealmsItem : public ThrownItem {
    DESCRIBED(ThrownItem)
    Routine<> Arrive() override {
        OnFrame();  // turns the rift at once, not only in the next frame
        // With the kind None, the list is empty and has no effect.
        doom = Charges::Load(isDoomBullet ? SpecialBulletType::Doom : SpecialBulletType::None, kDoomLevel);
        co_return;
    }
    void OnFrame() override {
        if (IsOut()) SetTurn(Rotation::Look(launch->player->Object().Forward().Flat()));
    }
    Targets::Zombies Reached() const override {
        return Targets::OnLine(Position(), Position() + Object().Forward() * length, CurrentStroke().range);
    }
    // For the first seconds, enemies on the line can hardly move.
    Orvale::Hold WhileInside() const override {
        constexpr double kSpeedLeft = 0.05;
        const float secondsLeft = wornSince + freezeTime - Time::Now();
        return secondsLeft > 0
                   ? Orvale::Hold{.kind = Hold::Slow, .seconds = secondsLeft, .strength = kSpeedLeft}
                   : ThrownItem::WhileInside();
    }
    // Every strike takes at least one health point, however weak the gun is.
    void Tick(ZombieBase& enemy, const HitOptions& how) override {
        constexpr double kOnePoint = 1.001;  // a little more than 1, because damage is cut to whole points
        const float factor = CurrentStroke().damageBurnMultiplier * CurrentStroke().hitDuration;
        Hit(enemy, std::max(factor, static_cast<float>(kOnePoint / launch->damage)), how);
        Charges::Put(doom, enemy);
    }

    float length = 16;         // metres that the rift reaches
    float freezeTime = 2;      // seconds in which enemies can hardly move
    bool isDoomBullet = true;  // whether the rift also has the effect of "Doom"
    std::vector<SpecialBullet> doom;
};
DESCRIBE(ChaosRealmsItem, length, freezeTime, isDoomBullet)

class ChaosRealmsSkill : public ThrownSkill<DamageType::ChaosRealms> {
    DESCRIBED(BaseSkill)
    // Logs an error if there is no "Doom" of this level.
    void LoadPrefabExtends() override { Charges::Check(kDoomLevel); }

    void Throw(std::size_t number, int thing, const ZombieHandle&) override {
        constexpr float kAhead = 2, kAside = 2.5f;  // metres from the gun; the rifts alternate left and right
        const SceneObject& body = player->Object();
        const Vec3 place = gunController->gunModel->Position() + body.Forward() * kAhead +
                           body.Right() * (number % 2 == 0 ? -kAside : kAside);
        LayAt(thing, place);
    }
};
DESCRIBE(ChaosRealmsSkill, _skillSets, things)

// ---- Sandstorms that drift after enemies, slow them, and then burst

struct SandstormSkillSet {
    DESCRIBED_RECORD()
    int amount = 5;  // the most storms; no enemy gets two
    int thing = 0;   // the index in `things`
};
DESCRIBE(SandstormSkillSet, amount, thing)

class SandstormItem : public ThrownItem {
    DESCRIBED(ThrownItem)
    void OnFrame() override {
        constexpr float kSees = 10;    // metres within which a storm follows an enemy, or finds a new one
        if (!IsWearingDown()) return;  // the storm stands still until it begins to hurt enemies
        if (!target.IsAlive()) target = Targets::Nearest(Targets::InDisc(Position(), kSees), Position());
        if (target && Distance(target->Position().Flat(), Position().Flat()) < kSees) Follow();
    }
};
DESCRIBE(SandstormItem)

class SandstormSkill : public LayingSkill<DamageType::Sandstorm, SandstormSkillSet> {
    DESCRIBED(BaseSkill)
    void ActiveSkill(SkillManager&, const ZombieBehitEvent& hit) override {
        // The enemy who was hit comes first, and then the others in the order in which they came.
        Targets::Zombies enemies = Targets::All();
        std::stable_partition(enemies.begin(), enemies.end(),
                              [&](const auto& enemy) { return enemy == hit.zombie; });
        enemies.resize(std::min(enemies.size(), static_cast<std::size_t>(currentSkillSet.amount)));
        for (const auto& enemy : enemies) Lay(currentSkillSet.thing, enemy);
    }
};
DESCRIBE(SandstormSkill, _skillSets, things)

// ---- A curse that follows its enemy. From the first trigger on, a new curse falls on somebody every three
// seconds until the battle ends, on a boss if there is one. Each trigger also brings a large curse.

struct DreadwaySkillSet {
    DESCRIBED_RECORD()
    int primary = 0;            // the usual curse: its index in `things`
    std::optional<int> second;  // the large curse; without a value there is none
};
DESCRIBE(DreadwaySkillSet, primary, second)

class DreadwayItem : public ThrownItem {
    DESCRIBED(ThrownItem)
    void OnFrame() override {
        if (IsWearingDown()) Follow();  // the curse lies still until it begins to hurt enemies
    }
};
DESCRIBE(DreadwayItem)

class DreadwaySkill : public LayingSkill<DamageType::Dreadway, DreadwaySkillSet> {
    DESCRIBED(BaseSkill)
    bool GoesOn() const override { return true; }
    void ActiveSkill(SkillManager&, const ZombieBehitEvent& hit) override {
        if (!laying.IsRunning()) laying = StartRoutine(LayAgainAndAgain());
        if (!currentSkillSet.second) return;
        ShowPopupDamage();  // shows the skill's name
        Lay(*currentSkillSet.second, Targets::BossOrNearest(Targets::All(), hit.zombie->Position()));
    }

    Routine<> LayAgainAndAgain() {
        constexpr float AUTO_SPAWN_SKILL_TIME = 3;  // seconds
        for (;;) {
            const auto enemy = Targets::BossOrNearest(Targets::All(), player->Position());
            if (enemy) Lay(currentSkillSet.primary, enemy);
            // While there is no enemy, this asks again in each frame.
            co_await Seconds(enemy ? AUTO_SPAWN_SKILL_TIME : 0);
        }
    }

    RoutineHandle laying;
};
DESCRIBE(DreadwaySkill, _skillSets, things)

}  // namespace Orvale
