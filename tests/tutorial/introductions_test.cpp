// Every feature that ships is introduced by taps, once.
#include <set>

#include "config/config_manager.h"
#include "config/tables/guns/config_free_skin.h"
#include "config/tables/screens/config_icon_on_map_ui.h"
#include "engine/render/display.h"
#include "engine/text/format.h"
#include "engine/ui/widgets.h"
#include "game/helpers/game_text.h"
#include "tests/support/guide.h"
#include "tests/support/ledger.h"
#include "ui/d_message_box.h"
#include "ui/gui_manager.h"
#include "ui/guide/quick_tutorial.h"
#include "ui/guide/qz2_tutorial_view_new.h"
#include "ui/screens/wrappers/popups.h"

namespace {

using namespace Orvale;
using namespace Orvale::test;

// The last mission whose unlocks are followed, and the progress of the player for whom all
// introductions are due at once.
constexpr int kLastMission = 40;

// Collects the missions at which an icon or a free skin becomes available. The set drops
// duplicates, so two features of one mission cost one round, and its rising order lets the
// progress of the player grow from round to round.
std::set<int> MissionsThatUnlock() {
    std::set<int> missions;
    for (const auto* icon : *ConfigManager::instance()->configIconOnMapUI())
        missions.insert(icon->missionUnlock);
    for (const auto* skin : *ConfigManager::instance()->ConfigFreeSkin()) missions.insert(skin->Mission);
    // Missions below 3 are left out because nothing is introduced before the third battle, which
    // the round after mission 2 checks by itself.
    std::erase_if(missions, [](int mission) { return mission < 3 || mission > kLastMission; });
    return missions;
}

// Gives how often he had to tap.
int FollowAllAfter(int mission, RealGame& game) {
    SCOPED_TRACE(engine::Format("after mission {0}", mission));
    // Starts from what the game wrote last and changes just the progress, so what earlier rounds
    // have introduced stays recorded.
    RealGame::Store store = game.Flushes().back();
    store["BattleCompleted"] = engine::Format("1|{0}|", mission);
    store["highestMissionWonId"] = mission;
    store["skip_tutorial"] = 0;
    game.RestartFrom(store);
    game.GoToMap();
    int taps = 0;
    // Repeats until a round adds no taps. With 3 taps in the first round, before goes from -1 to 0
    // and then to 3. The second round adds nothing, 3 equals 3, and the loop ends. The start at -1
    // makes sure of a first round.
    for (int before = -1; std::exchange(before, taps) != taps;) {  // one may open the way for the next
        game.Run(2);
        taps += static_cast<int>(FollowGuide(game).size());
    }
    EXPECT_FALSE(QuickTutorial::IsPlaying() || QuickTutorial::IsGuideShown() ||
                 *QZ2TutorialViewNew::nodeShowing);

    // The second visit begins from what the game has saved by itself, so an introduction that was
    // shown but not recorded would come again here.
    game.Restart();
    game.GoToMap();
    game.Run(2);
    EXPECT_EQ(FollowGuide(game), std::vector<std::string>()) << "it has come again";
    game.Restart();
    return taps;
}

TEST(Introductions, EachEndsAndNeverComesAgain) {
    RealGame game;
    EXPECT_EQ(FollowAllAfter(2, game), 0) << "it would begin between the second battle and the third";
    int taps = 0;
    // One game serves all the missions, so every round builds on the store that the one before has
    // left.
    for (const int mission : MissionsThatUnlock()) taps += FollowAllAfter(mission, game);
    // Guards against a guide that finds nothing to tap, with which each round would pass without
    // testing anything.
    EXPECT_GT(taps, 10);
}

TEST(Introductions, AllThatAreDueAtOnceEnd) {
    RealGame game;
    EXPECT_GT(FollowAllAfter(kLastMission, game), 10);
    game.GoToMap();
    ExpectABackupHoldsAll("after them");
}

TEST(Introductions, WhoBeatsTheBloodQueenOfMission80IsToldOnce) {
    // Both players have 80 as their highest mission, but the first has not got it in his list of
    // battles. The message must go by the list.
    for (const auto& [won, hasBeatenHer] : {std::pair("1|79|81|82|", false), {"1|80|", true}}) {
        // The doubled braces are literal ones for Format, and {0} takes the list.
        RealGame game("modes", engine::Format(R"({{"BattleCompleted": "{0}", "highestMissionWonId": 80,
                                                  "skip_tutorial": 0}})",
                                              won));
        // The first visit shows the message if it is due, and the visit after the restart must not
        // show it to either player.
        for (const bool isDue : {hasBeatenHer, false}) {
            game.GoToMap();
            game.Play("wait for imgIcon");
            EXPECT_EQ(
                engine::FindObject("txtNPCMessage")->Get<engine::Label>()->Text() == DUtil::GetString(27901),
                isDue)
                << won;
            game.Restart();
        }
    }
}

