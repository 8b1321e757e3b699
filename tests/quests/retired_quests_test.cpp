// Main, pass and event quests, and the widgets that nothing shows.
#include <gmock/gmock.h>

#include "config/config_manager.h"
#include "config/tables/progress/config_daily_quest.h"
#include "config/tables/progress/config_quest_new.h"
#include "engine/scene/template.h"
#include "meta/quests/daily_quest_panel.h"
#include "meta/quests/quest_info_view.h"
#include "meta/quests/quest_manager.h"
#include "terms/quest_type.h"
#include "tests/config/table_rows.h"
#include "tests/support/quests.h"
#include "tests/support/real_game.h"
#include "ui/host/older_gui_manager.h"
#include "ui/parts/my_tween.h"
#include "unused/meta/daily_bonus/item_daily_ctrl.h"
#include "unused/meta/quests/battle_pass_quest_data.h"
#include "unused/meta/quests/d_recommend.h"
#include "unused/meta/quests/daily_task_event_panel.h"
#include "unused/meta/quests/gui_event_task_event.h"
#include "unused/meta/quests/gui_quest_item.h"
#include "unused/meta/quests/gui_quest_item_simple.h"
#include "unused/meta/quests/notice_control.h"
#include "unused/meta/quests/notification_gui_event.h"
#include "unused/meta/quests/quest_data.h"
#include "unused/meta/quests/skull_level.h"
#include "unused/meta/quests/unlock_card.h"

namespace Orvale::test {
namespace {

using testing::Contains;
using testing::IsSupersetOf;

// Each test gets a running game that already stands on the map. The member is built before the
// constructor's body, so GoToMap has a game to work on.
struct RetiredQuests : testing::Test {
    RealGame game{"mission11"};

