// Medals, achievements and their like: switched off, but sound.
#include <gtest/gtest.h>

#include "config/tables/guns/config_hand_skin.h"
#include "core/event_manager.h"
#include "engine/input/input.h"
#include "engine/scene/tree_tools.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "tests/support/on_map.h"
#include "tests/support/real_game.h"
#include "ui/game_director.h"
#include "ui/gui_manager.h"
#include "ui/ui_state.h"
#include "unused/game/records/achievement_v2_item_data.h"
#include "unused/meta/achievements/achievement_view.h"
#include "unused/meta/guns/gloves_view.h"
#include "unused/meta/level_up/level_up_view.h"
#include "unused/meta/medals/medal_detail_crtl.h"
#include "unused/meta/medals/medal_item_ctrl.h"
#include "unused/meta/medals/medal_system_helper.h"
#include "unused/meta/medals/medal_system_view.h"
#include "unused/meta/medals/popup_feat_quest.h"
#include "unused/meta/medals/star_display_ctrl.h"

namespace Orvale::test {
namespace {

struct SwitchedOff : OnMap {};

TEST(SwitchedOffRecords, AnAchievementsProgressIsWrittenAsItWasRead) {
    for (const char* text : {"3;1", "3;1;5", "3;1;638000000000000000"})
        EXPECT_EQ(AchievementV2ItemData::FromText(text).ToText(), text);
    EXPECT_EQ(AchievementV2ItemData::FromText("x;2").claimCount, 2);
    EXPECT_FALSE(AchievementV2ItemData::FromText("3x;2").ToText());
}

TEST_F(SwitchedOff, AFeatPaysOnce) {
    FeatRecord feat;
    feat.goldReward = 7;
    const auto item = Make<PopupFeatQuest>()->Object().GetBelow<FeatQuestItem>(true);
    const std::int64_t before = DSystem::instance()->payMoney();
    item->feat = &feat;
    item->Claim();
    item->Claim();
    EXPECT_EQ(DSystem::instance()->payMoney(), before + 7);
    EXPECT_EQ(MedalSystemHelper::Instance()->GetFeatProgress(feat.id), 0);
}

TEST_F(SwitchedOff, ARowOutOfSightServesTheNextSlot) {
    const auto view = Make<AchievementView>();
    view->topMarker->SetPosition({0, 10, 0});
    view->bottomMarker->SetPosition({0, -10, 0});
    auto& slots = view->containerList;
    for (const int hidden : {0, 2})
        slots.emplace_back(nullptr, hidden).transform = engine::SceneObject::Create("Slot");
    slots[1].transform->SetPosition({0, -50, 0});
    view->UpdateListForPerformance(2, false);
    const auto row = slots[0].Item;
    ASSERT_TRUE(row && !slots[1].Item);
    slots[0].transform->SetPosition({0, 50, 0});
    slots[1].transform->SetPosition({});
    view->UpdateListForPerformance(2, false);
    EXPECT_EQ(slots[1].Item.Get(), row.Get());
    view->Hide();
    game.Run(0.1f);
    EXPECT_FALSE(row);

    const auto tab = Make<AchievementTypeUI>();
    tab->UpdateProgress(0.004f);
    EXPECT_EQ(tab->progressLb->Text(), "1%");
}

TEST_F(SwitchedOff, ANewRankPaysOnce) {
    const auto view = Make<LevelUpView>();
    const auto gold = DSystem::instance()->payMoney();
    GUIManager::UIState()->LevelData.PlayerLevel = DSystem::instance()->userData->level = 2;
    view->PreRender();
    view->Show();
    game.Run(2.6f);
    game.Run(3);
    EXPECT_EQ(DSystem::instance()->payMoney(), gold + 2);
    const auto rewards = engine::FindNearestBelow(view->Object(), "rewardsAllOB");
    const engine::Vec3 shown = rewards->Position();
    view->ShowMe();
    EXPECT_EQ(DSystem::instance()->payMoney(), gold + 2);
    EXPECT_GT(Distance(rewards->Position(), shown), 1) << "they come in anew";
}

TEST_F(SwitchedOff, AMedalIsSelectedAndItsEffectHoldsTheScreen) {
    MedalRecord first, second;
    second.id = 2;
    second.name = "Marksman";
    const auto view = Make<MedalSystemView>();
    view->SetMedals({&first, &second});
    view->Show();
    const auto details = view->Object().GetBelow<MedalDetailCrtl>(true);
    const auto item = view->Object().GetAllBelow<MedalItemCtrl>().at(1);
    EXPECT_EQ(view->GetBackWarning(), GUIManager::CAN_NOT_BACK);
    item->OnClick();
    game.Run(1);
    EXPECT_FALSE(Shows(details->Object(), "Marksman"));
    item->OnClick();
    GameDirector::Events().HandleEvent(
        MedalSystemUIActionEvent(MedalSystemUIAction::PlayEffectMedal, {"id=2"}));
    game.Run(1.5f);
    EXPECT_TRUE(Shows(details->Object(), "Marksman"));
    EXPECT_EQ(view->GetBackWarning(), "");
    view->Hide();
    EXPECT_EQ(DSystem::instance()->subMapState(), SubMapState::MAP_STATE_NONE);
}

TEST_F(SwitchedOff, FourOfTenStarsHaveASlot) {
    const auto stars = Make<StarDisplayCtrl>();
    stars->Init();
    stars->RefreshAtLevel(0, 4);
    game.Run(0.1f);
    const auto made = stars->Object().GetAllBelow<StarDisplayItemCtrl>();
    EXPECT_EQ(made.size(), 10u);
    EXPECT_EQ(std::ranges::count_if(
                  made, [](const auto& star) { return star->Object().Find("Star/techslot") != nullptr; }),
              4);
}

TEST_F(SwitchedOff, TheGlovesGoRound) {
    const HandSkinRecord first, second;
    const auto view = Make<GlovesView>();
    view->lsGloveSkinRecord = {&first, &second};
    view->BtnPrev_OnClick();
    EXPECT_EQ(view->curHandSkinRecord, &second);
    view->BtnNext_OnClick();
    EXPECT_EQ(view->curHandSkinRecord, &first);
    engine::Input::Press(0, {1, 1});
    game.Run(0.1f);
    view->OnDrag({-5, 0});
    EXPECT_EQ(view->curHandSkinRecord, &first) << "the finger is still down";
    view->CreateParticle(&first, view->Object());
}

}  // namespace
}  // namespace Orvale::test
