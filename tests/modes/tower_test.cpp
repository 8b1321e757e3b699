/*
 * Climbs the tower and checks what surrounds a floor: the lent gun, refusals, rewards, saves, the
 * strip of floors and the guide's hand. A test opens the tower screen from the map, starts the
 * current floor, ends the battle by fighting, winning at once, losing or giving up, and leaves it
 * before looking at the results. The guns held are compared as saved text, since a floor lends its
 * own gun for the battle and must give the player's back. The last tests mix the tower with farm
 * and normal battles and follow the guide into the tower and the farm.
 */
#include <set>

#include "config/tables/battles/config_battle.h"
#include "config/tables/battles/config_mission.h"
#include "core/event_manager.h"
#include "engine/input/screen.h"
#include "engine/text/format.h"
#include "game/save/save_text.h"
#include "meta/tower/popup_tower_reward_info_view.h"
#include "meta/tower/tower_info_view.h"
#include "meta/tower/tower_node.h"
#include "tests/modes/modes_game.h"
#include "tests/support/guide.h"
#include "ui/game_director.h"
#include "ui/host/older_gui_manager.h"
#include "ui/parts/tool_tip.h"
#include "ui/screens/map/control_map_view.h"
#include "ui/screens/wrappers/popups.h"
#include "unused/meta/tower/tower_info_view_test.h"

