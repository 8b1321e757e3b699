// Popups and cells that show rewards.
#include <gtest/gtest.h>

#include "config/config_manager.h"
#include "config/tables/liveops/config_raid_pass.h"
#include "config/tables/rewards/config_daily_bonus.h"
#include "config/tables/shop/config_basic_game_pack.h"
#include "engine/input/input.h"
#include "engine/input/screen.h"
#include "game/d_system.h"
#include "liveops/passes/pass_system.h"
#include "liveops/passes/reward_box.h"
#include "meta/boxes/box_gacha_manager.h"
#include "meta/boxes/owed_prizes.h"
#include "meta/farm/pop_up_sweep.h"
#include "shop/bank/shop_bank_view.h"
#include "shop/popup_double_reward.h"
#include "tests/config/table_rows.h"
#include "tests/support/on_map.h"
#include "tests/support/real_game.h"
#include "ui/gui_manager.h"
#include "ui/parts/reward_cell.h"
#include "ui/parts/tool_tip.h"
#include "ui/screens/wrappers/popups.h"
#include "ui/screens/wrappers/screens.h"
#include "ui/ui_state.h"
#include "unused/meta/daily_bonus/popup_confirm_receive_gift.h"
#include "unused/meta/daily_bonus/popup_daily_rewards.h"
#include "unused/ui/popup_receive_rewards.h"
#include "unused/ui/popup_reward_recieved.h"

namespace Orvale::test {
namespace {

struct RewardPopups : testing::Test {
    RealGame game{"mission11"};

