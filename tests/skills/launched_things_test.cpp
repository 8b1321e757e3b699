// What flies, stands or comes along for some skins, as far as the sweep of all skins does not see it.
#include <gtest/gtest.h>

#include "battle/gameplay.h"
#include "engine/core/time.h"
#include "engine/data/content_bundle.h"
#include "engine/data/files.h"
#include "engine/data/value.h"
#include "engine/render/free_middle.h"
#include "engine/scene/tree_tools.h"
#include "engine/text/text.h"
#include "game/events/zombie_events.h"
#include "guns/gun_buffs.h"
#include "loading/bundle_util.h"
#include "player/bot_controller.h"
#include "player/camera_anim.h"
#include "skills/companions/hologram_skill.h"
#include "skills/frame/base_skill.h"
#include "skills/frame/holds.h"
#include "skills/frame/launched_skills.h"
#include "skills/frame/skill_item.h"
#include "skills/frame/skill_manager.h"
#include "tests/support/arena.h"
#include "tests/support/battles.h"
#include "ui/screens/hud/widgets/skill_button_ui.h"
#include "zombies/ob_throw_by_zombie.h"

namespace {

using namespace Orvale;
using engine::Vec3;
using Enemy = test::Arena::Enemy;

class LaunchedThings : public testing::Test {
protected:
    static double Loss(const Enemy& enemy) { return enemy->TotalHP() - enemy->CurTotalHP(); }
    void Launch(DamageType kind, const Enemy& at) {
        player.LaunchSkill(kind, at.Get(), at->bodyPart->Position(), 100);
    }
    static engine::Ref<SkillItem> Out(const std::string& name) {
        for (const auto& item : engine::FindAll<SkillItem>())
            if (item->IsOut() && item->Name().find(name) != std::string::npos) return item;
        return {};
    }

