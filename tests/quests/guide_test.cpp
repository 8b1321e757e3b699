// The queue of introductions and its spotlight, with tickets of the test's own.
#include "tests/support/guide.h"
#include "engine/core/log.h"
#include "engine/ui/widgets.h"
#include "game/game_hub.h"
#include "ui/guide/quick_tutorial.h"
#include "ui/guide/qz2_tutorial_view_new.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/map/control_map_view.h"
#include "ui/screens/map/control_point_map_2d_ctrl.h"

namespace {

using namespace Orvale;
using namespace Orvale::test;
using engine::Routine;
using Names = std::vector<std::string>;

class Guide : public testing::Test {
protected:
    Guide() {
        game.GoToMap();
        game.Run(1);
    }
    static engine::Ref<QZ2TutorialNode> ShopNode() {
        return QZ2TutorialNode::On(ControlMapView::instance()->mapPoints[0]->pic->Object(),
                                   {{60, 60}, {30, 30}});
    }
    static Routine<> PointAt(engine::Ref<QZ2TutorialNode> node) {
        return QuickTutorial::ShowNode(node, true);
    }
    static Routine<> Note(Names* notes, std::string name) {
        notes->push_back(name);
        co_await engine::NextFrame();
    }
    void WaitForSpotlight() {
        game.RunUntil([] { return *QZ2TutorialViewNew::nodeShowing; }, "the spotlight");
        game.Run(1);
    }
    static void ExpectFree() {
        EXPECT_FALSE(QuickTutorial::IsPlaying());
        EXPECT_FALSE(*QZ2TutorialViewNew::nodeShowing);
        EXPECT_FALSE(QuickTutorial::IsGuideShown());
    }

    RealGame game{"new", R"({"BattleCompleted": "1|2|", "highestMissionWonId": 2, "_tutorialStep": 100,
                             "breakChangeDataVersion": 1, "hasShow_PopUp_CheckNotification": 1})"};
};

TEST_F(Guide, TicketsRunByPriority) {
    Names notes;
    const auto push = [&](const char* name, TutorialPriority priority) {
        QuickTutorial::Push([&notes, name] { return Note(&notes, name); }, priority);
    };
    push("farm", TutorialPriority::FarmUnlock);
    push("mail", TutorialPriority::Mail);
    push("quest", TutorialPriority::Quest);
    game.Run(1);
    EXPECT_EQ(notes, (Names{"mail", "quest", "farm"}));
}

TEST_F(Guide, TheFirstTapEndsTheTypingAndTheSecondTheMessage) {
    QuickTutorial::Push(
        [] { return QuickTutorial::ShowNPC(std::string(200, 'a').replace(20, 160, 160, ' ')); },
        TutorialPriority::Default);
    game.Play("wait for npc\nwait 0.5 seconds\ntap btnNextMessage\nwait 5 frames");
    EXPECT_TRUE(QuickTutorial::IsPlaying());
    game.Play("tap btnNextMessage\nwait 5 frames");
    ExpectFree();
}

TEST_F(Guide, OnlyTheHoleTakesTouches) {
    QuickTutorial::Push([] { return PointAt(ShopNode()); }, TutorialPriority::Default);
    WaitForSpotlight();
    game.Play("tap 0.96 0.94\ntap 0.5 0.5\nback\nwait 1 seconds");
    EXPECT_TRUE(GuiManager::instance()->CheckOnWorldMap());
    EXPECT_EQ(TapWherePointed(game), "ShopIcon");
    game.Run(1);
    EXPECT_FALSE(GuiManager::instance()->CheckOnWorldMap());
    ExpectFree();
}

TEST_F(Guide, GoesOnWhenItsControlIsLost) {
    const std::function<void(QZ2TutorialNode&)> mishaps[] = {
        [](auto& node) { node.DestroyNow(); }, [](auto& node) { node.Object().SetActive(false); },
        [](QZ2TutorialNode& node) { node.Object().GetAbove<engine::Button>()->SetInteractable(false); }};
    for (const auto& mishap : mishaps) {
        const auto node = ShopNode();
        node->Object().SetActive(true);
        QuickTutorial::Push([node] { return PointAt(node); }, TutorialPriority::Default);
        WaitForSpotlight();
        mishap(*node);
        game.Run(3);
        ExpectFree();
    }
}

Routine<> FailsWithALockedList(engine::Ref<engine::ScrollView> list, bool byError) {
    const QuickTutorial::ScrollLock lock(list);
    co_await engine::NextFrame();
    if (byError) throw engine::Error("a broken step");
    co_await QuickTutorial::Expect(engine::Until([] { return false; }));
}

TEST_F(Guide, ATicketThatFailsOrIsOrphanedFreesTheQueue) {
    const auto list = game.Add<engine::ScrollView>();
    list->Object().SetActive(false);
    game.ExpectError("a broken step");
    for (const bool byError : {true, false})
        QuickTutorial::Push([=] { return FailsWithALockedList(list, byError); }, TutorialPriority::Default);
    Names notes;
    const auto owner = engine::SceneObject::Create("Owner");
    QuickTutorial::Push([&] { return Note(&notes, "orphan"); }, TutorialPriority::Mail, owner.Get());
    QuickTutorial::Push([&] { return Note(&notes, "last"); }, TutorialPriority::Bank);
    owner->Destroy();
    game.Run(12);
    EXPECT_EQ(notes, Names{"last"});
    EXPECT_TRUE(list->IsInteractable());
    ExpectFree();
}

TEST_F(Guide, ABattleEndsTheTicket) {
    QuickTutorial::Push([] { return QuickTutorial::ShowNPC("Wait!"); }, TutorialPriority::Default);
    game.Play("wait for npc");
    game.StartBattle(3);
    ExpectFree();
}

}  // namespace
