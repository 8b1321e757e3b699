// Each kind of enemy against what breaks off what he does: nothing throws his body about within a frame.
#include "game/time_scale_manager.h"
#include "skills/frame/holds.h"
#include "terms/skill_type.h"
#include "tests/support/pose_watch.h"
#include "tests/zombies/row_battle.h"

namespace Orvale::test {
namespace {

using engine::Time, engine::Vec3;

class Poses : public RowBattle, public testing::WithParamInterface<int> {
public:
    void Watch(ZombieBase& enemy, float seconds) {
        const double end = Time::ExactUnscaledNow() + seconds;
        while (Time::ExactUnscaledNow() < end && !enemy.isDespawned) {
            game.Frame();
            game.Player().SetCurHP(game.Player().maxHP());
            if (!enemy.isDespawned) watch.Look(enemy);
        }
    }
    void Shoot(ZombieBase& enemy, std::size_t which, double damage) {
        ZombiePartDetectOnHit& part = *enemy.listParts.at(which % enemy.listParts.size());
        enemy.BeHit({.player = game.Player(),
                     .damage = damage,
                     .beHitPart = part.part,
                     .pointHit = part.Position(),
                     .dir = (part.Position() - game.Player().Position()).Normalized(),
                     .gunDmg = true,
                     .lastDamDealer = &game.Gun(),
                     .zombiePartDetectOnHit = &part});
    }
    void Burn(ZombieBase& enemy, Skill_Type type) {
        enemy.BeHitSkill({.player = game.Player(),
                          .part = ZombiePart::BodyUpper,
                          .skill = AnimSkill::OnFire1,
                          .damage = 10,
                          .pointHit = enemy.Position(),
                          .skillType = type});
    }
    void Hold(ZombieBase& enemy, Hold::Kind kind, float seconds, float strength = 1) {
        const Vec3 aside = enemy.Position() + Vec3{3, 0, 0};
        Holds::Begin(enemy, {.kind = kind, .seconds = seconds, .strength = strength, .to = aside},
                     game.Player());
    }

    // ---- What he meets
    void Shots(ZombieBase& enemy) {
        for (std::size_t shot = 0; shot < 10; ++shot) {
            Shoot(enemy, shot * 3, 5000);
            Watch(enemy, 0.23f);
        }
    }
    void ShotsAndFire(ZombieBase& enemy) {
        for (const auto type : {Skill_Type::OnFire1, Skill_Type::Lightning, Skill_Type::Fire}) {
            Shoot(enemy, 3, 5000);
            Watch(enemy, 0.15f);
            Burn(enemy, type);
            Watch(enemy, 0.45f);
            Burn(enemy, Skill_Type::Lightning);
            Watch(enemy, 0.5f);
        }
    }
    void ShotsInSlowMotion(ZombieBase& enemy) {
        slow.Set(0.25f);
        Shots(enemy);
    }
    void Pull(ZombieBase& enemy) {
        Hold(enemy, Hold::Pull, 1, 4);
        Shots(enemy);
    }
    void Toss(ZombieBase& enemy) {
        Hold(enemy, Hold::Toss, 3);
        Shots(enemy);
        Watch(enemy, 2);
    }
    void Lift(ZombieBase& enemy) {
        Hold(enemy, Hold::Lift, 1, 0.5f);
        Watch(enemy, 2);
    }
    void Beast(ZombieBase& enemy) {  // that lands on him and flings him back
        Watch(enemy, 12);
        const PoseWatch before = watch;
        enemy.SetPosition(enemy.Position() +
                          (enemy.Position() - game.Player().Position()).Flat().Normalized() * 3);
        watch = {};
        Watch(enemy, 3);
        if (before.farthest > watch.farthest) watch = before;
    }
    void Death(ZombieBase& enemy) {
        enemy.SetCurTotalHP(1);
        Shoot(enemy, 2, 0.5);
        Watch(enemy, 0.2f);
        Shoot(enemy, 1, 1e9);
        Watch(enemy, 5);
    }
    void DeathInSlowMotion(ZombieBase& enemy) {
        slow.Set(0.25f);
        Death(enemy);
    }

    PoseWatch watch;
    SlowMotion slow;
};

TEST_P(Poses, ChangeWithinSomeFrames) {
    constexpr float kLeap = 0.55f;
    constexpr struct {
        const char* name;
        void (Poses::*meet)(ZombieBase&);
    } kThings[] = {{"shots", &Poses::Shots},
                   {"shots and fire", &Poses::ShotsAndFire},
                   {"shots in slow motion", &Poses::ShotsInSlowMotion},
                   {"a pull", &Poses::Pull},
                   {"a toss", &Poses::Toss},
                   {"a lift", &Poses::Lift},
                   {"a beast", &Poses::Beast},
                   {"death", &Poses::Death},
                   {"death in slow motion", &Poses::DeathInSlowMotion}};
    Begin(GetParam());
    game.AimAtTheSky();
    game.Shoot();
    for (const auto& [name, meet] : kThings) {
        const Enemy enemy = WaitForNext();
        watch = {};
        Watch(*enemy, 2.5f);
        game.MakeTough(*enemy);
        (this->*meet)(*enemy);
        slow.End();
        EXPECT_LT(watch.farthest, kLeap) << name << ", " << watch.which;
        Holds::EndAllOf(game.Player());
        if (!enemy->isDespawned) enemy->DeadImmediately();
        game.Run(0.5f);
    }
}

// But for the worm, whose mound comes up elsewhere, and the piranhas, who dive.
std::vector<int> RowsThatStayInSight() {
    constexpr int kWorm = 112, kPiranhas = 114, kLurker = 187, kHellhound = 189, kSlabLurker = 191;
    std::vector<int> rows = RowsOfKinds();
    rows.insert(rows.end(), {kLurker, kHellhound, kSlabLurker});  // who come in ways of their own
    std::erase_if(rows, [](int row) { return row == kWorm || row == kPiranhas; });
    return rows;
}

INSTANTIATE_TEST_SUITE_P(Kinds, Poses, testing::ValuesIn(RowsThatStayInSight()),
                         testing::PrintToStringParamName());

}  // namespace
}  // namespace Orvale::test
