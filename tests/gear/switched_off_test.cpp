// Medals, achievements and their like: switched off, but sound.
#include <gtest/gtest.h>

#include "game/d_system.h"
#include "game/records/achievement_v2_item_data.h"
#include "meta/achievements/unused/achievement_view.h"
#include "meta/medals/medal_system_helper.h"
#include "meta/medals/unused/medal_widgets.h"
#include "meta/medals/unused/star_display_ctrl.h"
#include "meta/spinner/unused/spin_reward_item.h"
#include "tests/support/real_game.h"
#include "ui/host/unused/new_feature_popup.h"

namespace Orvale::test {
namespace {

// Members are built before the constructor body runs, so the game is already up when it goes to
// the map. A test gets a game of its own and cannot see what another one changed.
struct SwitchedOff : testing::Test {
    RealGame game{"mission11"};

    SwitchedOff() { game.GoToMap(); }
    template <class T>
    engine::Ref<T> Make() {
        // The prefab is found by the described name of the type, so the two names must match.
        return game.Spawn<T>(std::string("Prefab/UI/Unused/") + T::DescribedType().name);
    }
};

TEST(SwitchedOffRecords, AnAchievementsProgressIsWrittenAsItWasRead) {
    // The third part may be absent, and the longest value needs a 64-bit integer to come back
    // unchanged.
    for (const char* text : {"3;1", "3;1;5", "3;1;638000000000000000"})
        EXPECT_EQ(AchievementV2ItemData::FromText(text).ToText(), text);
    // An unreadable first part does not spoil the second: the claim count is still 2. A first part
    // that is only partly a number, such as "3x", leaves nothing to write back.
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
    // The second claim must pay nothing: the balance grows by 7 in all, not by 14.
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
    // The markers stand at heights 10 and -10. At -50 this slot is out of sight and gets no row,
    // while the first slot, left where it was created, gets one.
    slots[1].transform->SetPosition({0, -50, 0});
    view->UpdateListForPerformance(2, false);
    const auto row = slots[0].Item;
    ASSERT_TRUE(row && !slots[1].Item);
    // Now the first slot leaves at the top and the second comes into view. It must receive the
    // same row object, not a new one.
    slots[0].transform->SetPosition({0, 50, 0});
    slots[1].transform->SetPosition({});
    view->UpdateListForPerformance(2, false);
    EXPECT_EQ(slots[1].Item.Get(), row.Get());
    view->Hide();
    game.Run(0.1f);
    // The reference turns false once the row is destroyed, which the short run after Hide leaves
    // time for.
    EXPECT_FALSE(row);

    const auto tab = Make<AchievementTypeUI>();
    // 0.4 percent must show as "1%" and not as "0%".
    tab->UpdateProgress(0.004f);
    EXPECT_EQ(tab->progressLb->Text(), "1%");
}

TEST_F(SwitchedOff, WidgetsRunToTheirEnds) {
    const auto popup = Make<NewFeaturePopup>();
    popup->Show(NewFeaturePopup::NewFeature::Endless);
    popup->Go();
    const auto highlight = Make<SpinRewardFxItem>();
    highlight->ActiveHighlightEff(true);
    const auto stars = Make<StarDisplayCtrl>();
    stars->Init();
    const auto medal = Make<MedalItemCtrl>();
    medal->Init({}, 0);
    medal->Refresh(0, 0, false);
    // One run of 1.6 seconds serves the widgets started above, so it has to outlast the slowest of
    // them.
    game.Run(1.6f);
    EXPECT_TRUE(popup->willopenendless);
    EXPECT_FALSE(popup->goContent->IsActive());
    EXPECT_EQ(highlight->EffSprite->Colour().a, 0);
    EXPECT_EQ(stars->Object().GetAllBelow<StarDisplayItemCtrl>().size(), 10u);
}

}  // namespace
}  // namespace Orvale::test