    RetiredQuests() { game.GoToMap(); }
    template <class T>
    engine::Ref<T> Make() {
        // The prefab is found by the described name of the type, so a widget can be made here only
        // if its prefab carries that same name.
        return game.Spawn<T>(std::string("Prefab/UI/Unused/") + T::DescribedType().name);
    }
    static std::vector<std::string> TextsOf(const engine::Component& widget) {
        std::vector<std::string> texts;
        for (const auto& text : widget.Object().GetAllBelow<engine::TextWidget>())
            texts.push_back(text->Text());
        return texts;
    }
    // Looked up on each call, so it doesn't hold on to user data that the game has replaced.
    static DataNetworkTransfer::UserData& User() { return *DSystem::instance()->userData; }
};

// Starting from 10, a loop of 5 takes quest 4 to 15 and 20, but quest 6 to 14 and 19, and a cap of
// 12 holds quest 6 at 12 both times. A loop of -2 doubles the goal to 20 and 40. A loop of -1
// leaves it at 10 and makes the quest invalid.
TEST_F(RetiredQuests, AnObjectiveGrowsByItsRule) {
    const struct {
        int id, loop, cap, first, second;
    } cases[] = {
        {6, 5, 12, 12, 12}, {6, 5, -1, 14, 19}, {4, 5, -1, 15, 20}, {4, -2, -1, 20, 40}, {4, -1, -1, 10, 10}};
    for (const auto& [id, loop, cap, first, second] : cases) {
        MainQuestData quest{.questId = id,
                            .questCounterObjDefine = 10,
                            .questMaxCounterDefine = cap,
                            .questLoopDefine = loop};
        for (const int expected : {first, second}) {
            quest.LevelUpQuest();
            // The goal is read from a copy that went through text, so the level reached has to
            // survive saving as well.
            EXPECT_EQ(MainQuestData::FromString(quest.ToString()).GetGoalCounter(), expected);
        }
        EXPECT_EQ(quest.IsValidQuest(), loop != -1);
    }
    EXPECT_EQ(QuestManager::GetQuestData(10)->GetGoldSkipQuest(), 35);
    EXPECT_EQ(QuestData::createQuestData(2)->rewardPaymentMoney, 4000);
    // An id without a quest gives an empty result.
    EXPECT_FALSE(QuestData::createQuestData(99));
}

TEST_F(RetiredQuests, TheSearchForAMainQuestEndsWhenNoneIsGood) {
    EXPECT_EQ(User().mainQuestDisplay, (std::vector{1, 2, 3}));
    EXPECT_EQ(QuestManager::GetNextQuest(), 4);
    // Now no quest in the list is acceptable, so the search has to give up and answer 0 instead of
    // going round for ever.
    for (auto& [id, quest] : User().mainQuestList) quest.questType = QuestType::BossKiller;
    EXPECT_EQ(QuestManager::GetNextQuest(), 0);
}

TEST_F(RetiredQuests, PassQuestsThatCanBeClaimedComeFirstThenTheNearest) {
    using enum DailyQuestStatus;
    const auto quest = [](int counter, int objective, DailyQuestStatus status) {
        BattlePassQuestRecord record;
        record.counter = objective;
        return BattlePassQuestData::CreateBattlePassQuestData(record, counter, status);
    };
    // The claimable quest leads, and the claimed one is last although its counter is just as full.
    // Between them 2 of 5 goes before 3 of 10.
    const std::vector inOrder{quest(1, 1, DONE), quest(2, 5, NEW), quest(3, 10, NEW), quest(1, 1, CLAIMED)};
    // Each pair is compared both ways, and each quest with itself, which must give false. A sort
    // needs such a strict order from its comparison.
    for (std::size_t a = 0; a < inOrder.size(); ++a)
        for (std::size_t b = 0; b < inOrder.size(); ++b)
            EXPECT_EQ(inOrder[a].PriorityThan(inOrder[b]), a < b) << a << b;
}

TEST_F(RetiredQuests, AnEventQuestFollowsItsOwnRowOnly) {
    auto& table = ConfigManager::instance()->configEventQuest;
    // The first and third rows share objId 7, and the second has 8. No step below expects the
    // second row's goal of 20, so a row with another objId must leave the quest as it was.
    Fill<EventQuestRecord>(table, "index questType objId counter useRank money moneyBonus",
                           {"1 3 7 10 1 100 5", "2 3 8 20 0 100 5", "3 3 7 30 0 100 5"});
    // Set before the quest is created, because the level enters the reward: with useRank 1 it is 2
    // * 100 + 5 = 205, and with useRank 0 it is 100 + 5 = 105.
    User().level = 2;
    EventQuestData quest = *EventQuestData::createEventQuestData(User(), EventQuestDifficulty::DEFAULT, 0);
    EXPECT_EQ(quest.difficulty, EventQuestDifficulty::EASY);
    for (const auto& [row, objective, cash] : {std::tuple(1, 10, 205), {2, 30, 105}}) {
        quest.UpdateQuest(*table()->GetQuest(row));
        EXPECT_EQ(quest.counterObjective, objective);
        EXPECT_EQ(quest.rewardMoney, cash);
    }
    EXPECT_FALSE(quest.checkEventQuestData(3));
    quest.PrintDebug();

    // The two differ in status alone, so it is the status that puts the finished one first.
    EventQuestData done = quest;
    done.status = EventQuestStatus::DONE;
    EXPECT_TRUE(GuiEventTaskEvent::CompareEventQuestData(done, quest));
}

TEST_F(RetiredQuests, AMainQuestsRowPaysOnceAndAnimatesEachTime) {
    game.Play("tap QuestIcon\nwait 1 seconds");
    const auto row = Make<GuiQuestItem>();
    const auto line = Make<GuiQuestItemSimple>();
    EXPECT_TRUE(row->IsNeedInit());
    // The row itself stands in for the screen's grid, so it has to be set before ItemQShow is
    // given that screen.
    QuestInfoView::Instance->gridContainer = &row->Object();
    QuestManager::GetQuestData(1)->SetObjCounter(20);
    row->ItemQShow(*QuestInfoView::Instance, 1);
    line->SetInfo(1);
    // The full row writes the goal and the progress as one text, and the simple one splits them in
    // two.
    EXPECT_THAT(TextsOf(*row), IsSupersetOf({"KILL 50 ZOMBIES(20/50)", "2000"}));
    EXPECT_THAT(TextsOf(*line), IsSupersetOf({"KILL 50 ZOMBIES", "(20/50)"}));

    const auto cash = DSystem::instance()->gameMoney();
    // At 20 of 50 there is nothing to pay, so the check must not start the effect.
    row->CheckMyQuest();
    EXPECT_FALSE(row->RunningEffect());
    QuestManager::GetQuestData(1)->MarkCompleted();
    EXPECT_EQ(QuestInfoView::NumberOfQuestComplete(), 1);
    // The second round runs the effect again, but the cash stays at one reward of 2000 above the
    // sum read before.
    for (int round = 0; round < 2; ++round) {
        row->CheckingQuestCompletedWithDelay();
        game.Run(4);
        EXPECT_TRUE(row->RunningEffect());
        EXPECT_EQ(DSystem::instance()->gameMoney(), cash + 2000);
    }
    EXPECT_EQ(QuestInfoView::NumberOfQuestComplete(), 0);
}

TEST_F(RetiredQuests, TheStripOfTwoRewardsStepsThereAndBack) {
    game.Play("tap QuestIcon\nwait 1 seconds");
    QuestInfoView& screen = *QuestInfoView::Instance;
    const auto cards = engine::Template::Named("Prefab/UI/Quest/Skull")->Clone(&screen.Object());
    const auto strip = cards->Add<MyTweenAnchoredPosition>();
    strip->Rect = cards->Get<engine::Box>();
    strip->tweenGroup = 100;
    // Each refresh moves the strip to its other end, and 1.2 seconds are enough for the move to
    // finish before the offset is read.
    for (const float x : {0, -300, 0}) {  // the opening has made the first step
        screen.RefreshInfo(1);
        game.Run(1.2f);
        EXPECT_EQ(strip->Rect->Offset().x, x);
    }
    const auto skulls = cards->Add<MyTweenScale>();
    skulls->tweenGroup = 101;
    // Any value other than 1 would do: it shows that CurrSkullChange sets the duration itself.
    skulls->Duration = 5;
    screen.CurrSkullChange();
    EXPECT_EQ(skulls->Duration, 1);
    const auto slider = cards->Add<engine::Slider>();
    QuestInfoView::AutoHideSlider(*slider);
    EXPECT_EQ(slider->Colour().a, 0);
    // Moved out of group 100 so that MoveAllOut is what starts it.
    strip->tweenGroup = 2;
    screen.MoveAllOut();
    EXPECT_TRUE(strip->IsPlaying());

    // The click alone leaves the daily tasks hidden, while choosing the Event tab through
    // ShowQuest brings them up.
    screen.EventClick();
    EXPECT_FALSE(screen.dailytask->IsActive());
    screen.ShowQuest(QuestSubTab::Event);
    EXPECT_TRUE(screen.dailytask->IsActive());
}

TEST_F(RetiredQuests, ASkullBarFacesWhatIsEarned) {
    const auto bar = Make<SkullLevel>();
    // Has to be set before Init, which then places the bar and gives the -50.
    bar->ManualSort = false;
    bar->Init();
    EXPECT_EQ(bar->Object().LocalPosition().x, -50);
    bar->Show(2);
    // The expected error is announced before the call that logs it. Level 4 is refused and the bar
    // keeps level 2: cells 0 and 1 face the front, and the rest stand turned by 90 degrees, edge
    // on.
    game.ExpectError("current level > maxlevel");
    bar->Show(4);
    for (const auto& cell : bar->listItem)
        EXPECT_NEAR(cell->foreGround->LocalAngles().y, cell->index < 2 ? 0 : 90, 0.1);
    bar->Show(3);
    // Cells count from zero, so at level 3 the next skull is the third cell, and it is the
    // background that is handed out.
    EXPECT_EQ(bar->GetNextSkull(), bar->listItem[2]->backGround);
}

TEST_F(RetiredQuests, UnlockCardsWriteTheirCountsEachInItsWay) {
    const auto older = Make<UnlockItemControl>();
    const auto newer = Make<QuestUnlockItem>();
    // Both cards are driven through their common base and take the same calls. They differ just in
    // the boost count, which the older writes as "x" and "3" in two texts and the newer as "x 3"
    // in one.
    for (UnlockCard* card : std::initializer_list<UnlockCard*>{older.Get(), newer.Get()}) {
        card->ShowGun("AK47");
        EXPECT_THAT(TextsOf(*card), Contains("Unlock gun"));
        card->ShowpArmor();
        EXPECT_THAT(TextsOf(*card), Contains("Unlock armor"));
        card->ShowpMoney("Icon_Gold0", 12);
        EXPECT_THAT(TextsOf(*card), Contains("12"));
        card->ShowBoost("Icon_Gold0", 3, "Boost");
    }
    EXPECT_THAT(TextsOf(*older), IsSupersetOf({"Boost", "x", "3"}));
    EXPECT_THAT(TextsOf(*newer), IsSupersetOf({"Boost", "x 3"}));
}

TEST_F(RetiredQuests, TheBarRecommendsAnOpenQuestAndThenAMainOne) {
    const auto bar = Make<DRecommend>();
    QuestsOfToday() = {{.questType = DailyQuestType::KillZombies,
                        .descriptionId = 25001,
                        .counterObjective = 5,
                        .curCounter = 2}};
    // Both sources are filled, so the first round shows that a daily quest goes before a main one.
    User().mainQuestDisplay = {1};
    for (const char* expected : {"KILL 5 ZOMBIES(2/5)", "Kill 50 zombies(0/50)"}) {
        bar->StartRoutine(DRecommend::ShowSoon());
        game.Run(2);
        EXPECT_THAT(TextsOf(*bar), Contains(expected));
        // Finishing the only daily quest leaves none open, and the bar has to fall back to the
        // main quest in the second round.
        FinishQuests(1);
    }
}

TEST_F(RetiredQuests, TheOlderListStandsByGoldAndPaysOnce) {
    const auto panel = Make<DailyTaskEventPanel>();
    // The progress is fixed at 2, so a goal of 2 makes a finished quest and any other goal an open
    // one.
    const auto quest = [](int gold, int counter) {
        return DailyQuestData{.questType = DailyQuestType::KillZombies,
                              .descriptionId = 25001,
                              .counterObjective = counter,
                              .curCounter = 2,
                              .rewardMoney = 300,
                              .rewardGold = gold,
                              .status = counter == 2 ? DailyQuestStatus::DONE : DailyQuestStatus::NEW};
    };
    // Given with 5, 2 and 1 gold and expected as 1, 2 and 5. The finished quest stays in the
    // middle, so status plays no part in the order.
    QuestsOfToday() = {quest(5, 5), quest(2, 2), quest(1, 7)};
    panel->Show();
    ASSERT_EQ(panel->listDailyTaskItem.Count(), 3);
    const char* const inOrder[] = {"KILL 7 ZOMBIES (2/7)", "KILL 2 ZOMBIES (2/2)", "KILL 5 ZOMBIES (2/5)"};
    for (int row = 0; row < 3; ++row)
        EXPECT_THAT(TextsOf(panel->listDailyTaskItem[row]), Contains(inOrder[row]));

    const auto gold = DSystem::instance()->payMoney();
    // The second tap falls on a quest already claimed and must add nothing: the gold grows by 2,
    // not by 4.
    for (int taps = 0; taps < 2; ++taps) panel->listDailyTaskItem[1].ClaimRewardClick();
    EXPECT_EQ(DSystem::instance()->payMoney(), gold + 2);
    EXPECT_THAT(TextsOf(panel->listDailyTaskItem[1]), Contains("CLAIMED"));
}

TEST_F(RetiredQuests, BackUndoesTheSwitchesAndSaveKeepsThem) {
    const auto panel = Make<NotificationGuiEvent>();
    // Going back comes first because it restores the switch to on, so the click in the second
    // round turns it off again, and this time saving keeps it off. The other switch,
    // isNotifyDaily, must stay on both times.
    for (const bool saves : {false, true}) {
        panel->Show();
        panel->NotifyDailyQuestClick();
        EXPECT_THAT(TextsOf(*panel), Contains("OFF"));
        saves ? panel->Save() : panel->Back();
        EXPECT_EQ(User().isNotifyDailyQuest, !saves);
        EXPECT_TRUE(User().isNotifyDaily);
    }
}

TEST_F(RetiredQuests, TheNoticeIsMadeOnce) {
    // The notice is closed at the end of the first round, and showing it again must still leave
    // exactly one below the root, active once more.
    for (int round = 0; round < 2; ++round) {
        GuiManager::instance()->ShowNotice();
        const auto notices = GuiManager::instance()->UIRoot().GetAllBelow<NoticeControl>(true);
        ASSERT_EQ(notices.size(), 1u);
        EXPECT_TRUE(notices[0]->IsActive());
        notices[0]->OnCloseClick();
    }
}

// Needs no game, as the name comes from a static lookup. The types 5 and 18 lie on either side of
// the two that have names and both give "unknown".
TEST(RetiredGifts, BoostsHaveTheirNames) {
    for (const auto& [type, name] :
         {std::pair(5, "unknown"), {12, "IncreaseDamage50"}, {15, "DoubleXP"}, {18, "unknown"}})
        EXPECT_EQ(ItemDailyCtrl::GetBoostItemsName(type), name);
}

}  // namespace
}  // namespace Orvale::test
