// The missions with a rule of their own, and what it does to a player.
#include <gmock/gmock.h>

#include <map>

#include "battle/cut_scenes/cut_scene_manager.h"
#include "battle/gameplay.h"
#include "engine/scene/tree_tools.h"
#include "engine/ui/widgets.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "game/misssion_info.h"
#include "game/user_data.h"
#include "player/armor_controller.h"
#include "tests/support/battles.h"
#include "tests/support/gun_battle.h"
#include "ui/screens/loading/load_in_battle.h"
#include "ui/screens/mission/mission_info_view.h"
#include "ui/screens/result/defeat.h"

namespace Orvale::test {
namespace {

void BeginUnder(GunBattle& game, int mission, SpecialMissionType rule) {
    game.Equip(0, "AK47");
    game.StartBattle(mission);
    EXPECT_EQ(Gameplay::instance()->specialMissionType, rule);
    const auto page = engine::FindFirst<LoadInBattle>(true);
    EXPECT_NE(engine::FindNearestBelow(page->Object(), "ruleText")->Get<engine::Label>()->Text(), "");
    game.WaitUntilReady();
    game.RunUntil([] { return !CutSceneManager::isPlayingCutScene(); }, "the end of the opening", 30);
}

// Also beyond the written missions, whose rules come back.
TEST(SpecialRules, AreToldWhereHeChoosesHisGuns) {
    GunBattle game("modes");
    game.GoToMap();
    game.Play("tap Mission 23\nwait 1 seconds");
    MisssionInfo& onMap = DSystem::instance()->userData->DicMission().begin()->second;
    std::map<int, std::string> told;
    for (int mission = 40; mission <= 100; ++mission) {
        onMap = MisssionInfo(mission);
        MissionInfoView::instance()->ShowMissionInfo(MissionType::Normal, mission);
        if (const auto rule = engine::FindObject("ruleText"))
            told[mission] = rule->Get<engine::Label>()->Text();
    }
    const std::string bond = DUtil::GetString(27302), drink = DUtil::GetString(27304),
                      food = DUtil::GetString(27306);
    EXPECT_THAT(told, testing::ElementsAre(testing::Pair(44, bond), testing::Pair(49, drink),
                                           testing::Pair(54, food), testing::Pair(84, bond),
                                           testing::Pair(89, drink), testing::Pair(94, food)));
}

TEST(SpecialRules, TheCursedBondTakesHealthForShotsAndGivesItBackWithTheReload) {
    GunBattle game("modes");
    BeginUnder(game, 44, SpecialMissionType::THE_CURSED_BOND);
    game.AimAtTheSky();
    game.PullTrigger(true);
    game.RunUntil([&] { return game.Bullets() < 10; }, "shots", 10);
    game.PullTrigger(false);
    EXPECT_LT(game.Player().CurrentHpRate(), 0.8);
    game.Gun().DoReload();
    game.RunUntil([&] { return game.Bullets() > 10; }, "the reload", 10);
    EXPECT_EQ(game.Player().CurrentHpRate(), 1);
}

// He empties the clip of each gun, a usual one and one that a card has doubled, and reloads.
TEST(SpecialRules, TheCursedBondLeavesHealthForAWholeClipOfAnyGun) {
    GunBattle game("modes");
    BeginUnder(game, 44, SpecialMissionType::THE_CURSED_BOND);
    PlayerController& player = game.Player();
    for (const ItemConfig* gun : *ConfigManager::instance()->configItem()) {
        SCOPED_TRACE(gun->picName);
        player.SetCurHP(50);
        game.Equip(0, gun->picName);
        game.Gun().StartRoutine(game.Gun().LoadAndInitGunFirstSlot());
        game.Run(1);
        game.WaitUntilReady();
        if (gun->picName != "AK47") EXPECT_EQ(player.curHP(), 50) << "to take a gun out is no reload";
        player.Immortal(1000);
        for (const int clips : {1, 2}) {
            player.SetCurHP(player.maxHP());
            player.bulletController->SetBullets(clips * player.bulletController->clipSize);
            game.AimAtTheSky();
            const auto isReloading = [&] { return game.Gun().handStatus == TwoHandStatus::Reloading; };
            double least = player.curHP();
            game.PullTrigger(true);
            for (float time = 0; time < 30 && !isReloading(); time += engine::Time::Delta()) {
                game.Frame();
                least = std::min(least, player.curHP());
            }
            game.PullTrigger(false);
            EXPECT_GE(least, 19);
            if (gun->IsBrokenThor()) continue;  // it never reloads
            game.RunUntil([&] { return !isReloading() && !player.bulletController->IsEmptyBullets(); },
                          "the reload", 10);
            EXPECT_EQ(player.curHP(), player.maxHP());
        }
    }
}

TEST(SpecialRules, TheOverNurturedBeginWeakAndDieOfTooMuch) {
    GunBattle game("modes");
    BeginUnder(game, 54, SpecialMissionType::OVER_NURTURED);
    EXPECT_LT(game.Player().curHP(), 9);
    game.Player().SetCurHP(97);
    game.Run(1.5f);
    EXPECT_FALSE(game.Player().isDead());
    Defeat::NoteKiller(engine::FindFirst<ZombieBase>().Get());  // in an earlier battle
    game.RunUntil([&] { return game.Player().isDead(); }, "his death", 4 + game.Player().armor->totalArmor);
    game.Play("wait for txtAdvice");
    EXPECT_EQ(engine::FindObject("txtAdvice")->Get<engine::Label>()->Text(), DUtil::GetString(27306));
    EXPECT_FALSE(engine::FindObject("killer"));
}

TEST(SpecialRules, TheOverNurturedAreWarnedOfTooMuchHealthAndOfNoOther) {
    GunBattle game("modes");
    BeginUnder(game, 54, SpecialMissionType::OVER_NURTURED);
    for (const auto& [health, warns] :
         {std::pair(1, false), {50, false}, {78, false}, {80, true}, {99, true}, {60, false}}) {
        game.Player().SetCurHP(health);
        game.Frame();
        EXPECT_EQ(engine::FindObject("LowHPPanel") != nullptr, warns) << health;
        const auto tip = engine::FindObject("tweenLowHPTip");
        ASSERT_EQ(tip != nullptr, warns) << health;
        if (tip) EXPECT_EQ(tip->Get<engine::Label>()->Text(), DUtil::GetString(61003)) << health;
    }
}

TEST(SpecialRules, TheOverNurturedGrowNoMoreOnceItIsOver) {
    GunBattle game("modes");
    BeginUnder(game, 54, SpecialMissionType::OVER_NURTURED);
    const double health = game.Player().curHP();
    DSystem::instance()->SetIsWin(true);  // the last film runs
    game.Run(2.5f);
    EXPECT_EQ(game.Player().curHP(), health);
}

TEST(SpecialRules, TheIntoxicatedMission) {
    GunBattle game("modes");
    BeginUnder(game, 49, SpecialMissionType::INTOXICATED);
}

}  // namespace
}  // namespace Orvale::test
