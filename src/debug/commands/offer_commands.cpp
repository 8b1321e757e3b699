#include "core/string_util.h"
#include "debug/cheats/fast_play.h"
#include "debug/commands/command.h"
#include "engine/data/date_time.h"
#include "engine/data/settings_store.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "game/game_hub.h"
#include "game/user_data.h"
#include "shop/offer_popups.h"
#include "shop/one_time_offer_controller.h"
#include "shop/promotions/basic_packs_promotion_system.h"
#include "shop/promotions/promotion_system.h"
#include "ui/screens/wrappers/popups.h"

namespace Orvale::Commands {

using engine::Format;

namespace {

PromotionSystem& Promotions() { return *PromotionSystem::instance(); }

// ---- Popups

// Opens the offer even if it isn't due.
Answer ShowFlashSale(const Line&) {
    OneTimeOfferController::TriggerPopup();
    return {};
}

// The growth fund pays gold for won missions. The console stays open: ShowHide closes it here, and opens it
// again at the end of the command.
Answer ShowFund(const Line&) {
    FastPlay::instance()->ShowHide();
    OfferPopups::Show(OfferPopups::Name::GROWTH_FUND, Popup_GrowthFundView::DescribedType());
    return "Growth Fund Reset PopUp! ";
}

// Forgets which promotion packs have been offered already, so that the game offers them again.
Answer ShowPacksAgain(const Line&) {
    Promotions().ClearUnlockedPromo();
    return "Re-Show All Promo";
}

// ---- The piggy bank
// The piggy bank fills with gold when the player wins main missions. He gets the gold if he buys the bank.

// How far the bank is filled: each won mission is a step.
Answer SetPiggyStep(const Line& line) {
    Promotions().Cheat_PiggyBankStep(line.Int());
    return Format("PIGGYBANK STEP: {0}", PlayerRecord().piggyBank_CurStep);
}

// When the player has bought a bank, the next one has a higher level.
Answer SetPiggyLevel(const Line& line) {
    Promotions().Cheat_PiggyBankAddLevel(line.Int());
    return Format("PIGGYBANK LEVEL: {0}", PlayerRecord().piggyBank_PigLevel);
}

Answer ResetPiggy(const Line&) {
    Promotions().CheatResetAll_PiggyBank();
    return "PIGGYBANK RESET ALL!!!";
}

// Fills the piggy bank. Its offer then ends in so many seconds.
Answer EndPiggy(const Line& line) {
    Promotions().Cheat_PiggyBankLastChance(line.Int());
    return "PIGGYBANK LAST TIME ";
}

// ---- How long offers last

// Starts the day's better prices for cash and gold anew.
Answer ResetDaysPrices(const Line&) {
    BasicPacksPromotionSystem::ResetNewDay();
    return "Reset cash gold promotion";
}

// The argument is the number of seconds until the better prices end.
Answer ShortenDaysPrices(const Line& line) {
    BasicPacksPromotionSystem::SetCheatRemainingTime(line.Int() * engine::TimeSpan::kSecond);
    return Format("Cash gold promotion remaining time: {0}s", line.Int());
}

// Packs that are offered from now on last so many minutes. -1 gives them their usual time again. `pack` is
// the pack's name in the answer.
Answer SetPackMinutes(const char* key, std::string_view pack, int minutes) {
    if (minutes == -1) {
        engine::SettingsStore::Delete(key);
        return Format("Remove cheat {0} time", pack);
    }
    engine::SettingsStore::SetInt(key, minutes);
    return Format("{0} time: {1} minutes", StringUtil::FirstLetterToUpper(pack), minutes);
}

}  // namespace

Family Offers() {
    using enum Rule;
    using enum Count;
    return {
        {"-flashsale", {}, ShowFlashSale},
        {"-fundpopup", {}, ShowFund},
        {"-promoshow", {}, ShowPacksAgain},
        {"-piggystep", {Guarded}, SetPiggyStep},
        {"-piggylevel", {Guarded}, SetPiggyLevel},
        {"-piggyreset", {}, ResetPiggy},
        {"-piggyend", {Guarded}, EndPiggy},
        {"-resetcashgoldpromo", {}, ResetDaysPrices},
        {"-cashgoldpromoremain", {Sentinel}, ShortenDaysPrices, AtLeast},
        {"-ccb_time",
         {Strict},
         [](const Line& line) {
             return SetPackMinutes("cheatComboCardBoxPackLimitedTime", "combo card box pack", line.Int());
         }},
        {"-qpasslastsale_time",
         {Strict},
         [](const Line& line) {
             return SetPackMinutes("cheatEndSeaonSkinPacksLimitedTime", "daily pass last sale pack",
                                   line.Int());
         }},
    };
}

}  // namespace Orvale::Commands
