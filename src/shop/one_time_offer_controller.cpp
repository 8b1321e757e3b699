#include "shop/one_time_offer_controller.h"

#include <algorithm>

#include "engine/text/format.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/helpers/int_extensions.h"
#include "game/user_data.h"
#include "shop/iap_manager.h"
#include "shop/offer_popups.h"
#include "terms/trade_feature.h"
#include "ui/guide/quick_tutorial.h"
#include "ui/screens/wrappers/popups.h"

namespace Orvale {

namespace {

engine::PerRun<bool> hasFlashSaleShown;

// Runs when the popup's turn has come, and says whether it may still open. If a tutorial prevents that, the
// popup counts as shown all the same.
bool OpenFlashSale() {
    const bool isFirstInRun = !std::exchange(*hasFlashSaleShown, true);
    return isFirstInRun && !QuickTutorial::IsPlaying();
}

// The number of bounds in PurchaseMileStone that are below this price. The lists Pack1 and Pack2 have the
// player's packs at this position.
std::size_t PriceLevel(float averagePrice) {
    std::size_t level = 0;
    for (const std::string& bound : engine::Split(OneTimeOfferController::Config().PurchaseMileStone, "|"))
        if (averagePrice > engine::ParseReal(bound).value()) ++level;
    return level;
}

}  // namespace

const ConfigOneTimeOffer& OneTimeOfferController::Config() {
    return *engine::Assets::Load<ConfigOneTimeOffer>("Utils/OneTimeOffer");
}

void OneTimeOfferController::CheckShowOneTimeOffer() {
    const DataNetworkTransfer::UserData& user = *DSystem::instance()->userData;
    const ConfigOneTimeOffer& offer = Config();
    const bool isForPlayer = user.battleCompleted.Max() >= offer.MissionUnlock && user.purchasedCount >= 1;
    // In spite of its name, playBattleTimePerSession is a number of battles.
    const bool isRightTime =
        user.sessionPerday == offer.SessionTrigger && user.playBattleTimePerSession >= offer.BattleTrigger;
    if (!*hasFlashSaleShown && isForPlayer && isRightTime)
        OfferPopups::Suggest({.name = OfferPopups::Name::ONETIMEOFFER,
                              .screen = Popup_OneTimeOfferView::DescribedType(),
                              .prepare = OpenFlashSale,
                              .isOnlyChance = true});
}

void OneTimeOfferController::TriggerPopup() {
    hasFlashSaleShown = false;  // otherwise OpenFlashSale would refuse a second popup in this run
    OfferPopups::Show(OfferPopups::Name::ONETIMEOFFER, Popup_OneTimeOfferView::DescribedType(),
                      OpenFlashSale);
}

auto OneTimeOfferController::GetOfferRecord() -> std::pair<Record, Record> {
    // In spite of its name, this function gives the average price of the player's first three purchases.
    const std::size_t level = PriceLevel(IAPManager::GetAveragePriceOfTheLast3SKU());
    return {Config().Pack1.at(level), Config().Pack2.at(level)};
}

auto OneTimeOfferController::OfferOf(std::string_view sku) -> const Record* {
    for (const auto* packs : {&Config().Pack1, &Config().Pack2})
        if (const auto pack = std::ranges::find(*packs, sku, &Record::Sku); pack != packs->end())
            return &*pack;
    return nullptr;
}

PurchaseRewards OneTimeOfferController::OnPurchaseComplete(std::string_view sku) {
    // ProductGrants calls this only for products of the flash sale, so OfferOf always finds the pack.
    const int cash = IntExtensions::ScaleByProgress(OfferOf(sku)->PackValue);  // grows with the won missions
    // Analytics count the cash of the flash sale as the lucky wheel's, although no wheel is involved.
    DSystem::instance()->AddGameMoney(cash, TradeFeature::LuckyWheel);  // GameMoney is cash
    return {{PurchaseRewardType::Cash, cash}};
}

}  // namespace Orvale
