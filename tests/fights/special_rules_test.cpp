// The missions with a rule of their own, and what it does to a player.
#include <gmock/gmock.h>

#include "battle/cut_scenes/cut_scene_manager.h"
#include "battle/gameplay.h"
#include "engine/scene/tree_tools.h"
#include "engine/ui/widgets.h"
#include "player/armor_controller.h"
#include "tests/support/battles.h"
#include "tests/support/gun_battle.h"
#include "ui/screens/loading/load_in_battle.h"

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

TEST(SpecialRules, TheOverNurturedBeginWeakAndDieOfTooMuch) {
    GunBattle game("modes");
    BeginUnder(game, 54, SpecialMissionType::OVER_NURTURED);
    EXPECT_LT(game.Player().curHP(), 9);
    game.Player().SetCurHP(97);
    game.Run(1.5f);
    EXPECT_FALSE(game.Player().isDead());
    game.RunUntil([&] { return game.Player().isDead(); }, "his death", 4 + game.Player().armor->totalArmor);
}

TEST(SpecialRules, TheOverNurturedGrowNoMoreOnceItIsOver) {
    GunBattle game("modes");
    BeginUnder(game, 54, SpecialMissionType::OVER_NURTURED);
    Gameplay::instance()->DoWin();
    RunBattle(game);
    const double health = game.Player().curHP();
    game.Run(2.5f);
    EXPECT_EQ(game.Player().curHP(), health);
}

TEST(SpecialRules, TheIntoxicatedMission) {
    GunBattle game("modes");
    BeginUnder(game, 49, SpecialMissionType::INTOXICATED);
}

}  // namespace
}  // namespace Orvale::test
