// Skills whose things lie or drift about and wear down whoever is near.

#include <algorithm>

#include "engine/core/time.h"
#include "guns/gun_controller.h"
#include "skills/ammunition/charges.h"
#include "skills/frame/thrown_skill.h"

namespace Orvale {

using namespace engine;

namespace {

constexpr int kDoomLevel = 3;

}  // namespace

// ---- Rifts beside the player, which burn down the street where he looks. Doom clings to whoever comes out.

class ChaosRealmsItem : public ThrownItem {
    DESCRIBED(ThrownItem)
    Routine<> Arrive() override {
        OnFrame();
        doom = Charges::Load(isDoomBullet ? SpecialBulletType::Doom : SpecialBulletType::None, kDoomLevel);
        co_return;
    }
    void OnFrame() override {
        if (IsOut()) SetTurn(Rotation::Look(launch->player->Object().Forward().Flat()));
    }
    Targets::Zombies Reached() const override {
        return Targets::OnLine(Position(), Position() + Object().Forward() * length, Now().range);
    }
    // At first nobody gets away.
    Orvale::Hold WhileInside() const override {
        const float left = wornSince + freezeTime - Time::Now();
        return left > 0 ? Orvale::Hold{.kind = Hold::Slow, .seconds = left, .strength = 0.05}
                        : ThrownItem::WhileInside();
    }
    // However weak the gun is, it hurts.
    void Tick(ZombieBase& enemy, const HitOptions& how) override {
        constexpr double kOnePoint = 1.001;
        const float factor = Now().damageBurnMultiplier * Now().hitDuration;
        Hit(enemy, std::max(factor, static_cast<float>(kOnePoint / launch->damage)), how);
        Charges::Put(doom, enemy);
    }

    float length = 16, freezeTime = 2;
    bool isDoomBullet = true;
    std::vector<SpecialBullet> doom;
};
DESCRIBE(ChaosRealmsItem, length, freezeTime, isDoomBullet)

class ChaosRealmsSkill : public ThrownSkill<DamageType::ChaosRealms> {
    DESCRIBED(BaseSkill)
    void LoadPrefabExtends() override { Charges::Check(kDoomLevel); }

    void Throw(std::size_t number, int thing, const ZombieHandle&) override {
        constexpr float kAhead = 2, kAside = 2.5f;
        const SceneObject& body = player->Object();
        const Vec3 place = gunController->gunModel->Position() + body.Forward() * kAhead +
                           body.Right() * (number % 2 == 0 ? -kAside : kAside);
        LayAt(thing, place);
    }
};
DESCRIBE(ChaosRealmsSkill, _skillSets, things)

// ---- Sandstorms that drift after enemies, slow them and burst

struct SandstormSkillSet {
    DESCRIBED_RECORD()
    int amount = 5;  // but only one for each enemy
    int thing = 0;
};
DESCRIBE(SandstormSkillSet, amount, thing)

class SandstormItem : public ThrownItem {
    DESCRIBED(ThrownItem)
    void OnFrame() override {
        constexpr float kSees = 10;
        if (!IsWearingDown()) return;
        if (!target.IsAlive()) target = Claims().Next(Targets::InDisc(Position(), kSees), Position());
        if (target && Distance(target->Position().Flat(), Position().Flat()) < kSees) Follow();
    }
};
DESCRIBE(SandstormItem)

class SandstormSkill : public ThingsSkill<DamageType::Sandstorm, SandstormSkillSet> {
    DESCRIBED(BaseSkill)
    void ActiveSkill(SkillManager&, const ZombieBehitEvent& hit) override {
        Targets::Zombies enemies = Targets::All();
        std::stable_partition(enemies.begin(), enemies.end(),
                              [&](const auto& enemy) { return enemy == hit.zombie; });
        enemies.resize(std::min(enemies.size(), static_cast<std::size_t>(currentSkillSet.amount)));
        for (const auto& enemy : enemies) Lay(currentSkillSet.thing, enemy);
    }
};
DESCRIBE(SandstormSkill, _skillSets, things)

// ---- A curse that from the first trigger on finds somebody every three seconds, a boss first. Each trigger
// brings a large one besides.

struct DreadwaySkillSet {
    DESCRIBED_RECORD()
    int primary = 0;  // a thing
    std::optional<int> second;
};
DESCRIBE(DreadwaySkillSet, primary, second)

class DreadwayItem : public ThrownItem {
    DESCRIBED(ThrownItem)
    void OnFrame() override {
        if (IsWearingDown()) Follow();
    }
};
DESCRIBE(DreadwayItem)

class DreadwaySkill : public ThingsSkill<DamageType::Dreadway, DreadwaySkillSet> {
    DESCRIBED(BaseSkill)
    bool GoesOn() const override { return true; }
    void ActiveSkill(SkillManager&, const ZombieBehitEvent& hit) override {
        if (!laying.IsRunning()) laying = StartRoutine(LayAgainAndAgain());
        if (!currentSkillSet.second) return;
        ShowPopupDamage();
        Lay(*currentSkillSet.second, Targets::BossOrNearest(Targets::All(), hit.zombie->Position()));
    }

    Routine<> LayAgainAndAgain() {
        constexpr float AUTO_SPAWN_SKILL_TIME = 3;
        for (;;) {
            const auto enemy = Targets::BossOrNearest(Targets::All(), player->Position());
            if (enemy) Lay(currentSkillSet.primary, enemy);
            co_await Seconds(enemy ? AUTO_SPAWN_SKILL_TIME : 0);
        }
    }

    RoutineHandle laying;
};
DESCRIBE(DreadwaySkill, _skillSets, things)

}  // namespace Orvale