    test::Arena game;
    PlayerController& player = game.Player();
    GunController& gun = *player.gun;
};

TEST_F(LaunchedThings, BothSpearsStrikeTheTarget) {
    const Enemy target = game.Stand(10), besides = game.Stand(10, 6);
    gun.SpearDmgRate = 2;
    Launch(DamageType::Spear, target);
    game.Run(4);
    EXPECT_EQ(Loss(target), 400);
    EXPECT_EQ(Loss(besides), 0);
}

TEST_F(LaunchedThings, TheFireGrenadeShakesTheViewWhenItBursts) {
    const Enemy target = game.Stand(10);
    gun.incendiaryDmgRate = 2, gun.incendiaryFireDuration = 3;
    Launch(DamageType::Incendiary, target);
    game.Run(2);
    EXPECT_FALSE(player.cameraAnim->IsPlayingAnim());
    game.RunUntil([&] { return player.cameraAnim->IsPlayingAnim(); }, "its burst", 2);
    EXPECT_EQ(Loss(target), 200);
}

TEST_F(LaunchedThings, TheSawComesBackAndCutsAgain) {
    const Enemy target = game.Stand(10);
    gun.WhirlingSawDmgRate = 1;
    Launch(DamageType::WhirlingSaw, target);
    game.Run(1.2f);
    EXPECT_EQ(Loss(target), 100);
    const auto saw = Out("Saw");
    ASSERT_TRUE(saw);
    game.RunUntil([&] { return !saw->IsOut(); }, "the saw's return", 6);
    EXPECT_EQ(Loss(target), 200);
}

TEST_F(LaunchedThings, BubblesBurstSmallerEachTime) {
    const Enemy target = game.Stand(9);
    gun.bouncingBubbleDmgRate = 1;
    Launch(DamageType::BoucingBubble, target);
    game.Run(0.9f);
    EXPECT_EQ(Loss(target), 100);
    EXPECT_TRUE(Holds::Has(*target, Hold::Slow));
    const auto bubbles = [] {
        int count = 0;
        for (const auto& item : engine::FindAll<SkillItem>()) count += item->IsOut();
        return count;
    };
    EXPECT_EQ(bubbles(), 3);
    game.Run(0.6f);
    EXPECT_EQ(bubbles(), 9);
    game.Run(1);
    EXPECT_EQ(bubbles(), 0);
}

TEST_F(LaunchedThings, TheDartStrikesWhenItIsBackAndFreesWhomItForgets) {
    const Enemy first = game.Stand(8), second = game.Stand(10, 1);
    game.AimAt(first->bodyPart->Position());
    gun.exterminatusRate = 100, gun.exterminatusDmgRate = 2;
    LaunchedSkills& launched = *player.skillMng->launched;
    launched.TakeUpGun();
    const auto dart = launched.Held(DamageType::Exterminatus);
    ASSERT_TRUE(dart);
    const auto root = engine::FindNearestBelow(player.Object(), "ExterminatusRoot");
    const auto isHome = [&] { return Distance(dart->Position(), root->Position()) < 0.1f; };

    Launch(DamageType::Exterminatus, first);
    game.RunUntil([&] { return Holds::Has(*first, Hold::Slow) && Holds::Has(*second, Hold::Slow); }, "both",
                  4);
    EXPECT_EQ(Loss(first), 0);
    game.RunUntil(isHome, "the dart's return", 2);
    game.Run(1.2f);
    EXPECT_EQ(Loss(first), 200);
    EXPECT_EQ(Loss(second), 200);
    EXPECT_EQ(Holds::Count(), 0u);

    for (int i = 0; i < 30; ++i) {  // he turns
        game.AimAt(player.Position() + engine::Rotation::Euler(0, 2, 0) * player.Object().Forward() * 10);
        game.Frame();
    }
    game.Run(1);
    EXPECT_TRUE(isHome());

    game.AimAt(first->bodyPart->Position());
    Launch(DamageType::Exterminatus, first);
    game.RunUntil([&] { return Holds::Has(*first, Hold::Slow); }, "the touch", 4);
    gun.exterminatusRate = 0;
    launched.TakeUpGun();
    EXPECT_EQ(Holds::Count(), 0u);
    EXPECT_FALSE(launched.Held(DamageType::Exterminatus));
}

TEST_F(LaunchedThings, TheDartGoesForTheOthersWhenItsShotHasKilled) {
    const Enemy dead = game.Stand(8), other = game.Stand(10, 1);
    game.AimAt(other->bodyPart->Position());
    gun.exterminatusRate = 100, gun.exterminatusDmgRate = 2;
    player.skillMng->launched->TakeUpGun();
    test::Arena::Hit(*dead, ZombiePart::Head, 1e12);
    Launch(DamageType::Exterminatus, dead);
    game.Run(4);
    EXPECT_EQ(Loss(other), 200);
}

TEST_F(LaunchedThings, TheTwoDartsShareOneDelay) {
    gun.exterminatusRate = gun.exterminatusPremiumRate = 100;
    gun.exterminatusDelayMin = 10;
    EXPECT_TRUE(gun.Fires(DamageType::Exterminatus));
    EXPECT_FALSE(gun.Fires(DamageType::ExterminatusPre));
}

TEST_F(LaunchedThings, TheVoidBurnsOnceASecond) {
    const Enemy target = game.Stand(12);
    gun.voidCallDmgRate = 1, gun.voidCallBurnDmgRate = 0.5f, gun.voidCallBurnDuration = 2.5f;
    Launch(DamageType::VoidCall, target);
    game.RunUntil([&] { return Loss(target) > 0; }, "the sphere", 3);
    EXPECT_EQ(Loss(target), 100);
    game.Run(1.05f);
    EXPECT_EQ(Loss(target), 150);
    game.Run(5);
    EXPECT_EQ(Loss(target), 250);
}

// Also at his feet, and over his chest.
TEST_F(LaunchedThings, WhatFliesMeetsAnEnemyAnywhereOnHim) {
    gun.FireworkDmgRate = 1;
    for (const float height : {0.2f, 1.0f, 1.8f}) {
        const Enemy target = game.Stand(9);
        const Vec3 aim = target->Position() + Vec3::Up() * height;
        player.LaunchSkill(DamageType::BeerRush, target.Get(), aim, 100);
        game.Run(1.2f);
        EXPECT_GT(Loss(target), 0) << height;
        test::Arena::Hit(*target, ZombiePart::Head, 1e12);
        game.WaitUntilGone(*target);
    }
}

TEST_F(LaunchedThings, ARocketAtANearEnemyIsSeenFirst) {
    for (const float ahead : {3.0f, 5.0f, 8.0f}) {
        const Enemy target = game.Stand(ahead);
        const auto launch = std::make_shared<SkillLaunch>();  // by chance it goes for those of the waves
        launch->player = player;
        launch->damage = 100;
        launch->target = target;
        launch->Spawn<SkillItem>(engine::Template::Named("Effects/EF_FireworkBullet"),
                                 player.Position() + Vec3(1, 1.2f, 0));
        game.Run(0.45f);
        EXPECT_EQ(Loss(target), 0) << ahead;
        game.Run(2.2f);
        EXPECT_GT(Loss(target), 0) << ahead;
        test::Arena::Hit(*target, ZombiePart::Head, 1e12);
        game.WaitUntilGone(*target);
    }
}

TEST_F(LaunchedThings, ATornadoStrikesOnceMoreThanItsTimeHasBeats) {
    const Enemy target = game.Stand(9);
    gun.tornadoStrikeDmgRate = 3, gun.tornadoStrikeDmgOverTimeRate = 1;
    gun.tornadoStrikeDmgOverTimeInterval = 0.5f, gun.tornadoStrikeDuration = 5;
    Launch(DamageType::TornadoStrike, target);
    game.Run(6);
    EXPECT_EQ(Loss(target), 300 + 10 * 100);
}

TEST_F(LaunchedThings, TheRaisedWindWallStopsWhatIsThrown) {
    const Enemy before = game.Stand(12);
    gun.windWallRate = 100, gun.windWallDmgRate = 1;
    player.skillMng->launched->TakeUpGun();
    gun.windWallRate = 0;
    Launch(DamageType::WindWall, before);
    game.Run(1);
    const auto thrown =
        engine::Template::Named("Prefab/Zombie/Spit")->Clone(before->Position())->Get<OBThrowByZombie>();
    thrown->Create(*before, 10, false);
    thrown->ZombieThrow(&player, before->Position() + Vec3::Up(), player.Position(), {});
    game.RunUntil([&] { return thrown->Destroyed(); }, "its end", 2.5f);
    EXPECT_GT(Distance(thrown->Position(), player.Position()), 3);
}

TEST_F(LaunchedThings, CrumbleBeforeWhoIsNearUnlessOneSeesThroughThem) {
    const Enemy target = game.Stand(12);
    gun.windWallRate = 100, gun.WhirlingSawDmgRate = 1;
    player.skillMng->launched->TakeUpGun();
    Launch(DamageType::WhirlingSaw, target);
    game.Run(0.3f);
    EXPECT_TRUE(Out("Saw")->Get<engine::GivesWay>()->leavesFlakes);
    EXPECT_FALSE(Out("WindWall")->Get<engine::GivesWay>()->leavesFlakes);
}

TEST_F(LaunchedThings, TheWindWallRisesWhereHeHasWalkedTo) {
    const Enemy passed = game.Stand(5), before = game.Stand(12);
    gun.windWallRate = 100, gun.windWallDmgRate = 1;
    player.skillMng->launched->TakeUpGun();
    gun.windWallRate = 0;
    const Vec3 way = (before->Position() - player.Position()).Flat().Normalized();
    player.SetPosition(player.Position() + way * 8);
    Launch(DamageType::WindWall, before);
    game.Run(1);
    EXPECT_TRUE(Holds::Has(*before, Hold::Stun));
    EXPECT_FALSE(Holds::Has(*passed, Hold::Stun));
}

TEST_F(LaunchedThings, TheWindWallStopsBlowsFromTheFrontAndThenThrowsBack) {
    const Enemy before = game.Stand(4), behind = game.Stand(-4);
    gun.windWallRate = 100, gun.windWallDmgRate = 1, gun.windWallDelayMin = 0;
    gun.windWallBuffDuration = 1, gun.windWallBuffInterval = 2;
    gun.windWallFireRateBuff = 0.5f;
    const int pace = gun.fireRate;
    player.skillMng->launched->TakeUpGun();
    EXPECT_EQ(gun.fireRate, pace / 2);  // from the start
    game.Run(1.1f);
    EXPECT_EQ(gun.fireRate, pace);

    const double health = player.curHP();
    gun.windWallRate = 0;
    Launch(DamageType::WindWall, before);
    game.Run(1);
    EXPECT_TRUE(Holds::Has(*before, Hold::Stun));
    EXPECT_FALSE(Holds::Has(*behind, Hold::Stun));
    player.BeHit(10, before->GetZombieType(), before.Get());
    EXPECT_EQ(player.curHP(), health);
    player.BeHit(10, behind->GetZombieType(), behind.Get());
    EXPECT_LT(player.curHP(), health);
    EXPECT_EQ(Loss(before), 0);
    game.Run(5);
    EXPECT_EQ(Loss(before), 100);
    EXPECT_EQ(Loss(behind), 0);
    Launch(DamageType::WindWall, before);  // the old end does not free whom the new wall holds
    game.Run(2.5f);
    EXPECT_TRUE(Holds::Has(*before, Hold::Stun));
}

// ---- Companions, also with the records that no player reaches

struct Tier {
    const char* skill;
    int number;
};
void PrintTo(const Tier& tier, std::ostream* out) { *out << tier.skill << tier.number; }

class CompanionTiers : public testing::TestWithParam<Tier> {};

TEST_P(CompanionTiers, HurtAndLeaveNothing) {
    const auto [name, number] = GetParam();
    const std::string file = std::string(name) + ".json";
    auto skill =
        engine::Value::ParseJson(*engine::ReadFile("assets/bundles/Skill_" + std::string(name) + "/" + file));
    auto& sets = skill[std::string(name) + "Skill"]["_skillSets"].AsList();
    const engine::Value set = sets[static_cast<std::size_t>(number)];
    sets = {set, set, set};

    test::Arena game;
    const Enemy target = game.Stand(8), besides = game.Stand(10, 2);
    BundleUtil::PushSkillBundleToList(engine::ContentBundle::Open(
        "Skill_" + std::string(name) + ".qzobj", engine::ContentBundle::Pack({{file, skill.ToJson()}})));
    const auto original = BundleUtil::LoadSkillGameObject("Skill_" + std::string(name), name);
    const auto prefab = original->Content().Get<BaseSkill>();
    prefab->original = original.Get();
    ZombieBehitEvent hit;
    hit.player = game.Player();
    hit.zombie = target;
    hit.damage = 1000;
    ASSERT_TRUE(prefab->CreateSkill(*game.Player().skillMng, hit));
    game.Run(6);
    EXPECT_LT(target->CurTotalHP() + besides->CurTotalHP(), target->TotalHP() + besides->TotalHP());
    game.Run(24);
    EXPECT_EQ(Holds::Count(), 0u);
}

INSTANTIATE_TEST_SUITE_P(All, CompanionTiers,
                         testing::Values(Tier{"AncestorSpirit", 0}, Tier{"AncestorSpirit", 1},
                                         Tier{"DustDevil", 0}, Tier{"DustDevil", 1}, Tier{"BioArachnid", 0},
                                         Tier{"BioArachnid", 1}, Tier{"BlackPearlEcho", 0},
                                         Tier{"BlackPearlEcho", 1}, Tier{"HolySanctuary", 0},
                                         Tier{"HolySanctuary", 1}),
                         [](const auto& info) {
                             return info.param.skill + std::to_string(info.param.number);
                         });

// ---- The double

TEST(Hologram, DrawsEnemiesWhileHeStands) {
    test::Arena game({1}, "M1911", [] { test::Arena::Equip(0, "M1911", 22); });
    const Enemy enemy = game.Stand(12);
    const auto hologram = engine::FindAll<HologramSkill>().at(0);
    const auto button = game.Hud().Object().GetBelow<SkillButtonUI>(true);
    game.Run(0.2f);
    EXPECT_TRUE(button->Object().IsActive());
    EXPECT_EQ(enemy->targetPlayer(), &game.Player());

    hologram->Activate();
    game.RunUntil([&] { return hologram->IsActivated(); }, "the double", 3);
    BotController& bot = *hologram->HoloBot();
    EXPECT_EQ(enemy->targetPlayer(), &bot);
    EXPECT_EQ(bot.gun->gunID, game.Gun().gunID);
    EXPECT_EQ(bot.gun->skinIndex, game.Gun().skinIndex);
    const double before = enemy->CurTotalHP();
    game.Run(6);
    EXPECT_LT(enemy->CurTotalHP(), before);  // he shoots
    bot.BeHit(1e9, ZombieModel::None);
    EXPECT_FALSE(game.Player().isDead());
    game.Run(1);
    EXPECT_FALSE(hologram->IsActivated());
    EXPECT_EQ(enemy->targetPlayer(), &game.Player());
    hologram->Activate();  // it must rest
    game.Run(2);
    EXPECT_FALSE(hologram->IsActivated());
}

TEST(Hologram, GoesWithHisOwnerFromAPlaceThatStays) {
    constexpr int kEarly = 10;  // its place stays loaded under the map
    test::GunBattle game("mission11");
    game.Equip(0, "M1911", 22);
    game.Begin(kEarly);
    Gameplay::instance()->DoWin();
    test::LeaveResult(game);
    EXPECT_TRUE(engine::FindAll<HologramSkill>().empty());
}

}  // namespace
