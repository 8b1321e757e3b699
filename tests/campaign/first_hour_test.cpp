// How a new player goes on after each battle.
#include <gtest/gtest.h>

#include <cstdio>
#include <set>

#include "config/config_manager.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/enemies/config_zombie.h"
#include "debug/cheats/cheat_manager.h"
#include "engine/core/log.h"
#include "engine/data/files.h"
#include "engine/input/input.h"
#include "engine/services/ads.h"
#include "engine/text/text.h"
#include "engine/ui/widgets.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "game/user_data.h"
#include "loading/loading_manager.h"
#include "meta/cards/screens/upgrade_card_view.h"
#include "player/player_controller.h"
#include "tests/support/battles.h"
#include "tests/support/guide.h"
#include "tutorial/tutorial_hand.h"
#include "ui/framework/view_manager.h"
#include "ui/gui_manager.h"
#include "ui/host/older_gui_manager.h"
#include "ui/parts/block_ray_cast.h"
#include "ui/popup_controller.h"
#include "ui/screens/mission/mission_info_view.h"
#include "ui/screens/result/control_result.h"
#include "zombies/zombie_base.h"

namespace Orvale::test {
namespace {

using Clicks = std::vector<std::string>;

// Whoever only wants to fight. He begins in battle 3, where the lessons end.
class NewPlayer {
public:
    // The tutorial writes plenty to the log, so the level rises to errors once it is through; what
    // the battles then report is only what went wrong.
    NewPlayer() {
        PlayTutorial(game);
        engine::log::SetLeast(engine::log::Level::Error);
    }

    // All that he taps from the result of this battle to the first frame of the next one.
    Clicks GoOn() {
        clicks.clear();
        // Worked out once, before the first tap, while the battle just fought is still the
        // selected one. Inside the loop the selection moves on to the next battle, and the goal
        // would move with it.
        const int next = DSystem::instance()->curBattleIDSelect + 1;
        const auto isThere = [&] {
            const DSystem& system = *DSystem::instance();
            return system.curBattleIDSelect == next && system.isGameStarted && !system.IsGameEnd() &&
                   system.gameCurState == GameState::GAME_STATE_ACTION_PHRASE;
        };
        while (!isThere()) {
            // Ends a run that goes in circles. Ads and hints of the guide are entries too and
            // count towards the 40, and the message lists them in order, so the last ones tell
            // where he was caught.
            if (clicks.size() > 40) throw engine::Error("he gets nowhere: " + engine::Join(clicks, ", "));
            Click(next);
            game.Run(0.5f);
        }
        return clicks;
    }

    RealGame game{"new"};

private:
    void Tap(const std::string& what, const std::string& command) {
        clicks.push_back(what);
        game.Play(command);
    }
    // The first case that fits decides, and the rest wait for the next round half a second later.
    // The order matters: what covers the screen comes before what lies under it, and a popup with
    // buttons of its own comes before the plain way back. Where nothing can be tapped yet, it
    // returns without an entry, so waiting doesn't count as a click.
    void Click(int next) {
        const auto& result = ControlResult::Instance;
        const auto& card = MissionInfoView::instance();
        const auto popup = PimLibs::UI::ViewManager::GetInstance()->GetCurrentView(ViewLayerType::Topmost);
        // Catches up with the number of ads shown so far. As ads outlives the call, while the list
        // is cleared for every battle, an ad is booked once, in the first round after it was
        // shown.
        for (; ads < engine::Ads::Current().shown; ++ads) clicks.push_back("ad");  // to close it
        if (LoadingManager::instance()->IsWaitingForTouch()) return Tap("load", "tap 0.5 0.3");
        if (LoadingManager::instance()->CurrentLoading()) return;
        // An empty name means that nothing was pointed at, and the checks below go on.
        if (const std::string name = TapWherePointed(game); !name.empty())
            return clicks.push_back("guide: " + name);
        if (engine::Input::IsBlocked() || GuiManager::instance()->BlockRaycast->IsActive()) return;
        if (engine::FindFirst<CardPresentation>()) return Tap("new card", "tap btnExit");
        if (popup && popup->Name() == "Popup_DailyLogin") {
            Tap("day's gift", "tap btnClaimGift");
            return Tap("day's gift", "tap btnGiftOk");
        }
        // Comes before the general popup case, since the back key does nothing while it is blocked
        // and he would never get out of the box.
        if (GUIManager::BlockBack()) return Tap("box", "tap 0.5 0.5");  // card by card
        if (popup) return Tap(std::string(popup->Name()), "back");
        if (result && result->IsActive() && result->groupExit->IsActive())
            return Tap("result", "tap Continue");
        if (DSystem::instance()->curSceneID != SceneID::Map) return;
        if (card && card->IsActive()) return Tap("START", "tap btnStart");
        if (!GuiManager::instance()->CheckOnWorldMap()) return Tap("guide: back", "back");
        // Something may open by itself during these two seconds. So the map and the popups are
        // looked at once more, and if he can't tap the mission now, the next round deals with what
        // came up.
        game.Run(2);  // he looks at the map
        if (GuiManager::instance()->CheckOnWorldMap() && !PopupController::Instance()->CurPopup)
            Tap("mission", engine::Format("tap Mission {0}", next));
    }

