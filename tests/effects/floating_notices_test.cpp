#include <set>

#include "effects/text_change_eff.h"
#include "game/d_system.h"
#include "liveops/short_time/event_short_time_energy_controller.h"
#include "tests/support/real_game.h"

namespace Orvale {
namespace {

class FloatingNotices : public testing::Test {
protected:
    FloatingNotices() {
        game.GoToMap();
        game.Run(3);
        for (const auto& each : engine::FindAll<TextChangeEff>())
            if (!each->textlb) listener = each;
    }
    // The picture beside a notice of this kind; empty for none.
    std::string IconOf(int kind) {
        const auto notice = game.Spawn<TextChangeEff>("Prefab/UI/BigShop/EffTextChange");
        notice->ShowOneEff("+1", kind, false, {});
        for (const auto& image : notice->Object().GetAllBelow<engine::Image>())
            if (image->ShownPicture()) return image->ShownPicture()->Path();
        return "";
    }

    test::RealGame game{"mission11"};
    engine::Ref<TextChangeEff> listener;
};

TEST_F(FloatingNotices, EachListEmptiesItsSlotIntoOneOfItsOwnKindAndIcon) {
    DSystem& system = *DSystem::instance();
    TextChangeEff::ChangeSlots& slots = TextChangeEff::Slots();
    slots.boostId = 2000, slots.boxId = 5001, slots.raidBossGachaBox = RaidBossGachaBox::High;
    slots.techid = 3, slots.techrare = 2, slots.techlevel = 1;
    const struct {
        int& slot;
        std::function<void()> raise;
        int kind;
        float seconds = 2;
    } rows[] = {
        {slots.estWheelTicket, system.ESTWheelTicketChange, 11},
        {slots.estCoin, system.ESTCoinChange, 14},
        {slots.estToken, system.ESTTokenChange, 15},
        {slots.luckySpinnerTicket, system.LuckySpinnerTicketChange, 18},
        {slots.eloWheelOfFortuneTicket, system.ELOWheelOfFortuneTicketChange, 19},
        {slots.eloExchangeSpinCrystal, system.ELOExchangeSpinCrystalChange, 20},
        {slots.hijackTicket, [&] { system.HijackTicketChange(1); }, 16, 1},
        {slots.raidBossTicket, [&] { system.RaidBossTicketChange(3); }, 17, 3},
        {slots.energy, [] { EventShortTimeEnergyController::instance()->EnergyChange(0.5f); }, 12, 0.5f},
        {slots.boostAmount, system.BoostItemChange, 2000},
        {slots.boxAmout, system.BattlePassBoxChange, 5001},
        {slots.tokenamount, system.LazyEventTokensChange, 3000},
        {slots.moduletokenamount, system.GunModuleTokensChange, 3100},
        {slots.techtokenamount, system.TechTokensChange, 3200},
        {slots.questPassEXP, system.AddQuestPassEXP, 3300},
        {slots.droneBoxAmount, system.OnRaidbossBoxChange, 1255},
        {slots.expAmout, [&] { listener->EXPAmountChange(); }, 10},
        {slots.techamount, [&] { listener->TechChange(); }, 6'030'201}};
    std::set<std::string> icons;
    for (const auto& [slot, raise, kind, seconds] : rows) {
        SCOPED_TRACE(kind);
        listener->listEff.clear();
        slot = 3;
        raise();
        raise();
        ASSERT_EQ(listener->listEff.size(), 1u);
        EXPECT_EQ(listener->listEff[0].info, "+3");
        EXPECT_EQ(listener->listEff[0].pricetype, kind);
        EXPECT_EQ(listener->listEff[0].destroyTime, seconds);
        const std::string icon = IconOf(kind);
        EXPECT_TRUE(kind >= 5000 ? icon.empty() : !icon.empty() && icons.insert(icon).second) << icon;
    }
    for (const int kind : {1, 2, 1251, 1253, 1254, 4000})
        EXPECT_TRUE(icons.insert(IconOf(kind)).second) << kind;
}

TEST_F(FloatingNotices, ASkinPartIsNamedAndAChallengesTextStandsAlone) {
    TextChangeEff::ChangeSlots& slots = TextChangeEff::Slots();
    slots.skinpartamount = 3, slots.gunid = 10, slots.skinid = 1;
    slots.isShowAtPos = true;
    DSystem::instance()->ESTCoinChange();  // with an empty slot, it leaves the place to the next
    DSystem::instance()->SkinPartChange();
    DSystem::instance()->ChallengeNoti("Done");
    ASSERT_EQ(listener->listEff.size(), 2u);
    EXPECT_TRUE(listener->listEff[0].info.starts_with("3x ") && listener->listEff[0].info.size() > 3);
    EXPECT_TRUE(listener->listEff[0].isShowAtPos);
    EXPECT_EQ(listener->listEff[1].info, "Done");
    EXPECT_FALSE(listener->listEff[1].isShowAtPos);
    EXPECT_EQ(IconOf(listener->listEff[1].pricetype), "");
}

TEST_F(FloatingNotices, NoneCoversAnother) {
    const auto seen = [] {
        std::vector<float> heights;
        for (const auto& notice : engine::FindAll<TextChangeEff>())
            if (notice->textlb && notice->textlb->IsActive()) heights.push_back(notice->textlb->Position().y);
        std::ranges::sort(heights);
        return heights;
    };
    DSystem& system = *DSystem::instance();
    system.AddGameMoney(1000, TradeFeature{});
    for (int price : {1, 2, 3}) system.AddGameMoney(-price, TradeFeature{});
    game.Run(1);
    EXPECT_EQ(seen().size(), 1u) << "of the prices the last";
    game.Run(3);

    TextChangeEff::ChangeSlots& slots = TextChangeEff::Slots();
    slots.estCoin = 1, system.ESTCoinChange();
    slots.boostAmount = 1, system.BoostItemChange();
    game.Run(0.6f);
    const auto heights = seen();
    ASSERT_EQ(heights.size(), 2u);
    EXPECT_GT(heights[1] - heights[0], 40);
}

}  // namespace
}  // namespace Orvale