    // The game is a member and so is already running when the constructor's body goes to the map.
    // Each test gets a game of its own.
    RewardPopups() { game.GoToMap(); }
    template <class T>
    engine::Ref<T> Make() {
        // The prefab is found by the type's described name, so this works only for types whose
        // prefab in the Unused folder bears that same name.
        return game.Spawn<T>(std::string("Prefab/UI/Unused/") + T::DescribedType().name);
    }
    template <class Wrapper>
    static bool IsOpen() {
        return GUIManager::instance()->IsCurrentView<Wrapper>();
    }
};

// Covers the text and the width of a pass cell. Tier 5 is twice as wide as the others, 280 against
// 140.
TEST_F(RewardPopups, ACellShowsThePremiumRewardOfItsTier) {
    const auto cell = game.Spawn<RewardBox>("Prefab/UI/RewardBox");
    PassSystem::instance()->DailyPassData().CheckDataEvent();
    // The scale is set by hand after the event's data has been checked, so the expected texts hold
    // for a scale of 5.
    PassSystem::instance()->DailyPassData().CashScale = 5;
    const struct {
        int tier;
        const char* text;
        float width;
    } cases[] = {{1, "30", 140}, {3, "20,000", 140}, {5, nullptr, 280}, {10, nullptr, 140}};
    for (const auto& [tier, text, width] : cases) {
        // One cell is used for all four tiers, so a width or text left over from the tier before
        // would show up here. After the wide tier 5 the cell must shrink back to 140 for tier 10.
        cell->SetReward(*PassSystem::TiersOf(EventID::BATTLEPASS_DAILY).GetConfigByTier(tier));
        game.Frame();
        EXPECT_EQ(cell->Get<engine::Box>()->Width(), width) << tier;
        // A null text means that the exact words don't matter, but the description still must not
        // be empty.
        EXPECT_TRUE(text ? cell->txtRewardDesc->Text() == text : !cell->txtRewardDesc->Text().empty())
            << cell->txtRewardDesc->Text();
    }
}

TEST_F(RewardPopups, TheOlderCalendarPaysOnceAndItsGiftIsShown) {
    // Cash and gold are added up, so the check holds whichever of the two the day's reward is paid
    // in.
    const auto cash = DSystem::instance()->gameMoney(), gold = DSystem::instance()->payMoney();
    const auto calendar = Make<PopupDailyRewards>();
    calendar->Show();
    game.Play("call PopupDailyRewards.BtnAcceptClick");
    const auto paid = DSystem::instance()->gameMoney() + DSystem::instance()->payMoney();
    EXPECT_GT(paid, cash + gold);
    // A second accept in the same showing must pay nothing, and neither must the one further down,
    // after the calendar was closed and shown again. Both are covered by the last comparison with
    // the sum taken after the first accept.
    game.Play("call PopupDailyRewards.BtnAcceptClick");
    calendar->OnHideComplete();
    calendar->Show();
    game.Frame();
    EXPECT_GT(calendar->Object().GetAllBelow<ItemDailyCtrl>().size(), 1u) << "the days show again";
    game.Play("call PopupDailyRewards.BtnAcceptClick");
    EXPECT_EQ(DSystem::instance()->gameMoney() + DSystem::instance()->payMoney(), paid);

    // The gift's description needs a pack to refer to, so the table gets a single row with index
    // 1, typeA 0 and idText 28904.
    Fill<PackConfig>(ConfigManager::instance()->configBasicGamePack, "index typeA idText", {"1 0 28904"});
    UIState& state = *GUIManager::UIState();
    // The popup is handed its reward through the shared UI state, so this comes before it is
    // spawned and shown. The reward is that of the calendar's first day.
    state.PopupConfirmReceiveGiftData.Reward = state.PopupDailyRewardsData.Configs->GetConfigByDay(1);
    const auto gift = Make<PopupConfirmReceiveGift>();
    gift->Show();
    EXPECT_EQ(gift->_amount->Text(), "2000");
    EXPECT_EQ(gift->_description->Text(), "Double cash");
}

// With no items a step to the right must leave the scroll at 0, where a share of the item count
// could not even be worked out.
TEST_F(RewardPopups, ARowScrollsByFourItemsAndNotWithoutAny) {
    const auto popup = Make<PopupRewardRecieved>();
    popup->Show();
    game.Run(1);
    popup->OnNext();
    game.Run(1);
    EXPECT_EQ(popup->_scrollRewards->Scroll().x, 0);
    // Only the number of items matters for the scroll, so the list is filled with 16 blank entries
    // instead of real rewards.
    popup->_itemDisplay.resize(16);
    // Three steps on and one back leave two steps of four items, which is 8 of 16 and therefore
    // 0.5. The second of running time lets the scroll get there, and the tolerance allows for
    // where the movement ends.
    popup->OnNext(), popup->OnNext(), popup->OnNext(), popup->OnPre();
    game.Run(1);
    EXPECT_NEAR(popup->_scrollRewards->Scroll().x, 0.5f, 0.01f);
    // Showing the popup again empties the list, so items of an earlier showing don't pile up.
    popup->Show();
    EXPECT_TRUE(popup->_itemDisplay.empty());
}

// The three getters have the same signature, so pointers to them let one body check all three
// kinds of cell.
TEST_F(RewardPopups, AGridUsesItsHiddenCellsAgain) {
    const auto grid = Make<PopupReceiveRewards>();
    for (const auto get : {&PopupReceiveRewards::GetNormalRewardItem, &PopupReceiveRewards::GetSkinRewardItem,
                           &PopupReceiveRewards::GetEmptyItem}) {
        const auto first = (*grid.*get)();
        // An active cell counts as taken, so a second request gives another one. Once the first is
        // made inactive it is free and is handed out again, so whoever is done with a cell has to
        // deactivate it.
        EXPECT_NE((*grid.*get)(), first);
        first->SetActive(false);
        EXPECT_EQ((*grid.*get)(), first);
    }
}

TEST_F(RewardPopups, TheOfferOfDoubleCashZoomsOnceAndLeadsToTheStore) {
    GUIManager::instance()->ShowView<Popup_DoubleRewardView>();
    // Two frames after the tap the popup is still the current view, because it zooms away first. A
    // second later it has closed and the Zoom flag is down.
    game.Play("wait 1 seconds\ntap OnCloseClick\nwait 2 frames");
    EXPECT_TRUE(IsOpen<Popup_DoubleRewardView>());
    game.Run(1);
    EXPECT_FALSE(IsOpen<Popup_DoubleRewardView>() || *PopupDoubleReward::Zoom);
    GUIManager::instance()->ShowView<Popup_DoubleRewardView>();
    // The other button of the same offer leads to the bank screen, which has to open on its cash
    // category and not on whichever was selected before.
    game.Play("wait 0.5 seconds\ntap OnGetNowClick\nwait 1 seconds");
    EXPECT_TRUE(IsOpen<Screen_ShopBankView>());
    EXPECT_EQ(ShopBankView::Instance->SelectedCategory(), ShopBankCategoryType::CASH);
}

// The box is owed before the sweep's popup opens, and the popup is given the same prize to show.
// The back key is pressed first, and the claim button must still be there to lead to the box's
// opening.
TEST_F(RewardPopups, ASweepsBoxCannotBeLeftBehind) {
    const Prize box{.kind = Prize::Kind::Box, .id = 1};
    OwedPrizes::Add(box);
    PopUpSweep::Open(101909, 500, box);
    game.Play("wait 1 seconds\nback\nwait 1 seconds\ntap btnClaim\nwait 1 seconds");
    EXPECT_TRUE(IsOpen<Popup_BoxGachaView>());
}

// Each prize is looked up by a part of the text in the tool tip. An amount is grouped by
// thousands, so 24000 reads "24,000", and the skin AK47_11 is recognised by the name of its gun.
TEST_F(RewardPopups, EveryPrizeSaysWhatItIs) {
    using Kind = Prize::Kind;
    struct Case {
        Prize prize;
        const char* words;
    };
    const Case cases[] = {{{.kind = Kind::Cash, .amount = 24'000}, "24,000"},
                          {{.kind = Kind::Cards, .id = 2, .amount = 3}, "Cards: Rare"},
                          {{.kind = Kind::HijackTicket, .amount = 1}, "Hijack ticket"},
                          {{.kind = Kind::Gun, .amount = 1, .item = "AK47"}, "AK47"},
                          {{.kind = Kind::Skin, .amount = 1, .item = "AK47_11"}, "AK47"}};
    // The tip needs some object on the map to stand beside, and a dock serves for that whatever
    // the prize is.
    engine::SceneObject& map = Screen_WorldMapView::Live()->DView()->Object();
    for (const auto& [prize, words] : cases) {
        RewardCell::ShowTip(*map.Find("docks/24"), prize);
        EXPECT_TRUE(Shows(ToolTip::Instance()->Object(), words)) << words;
    }
}

TEST_F(RewardPopups, AToolTipOpensTowardTheMiddleAndStaysOnTheScreenUntilThePressEnds) {
    engine::SceneObject& map = Screen_WorldMapView::Live()->DView()->Object();
    const auto tip = ToolTip::Instance();
    const engine::Rect screen = engine::Rect::Between({}, engine::Screen::Size());
    // Two docks and two kinds of tip make four cases. The pivot is 0 on both axes at the first
    // dock and 1 at the second, so the card spreads from opposite corners.
    for (const auto& [dock, pivot] : {std::pair{"docks/24", 0.0f}, {"docks/25", 1.0f}})
        for (const bool isBox : {true, false}) {
            // The press starts before the tip is shown and is held while the card is measured,
            // since the tip lives only as long as the press. Releasing it must hide the tip within
            // a tenth of a second.
            engine::Input::Press(0, {1, 1});
            if (isBox)
                tip->ShowBoxToolTip(map, *map.Find(dock), ToolTip::BOX_REWARD_OFFSET, 5);
            else
                tip->ShowGunSkinToolTip(map, *map.Find(dock), ToolTip::GUN_SKIN_REWARD_OFFSET, 10, 1);
            game.Run(0.1f);
            ASSERT_TRUE(tip->IsActive());
            const auto card = tip->Object().GetBelow<ToolTipFormat>()->Get<engine::Box>();
            EXPECT_EQ(card->Pivot(), engine::Vec2(pivot, pivot));
            const engine::Rect area = card->AreaOnScreen();
            // The area is an upright rectangle, so two opposite corners on the screen mean that
            // the whole card is on it.
            EXPECT_TRUE(screen.Contains(area.Corner()) && screen.Contains(area.Corner() + area.Size()));
            engine::Input::Release(0);
            game.Run(0.1f);
            EXPECT_FALSE(tip->IsActive());
        }
}

}  // namespace
}  // namespace Orvale::test