    Clicks clicks;
    int ads = 0;
};

TEST(FirstHour, FiveClicksLeadFromAResultToTheNextBattle) {
    constexpr int kFirstBoss = 15;
    // One load leads from the result to the map, the other from the map into the battle.
    const Clicks five{"result", "load", "mission", "START", "load"};
    const std::set<std::string> won{"new card", "box", "day's gift", "Popup_BoxGacha"};
    NewPlayer player;
    for (int mission = 3; mission <= kFirstBoss; ++mission) {
        // Keeps the gun in step with the missions, from level 6 in mission 3 to level 18 in
        // mission 15, so that a lost battle doesn't end the test.
        DSystem::instance()->userData->GunLevel() = 3 + mission;
        ASSERT_TRUE(FightWithBot(player.game).isWin) << mission;
        Clicks clicks = player.GoOn();
        std::printf("after mission %d: %d clicks: %s\n", mission, static_cast<int>(clicks.size()),
                    engine::Join(clicks, ", ").c_str());
        std::fflush(stdout);
        if (mission == kFirstBoss) break;  // the guide leads him into a battle of the tower
        // Leaves what he has to tap every time. From "result, load, box, guide: back, mission,
        // START, load" the five remain. An ad is not taken out, so one shown on the way fails the
        // comparison.
        std::erase_if(clicks, [&](const std::string& click) {
            return click.starts_with("guide: ") || won.contains(click) || click == "Popup_Rating" ||
                   (mission == 5 && click == "Popup_VipSubscription");
        });
        EXPECT_EQ(clicks, five) << "after mission " << mission;
    }
}

// One defeat: the state he comes with, and what the screens must show after it. The advice is the
// number of a text, and cash is a string because it goes into the saved game as one.
struct Loss {
    int mission, gunLevel;
    const char* cash;
    int advice;
    bool canPay;
    int killer = 0;  // in place of the enemy who is there
};

class Defeats : public testing::TestWithParam<Loss> {};

TEST_P(Defeats, ShowWhoDidItWhatHelpsAndTheWayUp) {
    const Loss& loss = GetParam();
    // The doubled braces are those of the JSON itself. A loss in mission 15 starts with "1|14|",
    // so that the lost mission is the next one to be won.
    RealGame game("mission11",
                  engine::Format(R"({{"BattleCompleted": "1|{0}|", "GunLevel": {1}, "gameMoney": "{2}"}})",
                                 loss.mission - 1, loss.gunLevel, loss.cash));
    game.StartBattle(loss.mission);
    // Looks anew at every call and gives an empty reference while nobody is alive. No frame passes
    // between the later calls, so the enemy who gets another record is also the one who strikes.
    const auto attacker = [] {
        for (const auto& zombie : engine::FindAll<ZombieBase>())
            if (!zombie->isDead()) return engine::Ref(zombie);
        return engine::Ref<ZombieBase>();
    };
    game.RunUntil([&] { return bool(attacker()); }, "an enemy");
    if (loss.killer)
        attacker()->zombieConfig = ConfigManager::instance()->configZombie()->GetZombieRecord(loss.killer);
    DSystem::instance()->player->BeHit(1e9, attacker()->GetZombieType(), attacker().Get(), true, nullptr);
    game.Play("wait for txtAdvice\nwait for killer\nwait for Continue");
    const auto text = [](const char* name) { return engine::FindObject(name)->Get<engine::Label>()->Text(); };
    EXPECT_EQ(text("txtAdvice"), DUtil::GetString(loss.advice));
    EXPECT_NE(text("txtDifficulty"), "");

    game.Play("tap Continue");
    game.GoToMap();
    game.Play("wait for MissionCard\nwait 0.5 seconds");
    // Nobody has tapped a mission here: the card must have come up by itself, for the battle that
    // was lost.
    EXPECT_EQ(MissionInfoView::instance()->battle->battleInfoID, loss.mission);
    EXPECT_EQ(bool(engine::FindObject("btnUpgradeFirst")), loss.canPay);
    if (loss.canPay) {
        game.Play("tap btnUpgradeFirst\nwait for Upgrade\nwait 1 seconds");
        EXPECT_TRUE(engine::FindObject("Upgrade")->GetBelow<TutorialHand>()) << "the hand points elsewhere";
        game.Play("back\nwait 0.5 seconds");
    }
    game.Play("tap btnBack\nwait 3 seconds");
    EXPECT_FALSE(engine::FindObject("MissionCard")) << "it opens by itself once";
}
// Lurker, the one with a slab, and hellhound: who is beaten by them mostly lacks power, too.
INSTANTIATE_TEST_SUITE_P(All, Defeats,
                         testing::Values(Loss{15, 14, "90000", 23509, true},
                                         Loss{12, 2, "90000", 61415, true}, Loss{12, 20, "100", 27016, false},
                                         Loss{12, 2, "90000", 27189, true, 187},
                                         Loss{12, 2, "90000", 27189, true, 191},
                                         Loss{12, 2, "90000", 27191, true, 189}));

}  // namespace
}  // namespace Orvale::test