TEST(Introductions, WaitForTheAnswerToAMessage) {
    RealGame game("quests", R"({"skip_daily_gift": 1})");
    game.GoToMap();
    // Looks and acts at once: a guide in the way is tapped, so that each call brings the spotlight
    // nearer.
    const auto isSpotlightOn = [&] {
        if (QuickTutorial::IsGuideShown()) TapWherePointed(game);
        return *QZ2TutorialViewNew::nodeShowing;
    };
    game.RunUntil(isSpotlightOn, "the spotlight");
    DMessageBox::instance()->ShowNotice("Notice", "The store is closed.");
    game.Play("wait 1 seconds\ntap GroupOK/OKBackkey");
    // The notice came while the spotlight was on, and after its answer the introduction has to go
    // on and not be lost.
    game.RunUntil(isSpotlightOn, "the spotlight to come back");
}

// Above the button, where it would begin, lie the box's contents.
TEST(Introductions, TheHandHidesNothingThatCanBeRead) {
    RealGame game("modes");
    game.GoToMap();
    // The test opens the popup itself, so the place of the hand can be measured without waiting
    // for an introduction.
    GUIManager::instance()->ShowView<Popup_BoxGachaView>();
    game.Run(1);
    engine::Display::TakeScreenshot();  // letters have a place when they have been drawn
    const auto contents = engine::FindObject("contents")->Get<engine::Box>()->AreaOnScreen();
    const auto view = QZ2TutorialViewNew::Make("Spotlight");
    for (const auto anchor :
         {QuickTutorial::AnchorPresets::TopCenter, QuickTutorial::AnchorPresets::MiddleCenter}) {
        view->ShowNode(QZ2TutorialNode::On(*engine::FindObject("btn_OpenBox")), {.anchor = anchor});
        game.Run(1);
        const bool hides = !view->tutorialNodeUI->Hand->AreaOnScreen().Common(contents).IsEmpty();
        // The middle anchor does cover the contents. That shows the overlap can be measured at
        // all, so the clean result for the top anchor means something.
        EXPECT_EQ(hides, anchor == QuickTutorial::AnchorPresets::MiddleCenter);
    }
    // The view was made by the test and belongs to no screen, so the test removes it.
    view->Object().DestroyNow();
}

// The frame takes a moment to close in on it.
TEST(Introductions, TheHandLiesStillOnceItIsSeenAndOutlivesWhatItPointsAt) {
    RealGame game("modes");
    game.GoToMap();
    const auto view = QZ2TutorialViewNew::Make("Spotlight");
    const auto& spotlight = *view->tutorialNodeUI;
    // The first round keeps the popup open, and the second closes it while the hand points at its
    // button.
    for (const bool isClosed : {false, true}) {
        GUIManager::instance()->ShowView<Popup_BoxGachaView>();
        game.Frame();
        // A Ref, so that it can be asked later whether the button still exists.
        const auto button = engine::Ref(engine::FindObject("btn_OpenBox"));
        view->ShowNode(QZ2TutorialNode::On(*button), {.anchor = QuickTutorial::AnchorPresets::TopCenter});
        game.Run(0.1f);
        if (isClosed) GUIManager::instance()->BackHandle(ViewLayerType::Topmost);
        std::set<float> sides;
        for (int frame = 0; frame < 60; ++frame) {
            game.Frame();
            // The angle counts in those frames where the hand can be seen. It may still turn while
            // its group has an alpha of 0.
            if (spotlight.RectHand->Object().GetAbove<engine::CanvasGroup>()->Alpha() > 0)
                sides.insert(spotlight.RectHand->Object().LocalAngles().z);
        }
        // Exactly one angle means that the hand was seen at least once and did not turn while it
        // was seen.
        EXPECT_EQ(sides.size(), 1);
        EXPECT_EQ(!button, isClosed);
        // In the second round the button is already gone, and hiding has to work without it.
        view->HideNode();
    }
    view->Object().DestroyNow();
}

}  // namespace
