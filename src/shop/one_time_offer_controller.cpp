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

bool OpenFlashSale() { return !std::exchange(*hasFlashSaleShown, true) && !QuickTutorial::IsPlaying(); }

// The first price level whose bound is not below what he has paid; beyond all bounds, one more.
std::size_t PriceLevel(float paid) {
    std::size_t level = 0;
    for (const std::string& bound : engine::Split(OneTimeOfferController::Config().PurchaseMileStone, "|"))
        if (paid > engine::ParseReal(bound).value()) ++level;
    return level;
}

}  // namespace

const ConfigOneTimeOffer& OneTimeOfferController::Config() {
    return *engine::Assets::Load<ConfigOneTimeOffer>("Utils/OneTimeOffer");
}

void OneTimeOfferController::CheckShowOneTimeOffer() {
    const DataNetworkTransfer::UserData& user = *DSystem::instance()->userData;
    const ConfigOneTimeOffer& offer = Config();
    if (!*hasFlashSaleShown && user.battleCompleted.Max() >= offer.MissionUnlock &&
        user.purchasedCount >= 1 && user.sessionPerday == offer.SessionTrigger &&
        user.playBattleTimePerSession >= offer.BattleTrigger)
        OfferPopups::Suggest({.name = OfferPopups::Name::ONETIMEOFFER,
                              .screen = Popup_OneTimeOfferView::DescribedType(),
                              .prepare = OpenFlashSale,
                              .isOnlyChance = true});
}

void OneTimeOfferController::TriggerPopup() {
    hasFlashSaleShown = false;
    OfferPopups::Show(OfferPopups::Name::ONETIMEOFFER, Popup_OneTimeOfferView::DescribedType(),
                      OpenFlashSale);
}

auto OneTimeOfferController::GetOfferRecord() -> std::pair<Record, Record> {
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
    const int cash = IntExtensions::ScaleByProgress(OfferOf(sku)->PackValue);
    DSystem::instance()->AddGameMoney(cash, TradeFeature::LuckyWheel);
    return {{PurchaseRewardType::Cash, cash}};
}

}  // namespace Orvale
