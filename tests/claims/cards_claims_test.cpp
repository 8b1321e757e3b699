/*
 * Describes the claims for cards, boxes, spins and time away as rows for the shared claim tests.
 * Each row says how to set up the save, how to reach the button and how long its reward takes. The
 * holdings are put into one text, which those tests compare before and after a claim and after
 * each restart. The two functions outside the unnamed namespace are declared in claims.h for other
 * claims to use.
 */
#include "config/config_manager.h"
#include "config/tables/cards/config_card.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "game/server_config_manager.h"
#include "game/user_data.h"
#include "meta/afk/afk_rewards.h"
#include "meta/boxes/box_gacha_manager.h"
#include "meta/boxes/owed_prizes.h"
#include "meta/cards/card_system_controller.h"
#include "meta/spinner/lucky_spinner_manager.h"
#include "tests/claims/claims.h"

namespace Orvale::test {

void OwnEveryCard() {
    constexpr int kCopiesOfEach = 4;  // a level of a common card, two of a legendary one
    for (const ConfigCardRecord* card : *ConfigManager::instance()->ConfigCard())
        CardSystemController::Instance()->GetNewCard(card->ID, kCopiesOfEach);
}

// Gives totals, not a list of cards, because a box draws its cards by chance and two runs of one
// claim would otherwise differ.
std::string CardsAndStocks() {
    using Boxes = BoxGachaManager;
    using Spins = LuckySpinnerManager;
    int copies = 0, levels = 0;
    for (const auto& [id, card] : CardSystemController::Instance()->DicActiveCard())
        copies += card.Quantity, levels += card.Level;
    // A box still owed counts as the cards it will hold. With 400 copies and an owed box of 10,
    // the text says 410, the same as after opening it, so a restart in between does not look like
    // a loss.
    for (const Prize& prize : OwedPrizes::All())
        if (prize.kind == Prize::Kind::Box) copies += OwedPrizes::BoxOf(prize).totalCard;
    return engine::Format("{0} copies, {1} levels, boxes {2}+{3} at level {4} with {5}, spins {6}+{7}+{8}",
                          copies, levels, Boxes::FreeBoxes.Left(), Boxes::AdsBoxes.Left(),
                          Boxes::PlayerGachaLevel.Get(), Boxes::PlayerGacha_CurrentEXP.Get(),
                          Spins::RemainFreeSpin(), Spins::RemainSpinTicket(), Spins::AdsSpins.Left());
}

namespace {

// The lambda keeps its own copy of the minutes, since it runs long after this function has
// returned.
Claim TimeAwayRow(std::string name, int minutes) {
    const auto beAway = [minutes] {
        OwnEveryCard();
        DSystem::instance()->userData->SetAFKStartTime(ServerConfigManager::instance()->lServerTime() -
                                                       minutes * engine::TimeSpan::kMinute);
    };
    return {
        .name = name,
        .setUp = beAway,
        .reach = "call AFKIcon.Show\nwait 1 seconds\ntap AFKReward",
        .button = "_btnClaim",
        .holdings =
            [] { return CardsAndStocks() + (AFKRewards::GetCurrentRewards().empty() ? "" : ", piled up"); },
        .entries = R"({"first_time_open_card_system": 0})"};
}

std::vector<Claim> CardClaims() {
    // The extra entries are put inside the JSON object before its closing brace, so they must be
    // empty or begin with a comma. The name matters too: one that starts with "Ad" gets the ad
    // scenarios, so "AdBox" does and "AllCardsUp" does not.
    const auto row = [](std::string name, std::string reach, std::string button, float seconds,
                        std::string entries) {
        return Claim{.name = name,
                     .setUp = OwnEveryCard,
                     .reach = "wait until CardSystemController.Unlocked\n" + reach,
                     .button = button,
                     .holdings = CardsAndStocks,
                     .hasAd = name.starts_with("Ad"),
                     .seconds = seconds,
                     .entries = R"({"payMoney": "900", "first_time_open_card_system": 0)" + entries + "}"};
    };
    // The cell picks the box in the shop: 2 makes "tap boxes 2/btnBuy_Secondary".
    const auto box = [&](std::string name, int cell, float seconds, std::string entries = "") {
        return row(name, engine::Format("tap PaymentIcon\ntap boxes {0}/btnBuy_Secondary", cell),
                   "btn_OpenBox", seconds, entries);
    };
    const std::string spinner = "tap TimingGiftIcon", cards = "tap CardSystemIcon";
    return {
        TimeAwayRow("CashForTimeAway", 101),
        TimeAwayRow("CardsAndABoxForTimeAway", 781),
        box("FreeBox", 1, 0.5f),
        box("SixthFreeBox", 1, 0.5f, R"(, "player_total_free_box_open": 5)"),
        box("AdBox", 1, 6, R"(, "player_current_free_open": 0, "first_time_unlock_gacha_card_box": 0)"),
        box("PremiumBox", 2, 0.5f),
        box("UltraBox", 3, 0.5f),
        row("FreeSpin", spinner, "btnFreeSpin", 2, ""),
        row("TicketSpin", spinner, "btnTicketSpin", 2, R"(, "remain_free_spin": 0, "luckySpinnerTicket": 2)"),
        row("AdSpin", spinner, "btnRewardedAds", 8, R"(, "remain_free_spin": 0)"),
        row("OneCardUp", cards, "btnUpgrade", 0.5f, ""),
        row("AllCardsUp", cards, "btnUpgradeAll", 0.5f, ""),
    };
}

}  // namespace

// The row's name ends the test's name, as in Cards/Claims.NothingIsLostOrDoubled/FreeBox, so names
// must be unique and hold only letters, digits and underscores.
CLAIMS(Cards, CardClaims());

}  // namespace Orvale::test
