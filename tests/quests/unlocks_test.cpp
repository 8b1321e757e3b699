/*
 * Checks when the map's features appear and how the guide introduces them, from the icons and the
 * first free box to quests, mail and the quest pass. The icon tests compare what stands on the map
 * with what the highest won mission has earned. The guide tests start with an introduction's flag
 * up or a mission newly won, let the game run and compare the names of what was tapped. The flags,
 * the player's data and the one QuickTutorial are shared, so older guides must be cleared away
 * before a new one is tried.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <map>
#include <set>

#include "config/config_manager.h"
#include "config/tables/screens/config_icon_on_map_ui.h"
#include "engine/scene/scene.h"
#include "game/d_system.h"
#include "game/server_config_manager.h"
#include "game/user_data.h"
#include "meta/quests/daily_quest_manager.h"
#include "meta/quests/daily_quest_panel.h"
#include "terms/quest_type.h"
#include "tests/support/guide.h"
#include "tests/support/real_game.h"
#include "ui/guide/quick_tutorial.h"
#include "ui/host/older_gui_manager.h"
#include "ui/popup_controller.h"
#include "ui/screens/map/control_map_view.h"
#include "ui/screens/map/control_point_map_2d_ctrl.h"
#include "ui/screens/map/flows/mail_flow.h"
#include "ui/screens/map/flows/quest_flow.h"
#include "ui/screens/map/flows/quest_pass_flow.h"

namespace Orvale::test {
namespace {

// Maps an icon's funcName to the mission that has to be won for it. Icons that are not listed here
// are ignored by both functions below, so a new feature icon is checked only once it is added.
const std::map<std::string, int> kMissionOfIcon = {
    {"Quest", 4}, {"CardSystem", 6}, {"TimingGift", 8},      {"ZombieCategory", 9},
    {"Buff", 11}, {"TowerMode", 15}, {"Battle_FarmMode", 22}};

// An icon counts only while its object is active. The set folds icons of the same name into one.
std::set<std::string> FeatureIconsShown() {
    std::set<std::string> shown;
    for (const auto& icon : engine::FindAll<ControlPointMap2DCtrl>())
        if (icon->Object().IsActive() && kMissionOfIcon.contains(icon->funcName))
            shown.insert(icon->funcName);
    return shown;
}

// The mission itself is included: with 8 as the highest won, Quest, CardSystem and TimingGift are
// earned and ZombieCategory, at 9, is not.
std::set<std::string> FeatureIconsEarned() {
    std::set<std::string> earned;
    for (const auto& [icon, mission] : kMissionOfIcon)
        if (mission <= DSystem::instance()->userData->HighestMissionWonId()) earned.insert(icon);
    return earned;
}

TEST(Unlocks, EachIconComesAtItsMissionAndNotAFrameEarlier) {
    RealGame game("mission3");
    // Within the frames an icon may be late but not early, so each frame only asks that what is
    // shown is earned. When they are over the two sets must be equal. A failed ASSERT leaves just
    // this lambda, and the loop below goes on to the next mission.
    const auto watch = [&](int frames) {
        for (int frame = 0; frame < frames; ++frame) {
            game.Frame();
            for (const std::string& icon : FeatureIconsShown())
                ASSERT_TRUE(FeatureIconsEarned().contains(icon)) << icon << " in frame " << frame;
        }
        EXPECT_EQ(FeatureIconsShown(), FeatureIconsEarned());
    };
    game.GoToMap();
    // Starts at 3, where nothing in the table is earned yet, and ends at 22, where the last icon
    // comes.
    for (int won = 3; won <= 22; ++won) {
        SCOPED_TRACE(won);
        ControlMapView::instance()->CheatMission(won);
        watch(30);
        // Winning on the open map is checked for every mission. After 3, 10 and 21 the map is also
        // loaded afresh, with more frames to watch, since icons could flash up while it is being
        // built.
        if (won != 3 && won != 10 && won != 21) continue;
        DSystem::instance()->SwitchState(GameState::GAME_STATE_LOADING_MAP);  // as after a battle
        watch(300);
        game.GoToMap();
    }
}

TEST(Unlocks, TheFirstFreeBoxBringsTheCardsThatTheirIntroductionWaitsFor) {
    // The seed drives the game's chance, so several of them show that the order doesn't hang on
    // one lucky box.
    for (const std::uint64_t seed : {1, 2, 3}) {
        RealGame game("mission3",
                      R"({"BattleCompleted": "1|6|", "highestMissionWonId": 6, "skip_tutorial": 0})", seed);
        game.Play("wait for BtnPlay\ntap BtnPlay\nwait for imgIcon");
        auto tapped = FollowGuide(game);
        // The guide is followed twice, as it can come to rest between the box and the cards.
        // Everything else it points at is dropped, so the comparison asks for the box first, then
        // the card icon, and each just once.
        std::ranges::copy(FollowGuide(game), std::back_inserter(tapped));
        std::erase_if(tapped,
                      [](const auto& name) { return name != "btn_OpenBox" && name != "CardSystemIcon"; });
        EXPECT_EQ(tapped, (std::vector<std::string>{"btn_OpenBox", "CardSystemIcon"})) << seed;
    }
}

// A player before mission 11, whom the guide has told all that was due.
struct Introduced : testing::Test {
    RealGame game{"mission11"};

    Introduced() {
        game.GoToMap();
        // The guide gets a second to start on whatever is due, and that is then skipped. Skipping
        // must not silence later guides, so the setting is lowered again.
        game.Run(1);
        QuickTutorial::Instance()->OnButtonSkipTutorial();
        QuickTutorial::SetSkipTutorial(false);
    }
    std::vector<std::string> Follow() {
        // An introduction doesn't start at the moment its flag is raised. Without this second
        // there might be nothing to follow yet.
        game.Run(1);
        return FollowGuide(game);
    }
};

// Mission 22 earns all seven icons, but those of missions 6, 8 and 9 were due before the fixture
// skipped the guide. Three new ones are left, of missions 11, 15 and 22, and the quest icon joins
// them because its flag is raised again.
TEST_F(Introduced, SeveralAtOnceLeaveMapBackKeyAndPopupsWorking) {
    QuestFlow::FirstShow.Set(true);
    ControlMapView::instance()->CheatMission(22);
    const auto tapped = Follow();
    std::vector<std::string> icons;
    std::ranges::copy_if(tapped, std::back_inserter(icons),
                         [](const auto& name) { return name.ends_with("Icon"); });
    EXPECT_EQ(icons,
              (std::vector<std::string>{"QuestIcon", "BuffIcon", "TowerModeIcon", "Battle_FarmModeIcon"}));

    const engine::Vec2 before = ControlMapView::instance()->root->Offset();
    EXPECT_EQ(before, engine::Vec2{}) << "the map stays where the guide has moved it";
    // The guide moves the map to reach its icons. A drag must still move it afterwards, the back
    // key must still close a screen, and a popup that is pushed must still get its turn.
    game.Play("wait 1 seconds\ndrag 0.5 0.5 0.6 0.4 0.3");
    EXPECT_NE(ControlMapView::instance()->root->Offset(), before);
    game.Play("wait 1 seconds\ntap QuestIcon\nwait 1 seconds\nback\nwait 1 seconds");
    EXPECT_TRUE(GuiManager::instance()->CheckOnWorldMap());
    bool hasOpened = false;
    PopupController::Instance()->Push([&](const ViewParams&) { hasOpened = true; },
                                      PopupController::POPUP_NAME::GENERAL);
    game.Run(1);
    EXPECT_TRUE(hasOpened);
}

TEST_F(Introduced, TheFirstQuestIsFinishedOnlyWhenItIsNew) {
    DSystem::instance()->dailyQuestManager->Init(true);
    // The entry is looked up on every call, so a list that was rebuilt in the meantime is not read
    // through an old reference.
    const auto first = []() -> DailyQuestData& {
        return DSystem::instance()->userData->dailyQuestData().at(0);
    };
    // The first quest is made one that a single played mission completes. With the flag up, one
    // frame is enough for the flow to finish it for the player: the counter goes to 1 and the
    // status to DONE.
    first().questType = DailyQuestType::PlayMission;
    first().counterObjective = 1;
    QuestFlow::FirstShow.Set(true);
    game.Frame();
    EXPECT_EQ(first().status, DailyQuestStatus::DONE);
    EXPECT_EQ(first().curCounter, 1);
    Follow();
    const DailyQuestStatus claimed = first().status;
    ASSERT_NE(claimed, DailyQuestStatus::DONE);
    // Raising the flag once more must not take the quest back to DONE, or its reward could be
    // claimed a second time.
    QuestFlow::FirstShow.Set(true);
    game.Frame();
    EXPECT_EQ(first().status, claimed);
}

TEST_F(Introduced, AFlowRestsWhileThePlayerIsInAnEventsSpace) {
    using enum EventShortTimeController::MyState;
    const auto flow = engine::FindAll<QuestFlow>().front();
    QuestFlow::FirstShow.Set(true);
    // The flag stays up as long as the introduction is held back. The normal space has to come
    // last, because there the flow runs and lowers the flag, and nothing in the loop raises it
    // again.
    for (const auto& [state, isToCome] :
         {std::pair(InSpecialSpaceEvent, true), {EndEvent, true}, {InNormalSpaceEvent, false}}) {
        flow->OnEventShortTimeChangeState(state);
        game.Run(0.1f);
        EXPECT_EQ(QuestFlow::FirstShow.Get(), isToCome);
    }
}

TEST_F(Introduced, MailAndPassLeadToTheirButtonsOnceTheirGatesOpen) {
    // The unlocking mission is set to 2, which this player has passed, so the server's switch is
    // the only gate left to test.
    for (auto* icon : ConfigManager::instance()->configIconOnMapUI()->records)
        if (icon->funcAction == "Mail") icon->missionUnlock = 2;
    ServerConfigManager::instance()->IsEnableMailBox = false;
    MailFlow::FirstShow.Set(true);
    engine::FindAll<MailFlow>(true).front()->UpdateActive();
    EXPECT_TRUE(Follow().empty());
    // The flag is not raised again: the closed gate must have left it up, and opening the gate
    // alone brings the guide.
    ServerConfigManager::instance()->IsEnableMailBox = true;
    EXPECT_EQ(Follow(), (std::vector<std::string>{"guide", "mailBtn", "mailitems 1", "btnclaim"}));

    game.Play("tap QuestIcon\nwait 1 seconds");
    // The pass's part of the panel is switched on by hand and the flow is started directly, so
    // neither depends on the state of an event.
    DailyQuestPanel::Instance->groupQuestPass->SetActive(true);
    engine::FindAll<QuestPassFlow>(true).front()->RunTutorial();
    game.Play("wait for imgIcon");
    EXPECT_EQ(TapWherePointed(game), "guide");
    game.Run(2);
    EXPECT_EQ(TapWherePointed(game), "OnClick_OpenQuestPass");
    game.Run(6);
    // Read right before the claim, so that gold which came earlier can't pass for the pass's
    // reward.
    const auto gold = DSystem::instance()->payMoney();
    EXPECT_EQ(TapWherePointed(game), "BtnClaim");
    game.Run(2);
    EXPECT_GT(DSystem::instance()->payMoney(), gold);
    EXPECT_FALSE(QuickTutorial::IsPlaying());
}

}  // namespace
}  // namespace Orvale::test