namespace Orvale::test {
namespace {

// Gives the equipped guns in the form the save uses, such as "0|25|", so one comparison covers
// both slots and guns.
std::string HeldGuns() { return SaveText::Of(ModesGame::Player().userData->equipedItems); }

// Keeps a floor from being refused for want of its suggested gun. It works on the running game's
// player, so a ModesGame must exist first.
void OwnAllGuns() {
    for (const ItemConfig* gun : *ConfigManager::instance()->configItem())
        ModesGame::Player().UnlockGunByEvent(gun->picName, 0);
}

TEST(Tower, FourFloorsWithARefusalOfEachKindASkinAndALoss) {
    ModesGame game;
    const std::string own = HeldGuns();
    // Wins the current floor and checks everything a win may change. Cash and floor are read
    // beforehand, because the win moves CurTower on by one.
    const auto climb = [&] {
        const BattleConfig& floor = *TowerInfoView::Floor(TowerInfoView::CurTower());
        const auto cash = game.Player().gameMoney();
        for (const char* warning : {"imgTabWarning1", "imgTabWarning2"})
            EXPECT_FALSE(engine::FindObject(warning)) << warning;
        game.Start();
        EXPECT_EQ(game.Player().curSceneID, SceneID::Winter_Town);
        // During the battle he holds the floor's gun, not his own; the last check of this lambda
        // makes sure that his own are back.
        EXPECT_EQ(GunBattle::Gun().gunID, floor.suggestGun);
        EXPECT_TRUE(FightWithBot(game).isWin) << floor.battleInfoID;
        game.Leave();
        EXPECT_EQ(game.Player().gameMoney(), cash + floor.gamemoney);
        EXPECT_EQ(TowerInfoView::CurTower(), floor.battleInfoID + 1);
        EXPECT_EQ(HeldGuns(), own);
    };
    // Needs a floor that is refused for a gun he lacks. Cancelling must leave him without it, and
    // only the cash button gives it to him.
    const auto buy = [&](int gun) {
        EXPECT_TRUE(engine::FindObject("imgTabWarning2"));
        game.Play("tap btnStart\nwait 1 seconds\ntap Cancel\nwait 1 seconds");
        EXPECT_FALSE(game.Player().CheckHaveGun(gun));
        game.Play("tap btnStart\nwait 1 seconds\ntap cashButton\nwait 1 seconds\nback\nwait 1 seconds");
        EXPECT_TRUE(game.Player().CheckHaveGun(gun));
    };
    game.OpenTower();
    climb();
    buy(10);
    climb();
    climb();
    EXPECT_TRUE(game.Player().HaveSkin("XM1014", 2));
    game.Play("wait 2 seconds\nback\nwait 2 seconds");  // the skin is presented
    ASSERT_TRUE(game.IsOpen<Screen_TowerInfoView>()) << game.Whereabouts();
    buy(2);

    // Lowers the level to 2 and keeps the old one for later. He owns the gun by now, so weakness
    // is the only reason left for a refusal, and a refused start may not leave the lent gun in his
    // hands.
    const int level = std::exchange(game.Player().userData->gunLevel, 2);
    game.Play("tap btnStart\nwait 1 seconds");
    EXPECT_TRUE(game.IsOpen<Popup_IncreasePowerTowerView>());
    EXPECT_EQ(HeldGuns(), own);
    game.Player().userData->gunLevel = level;
    game.Play("back\nwait 1 seconds");

    const auto cash = game.Player().gameMoney();
    game.Start();
    // Nobody plays for him here, so the battle is lost. The floor must stay the same, for the
    // climb below wins it.
    EXPECT_FALSE(RunBattle(game).isWin);
    game.Leave();
    EXPECT_EQ(game.Player().gameMoney(), cash);
    EXPECT_EQ(HeldGuns(), own);
    climb();
    game.Play("back\nwait 1 seconds");
    EXPECT_TRUE(GuiManager::instance()->CheckOnWorldMap());
}

TEST(Tower, AKillNeverKeepsTheLentGunNorSplitsFloorAndGift) {
    ModesGame game(R"({"current_tower": 3, "equipedItems": "0|25|"})");
    // Joins guns, floor, cash and skin in one text, so that a save with only some of them updated
    // matches neither the old state nor the new one.
    const auto state = [] {
        return engine::Format("{0} {1} {2} {3}", HeldGuns(), TowerInfoView::CurTower(),
                              ModesGame::Player().gameMoney(), ModesGame::Player().HaveSkin("XM1014", 2));
    };
    const std::string own = HeldGuns(), before = state();
    game.OpenTower();
    // Collects every save written from the start of the battle to the return, each a point where
    // the game might be killed.
    const auto stores = game.FlushesDuring([&] {
        game.Start();
        // The lent gun is now in the list beside his own 25, so a save that took the list as it
        // stands would keep it.
        EXPECT_EQ(HeldGuns(), "0|7|1|25|");
        game.WinAtOnce();
        game.Leave();
    });
    const std::string after = state();
    EXPECT_EQ(HeldGuns(), own);
    // If winning changed nothing, the comparison in the loop would prove nothing.
    EXPECT_NE(after, before);
    for (const auto& store : stores) {
        game.RestartFrom(store);
        game.GoToMap();
        // Either the whole win is stored or none of it: a new floor without its cash or skin fails
        // here.
        EXPECT_TRUE(state() == before || state() == after) << state();
    }
}

TEST(Tower, OnlyTheCurrentFloorStartsAlsoBeyondTheWrittenOnes) {
    ModesGame game(R"({"current_tower": 67, "GunLevel": 70})");
    OwnAllGuns();
    game.OpenTower();
    game.Play("tap Floor 68");
    // Sends the start event directly, without the button. Floor 68 is selected while 67 is
    // current, so the game has to stay on the map.
    GameDirector::Events().HandleEvent(MissionInfoActionEvent(MissionInfoViewAction::StartMission));
    game.Run(1);
    EXPECT_EQ(game.Player().gameCurState, GameState::GAME_STATE_MAP);
    game.Play("tap btnRewards\nwait 1 seconds");
    EXPECT_EQ(engine::FindAll<TowerRewardElement>().size(), 30u);
    game.Play("back\nwait 1 seconds");
    game.Start();
    EXPECT_TRUE(FightWithBot(game).isWin);
    game.Leave();
    EXPECT_EQ(TowerInfoView::CurTower(), 68);
    // Floor 61 is past the written ones; its pay must stay within 1000 of the last written floor's
    // and not drop to nothing.
    EXPECT_NEAR(TowerInfoView::Floor(61)->gamemoney, TowerInfoView::Floor(60)->gamemoney, 1000);
}

TEST(Tower, TheMapsHandLeadsToAFloorThatHeHasLostOnceHisGunsAreStronger) {
    ModesGame game;
    DSystem& player = game.Player();
    player.userData->Inventory()[TowerInfoView::Floor(1)->suggestGun];
    // Opening and closing the settings makes the map choose again where its hand points; reading
    // the field alone would give the earlier choice.
    const auto target = [&game] {
        game.Play("tap settingBtn\nwait 1 seconds\nback\nwait 2 seconds");
        return ControlMapView::instance()->CurrentTypeTutorialHand;
    };
    ControlMapView::instance()->CheatMission(45);  // he is too weak for the next one
    EXPECT_EQ(target(), MissionType::Extreme);
    game.OpenTower();
    game.Start();
    // The hit kills him, so the floor counts as lost, and the hand must then point elsewhere.
    EXPECT_FALSE(RunBattle(game, [&] { player.player->BeHit(1e9, ZombieModel::None); }).isWin);
    game.Leave();
    game.Play("back\nwait 1 seconds");
    EXPECT_NE(target(), MissionType::Extreme);
    // A single level is enough to make the lost floor worth another try.
    ++player.userData->GunLevel();
    EXPECT_EQ(target(), MissionType::Extreme);
}

TEST(Tower, TheStripShowsTheBlockOfAFloor) {
    ModesGame game;
    game.OpenTower();
    // The helper is added to the view's own object so that the script lines below can reach it by
    // name.
    TowerInfoView::Instance->Object().Add<TowerInfoViewTest>();
    // The strip shows blocks of 30 floors. Floor 30 still belongs to the block that begins at 1,
    // while 31 and 37 belong to the one from 31: (37 - 1) / 30 = 1 whole block before it.
    for (const auto& [floor, first] : {std::pair(30, 1), {31, 31}, {37, 31}}) {
        game.Play(engine::Format(
            "set TowerInfoViewTest.towerIndex {0}\ncall TowerInfoViewTest.FillAndMove\nwait 3 frames",
            floor));
        EXPECT_EQ(engine::FindAll<TowerNode>().front()->Name(), engine::Format("Floor {0}", first));
        const TowerNode& current = *TowerInfoView::Instance->selectedNode;
        EXPECT_EQ(current.Name(), engine::Format("Floor {0}", floor));
        // Lets the node stand anywhere from 0.02 to 0.98 of the screen's width, that is, in sight.
        EXPECT_NEAR(current.Position().x / engine::Screen::Size().x, 0.5f, 0.48f);
    }
}

TEST(Tower, AllKindsOfItsFloorsEnterTheTown) {
    ModesGame game(R"({"GunLevel": 70})");
    OwnAllGuns();
    game.OpenTower();
    const ConfigMission& waves = *ConfigManager::instance()->configMission();
    std::set<int> met;
    for (int floor = 1; floor <= (kIsSanitized ? 1 : 60); ++floor) {
        const BattleConfig& battle = *TowerInfoView::Floor(floor);
        // Floors with a gift are left out before their enemies are noted, so those enemies still
        // count as new on a later floor.
        if (!battle.gift.empty()) continue;
        const std::size_t before = met.size();
        for (const int enemy : waves.GetAllZombieId(battle.missionID)) met.insert(enemy);
        // Only a floor that brings an enemy not met before is played, which keeps the run short
        // and still lets each kind in once.
        if (met.size() == before) continue;
        TowerInfoView::Instance->CheatTower(floor);
        game.Start();
        game.WinAtOnce();
        game.Leave();
        ASSERT_EQ(TowerInfoView::CurTower(), floor + 1);
    }
}

TEST(Tower, SpidersClimbTheTownsGate) {
    constexpr int kSpider = 107;
    ModesGame game;
    // Rewrites the waves of floor 1 in the loaded table, so it has to be done before the battle
    // starts. Odd waves get the first path and even waves its mirror image.
    for (ConfigMissionRecord* slot :
         ConfigManager::instance()->configMission()->GetConfigByMission(TowerInfoView::Floor(1)->missionID)) {
        slot->IDZombie = kSpider;
        slot->Position = 0;
        slot->strAction = slot->Wave % 2 ? "7,3.2,11|2,5,11" : "-7,3.2,11|-2,5,11";
    }
    game.OpenTower();
    game.Start();
    game.RunUntil(
        [] {
            // The limit of 4.5 lies between the heights 3.2 and 5 of the path, so only a spider
            // that has really climbed passes it.
            return std::ranges::any_of(ZombiePoolManager::Instance()->ZombiesActive(),
                                       [](const auto& spider) { return spider->Position().y > 4.5f; });
        },
        "a spider under the beam");
}

TEST(Tower, GivingUpBringsTheScreenAndTheGunsBack) {
    ModesGame game(R"({"current_tower": 3})");
    const std::string own = HeldGuns();
    game.OpenTower();
    // The tip shows only while the panel is held; two frames after the release it must be gone.
    game.Play(
        "tap btnRewards\nwait 1 seconds\nhold panelSkin\nwait for _gunSkinToolTip\nrelease\nwait 2 frames");
    EXPECT_FALSE(ToolTip::Instance()->IsActive());
    game.Play("back\nwait 1 seconds");
    game.Play("tap btnUpgrade\nwait 1 seconds\nback\nwait 1 seconds");
    game.Start();
    // Giving up leads back to the tower screen, not to the map, and returns his guns as a finished
    // battle does.
    GiveUp(game);
    game.Run(1);
    EXPECT_TRUE(game.IsOpen<Screen_TowerInfoView>());
    EXPECT_EQ(HeldGuns(), own);
}

TEST(Modes, TwentyMixedBattlesEachHaveTheirOwnTypeSceneAndEnemies) {
    ModesGame game(R"({"GunLevel": 30})");
    OwnAllGuns();
    // The full run has seven farm battles, within the 9 added here.
    game.Farm().CheatAddLimitPerDay(9, false);
    std::vector<std::int64_t> bytes;
    for (int battle = 0; battle < (kIsSanitized ? 3 : 21); ++battle) {
        const MissionType type =
            std::array{MissionType::Extreme, MissionType::FarmMode, MissionType::Normal}[battle % 3];
        // Moves between floors 4 and 5 from one tower battle to the next. The floor must be set
        // before the screen is opened.
        if (type == MissionType::Extreme) TowerInfoView::SetCurTower(4 + battle % 2), game.OpenTower();
        if (type == MissionType::FarmMode) game.OpenFarm(1);
        type == MissionType::Normal ? game.StartBattle(22) : game.Start();
        EXPECT_EQ(game.Player().missiontype(), type);
        EXPECT_EQ(game.Player().curSceneID == SceneID::Winter_Town, type == MissionType::Extreme);
        // The vehicle is among the enemies exactly once in a farm battle and not once in the
        // others, so a list left over from the battle before would show.
        EXPECT_EQ(std::ranges::count(game.Player().AllZbTypeInBattle, ZombieModel::Humvee_1) == 1,
                  type == MissionType::FarmMode);
        type == MissionType::FarmMode ? game.Wear(1) : game.WinAtOnce();
        EXPECT_TRUE(game.Player().isWin) << battle;
        game.Leave();
        if (type != MissionType::Normal) game.Play("back\nwait 1 seconds");
        // The recorded saves are dropped before measuring, or they would count as growing memory.
        game.ForgetFlushes();
        bytes.push_back(BytesInUse());
    }
    // Battles 8 and 20 are both normal ones, as 8 % 3 and 20 % 3 are 2, so like is compared with
    // like. By the ninth battle each type has run three times, and after that memory may grow by
    // less than 5%.
    if (!kIsSanitized) EXPECT_LT(bytes[20], bytes[8] * 1.05);
}

TEST(Modes, TheGuideLeadsIntoEachOnce) {
    for (const auto& [mission, type] : {std::pair(15, MissionType::Extreme), {22, MissionType::FarmMode}}) {
        // Starts one mission short of the unlock. The tower's first-time flag is 1 only in the
        // tower case, so its guide does not get in the way of the farm's.
        ModesGame game(engine::Format(R"({{"highestMissionWonId": {0}, "first_time_unlock_tower_mode": {1},
                                           "first_time_unlock_gacha_card_box": 0, "skip_tutorial": 0}})",
                                      mission - 1, int{type == MissionType::Extreme}));
        FollowGuide(game);
        EXPECT_FALSE(type == MissionType::Extreme ? ControlMapView::instance()->unlockTower
                                                  : ControlMapView::instance()->unlockFarm);
        game.Player().userData->highestMissionWonId = mission;
        // Every check taps where the hand points, so the wait itself walks through the guide until
        // the start button has been tapped.
        game.RunUntil([&] { return TapWherePointed(game) == "btnStart"; }, "the start button");
        game.WaitForBattle();
        EXPECT_EQ(game.Player().missiontype(), type);
    }
}

}  // namespace
}  // namespace Orvale::test
