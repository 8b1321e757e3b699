// What a hit on a boss sets off must also come at him, however large he is and wherever he stands.
#include <gtest/gtest.h>

#include "debug/cheats/cheat_manager.h"
#include "debug/cheats/fast_play.h"
#include "tests/support/skill_battle.h"

namespace {

using namespace Orvale;

struct SkinAtBoss {
    const char* gun;
    int skin;
    int mission;   // his
    double least;  // in multiples of a hit
};
// GoogleTest finds this by the type of its argument and uses it to name the case when it fails.
void PrintTo(const SkinAtBoss& one, std::ostream* out) {
    *out << one.gun << " " << one.skin << " in mission " << one.mission;
}

// Gives the hit straight to the part, without a bullet that could miss. With damage fixed at 100,
// a least of 5 asks for a loss of 500.
void HitAsGun(test::GunBattle& game, ZombiePartDetectOnHit& part) {
    game.AimAt(part.Position());
    game.Gun().damage = 100;
    game.Gun().CheckAvailableSkills();
    part.BeHit(game.Player(), part.Position(), part.Position() - game.Player().Position(), false, "", true,
               nullptr, false);
}

class SkillsAtBosses : public testing::TestWithParam<SkinAtBoss> {};

TEST_P(SkillsAtBosses, Hurt) {
    constexpr int kTries = 5;  // he may have gone when it comes
    constexpr float kLasts = 8;
    const auto& [gun, skin, mission, least] = GetParam();
    test::GunBattle game{"mission11"};
    FastPlay::SetIsCheatSkill(true);
    game.Equip(0, gun, skin);
    game.StartBattle(mission);
    CheatManager::instance()->SetIsImmortal(true);
    engine::Ref<ZombieBase> boss;
    // Fetches the boss anew at each call and leaves him in the variable that the rest of the test
    // reads. It must have returned true before strength is asked, which doesn't test for null.
    const auto isOpen = [&] {
        boss = DSystem::instance()->boss();
        return boss && boss->isStartedAction && !boss->isImmune() && !boss->IsOutOfReach() &&
               boss->OpenPart();
    };
    // Armour counts too, or a hit that it takes would look like no hit at all.
    const auto strength = [&] { return boss->CurTotalHP() + boss->ShownArmour() * boss->armor; };
    double most = 0;
    // The best try counts, and the first that reaches the least ends the loop.
    for (int i = 0; i < kTries && most < least; ++i) {
        game.RunUntil(isOpen, "the boss", 120);
        game.Run(2);
        // In the 2 seconds he may have closed up or gone, so he is asked again right before the
        // hit.
        game.RunUntil(isOpen, "the boss", 120);
        game.MakeTough(*boss);
        const double before = strength();
        HitAsGun(game, *boss->OpenPart());
        game.Run(kLasts);
        // Whatever he lost within the 8 seconds, the hit itself included. 700 lost at 100 damage
        // gives 7.
        most = std::max(most, (before - strength()) / game.Gun().damage);
    }
    EXPECT_GE(most, least);
}

INSTANTIATE_TEST_SUITE_P(, SkillsAtBosses,
                         testing::Values(SkinAtBoss{"XM1014", 21, 20, 5}, SkinAtBoss{"XM1014", 22, 20, 5},
                                         SkinAtBoss{"M249", 20, 20, 5}, SkinAtBoss{"M249", 21, 20, 5},
                                         SkinAtBoss{"Laser", 20, 20, 5}, SkinAtBoss{"AC12", 20, 20, 5}),
                         [](const auto& info) {
                             // GoogleTest allows only letters, digits and underscores in these
                             // names, and each must be different. The first becomes
                             // XM101421Mission20.
                             return info.param.gun + std::to_string(info.param.skin) + "Mission" +
                                    std::to_string(info.param.mission);
                         });

// Neither at his feet nor at his chest.
TEST(BeerRushRework, BurstsAtAGiantWhereverItMeetsHim) {
    constexpr float kAway = 8, kKnee = 2, kArrives = 2.2f;
    test::SkillBattle game("M3S90", 72, DamageType::BeerRushRework);
    const auto giant = game.Stand(kAway);
    // At three times the size, a point 2 above his base lies where 0.67 would on an ordinary
    // enemy.
    giant->Object().SetLocalScale(engine::Vec3::One() * 3);
    game.AimAt(giant->Position() + engine::Vec3::Up() * kKnee);
    game.SetOff(*giant);
    game.Run(kArrives);
    EXPECT_GT(game.Taken(*giant), 1);
}

TEST(Trapper, AlsoClampsDownOnWhoIsHitAtTheHead) {
    // The skin is put on in the function handed to the arena, so its skill is there before anyone
    // is hit.
    test::Arena game({1}, "XM1014", [] {
        FastPlay::SetIsCheatSkill(true);
        test::GunBattle::Equip(0, "XM1014", 11);
    });
    const auto enemy = game.Stand(6);
    HitAsGun(game, *enemy->headPart);
    game.Frame();
    EXPECT_TRUE(enemy->eff_Trapper);
}

}  // namespace
