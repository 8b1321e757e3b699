#include "shop/payment_controller.h"

#include "config/config_manager.h"
#include "config/tables/shop/config_sku.h"
#include "engine/core/log.h"
#include "engine/core/timer.h"
#include "engine/services/analytics.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "game/trade.h"
#include "game/user_data.h"
#include "net/game_server_commands.h"
#include "net/messages/beginIAPResponse.pb.h"
#include "net/messages/command.pb.h"
#include "shop/bank/shop_bank_view.h"
#include "shop/iap_manager.h"
#include "shop/product_grants.h"
#include "shop/purchase_reports.h"
#include "shop/vip_subscription_controller.h"
#include "terms/shared_text.h"
#include "ui/d_message_box.h"
#include "ui/game_director.h"
#include "ui/guide/quick_tutorial.h"
#include "ui/guide/qz2_tutorial_controller.h"
#include "ui/reward_received_manager.h"

namespace Orvale {

using engine::PurchaseFailure;

namespace {

constexpr int kNoServerText = 5469, kNoAnswerText = 5575, kBoughtText = 5636, kLeftOpenText = 28004;
constexpr float kLongestPurchase = 90, kWaitForOrderAfterRefusal = 1;

struct RunningPurchase {
    std::string sku;  // empty while there is none
    std::function<void()> onSuccess;
    engine::Subscription timeOut, refusal;
};
engine::PerRun<RunningPurchase> purchase;
engine::PerRun<PurchaseRewards> lastRewards;
engine::PerRun<engine::RoutineHandle> purchaseMessage;

void ShowPurchaseNotice(int text) { DMessageBox::Tell(text, true); }

void EndPurchase() {
    purchase->timeOut.Dispose();
    purchase->refusal.Dispose();
    *purchase = {};
}

void BeginPurchase(const std::string& sku, std::function<void()> onSuccess) {
    *purchase = {.sku = sku, .onSuccess = std::move(onSuccess)};
    DMessageBox::instance()->Show(DMessageType::Blank, DMessageBox::NoticeTitle(),
                                  DUtil::GetString(SharedText::kLoading) + "...");
    purchase->timeOut =
        engine::Timer::AfterReal(kLongestPurchase, [] { PaymentController::Fail(kNoAnswerText); });
}

void RestorePurchases() {
    if (!IAPManager::IsInitialized()) return PaymentController::Fail(SharedText::kStoreNotReady);
    engine::Store::Current().AskForOrders([](const std::vector<engine::StoreOrder>& orders) {
        if (!PaymentController::IsWaitingFor(PaymentController::RESTORE_PURCHASE_SKU)) return;
        VIPSubscriptionController::SyncWithOrders(orders);
        const bool hasRestored = StoreOrders::Restore(orders) > 0;
        EndPurchase();
        if (hasRestored)
            Trade{}.Make([] { DSystem::instance()->isUsedRestoreNonConsumablePurchaseInThisDevice = true; });
        PaymentController::ShowResult(hasRestored ? kBoughtText : kNoAnswerText);
    });
}

engine::Routine<> ShowPurchaseMessage(int text) {
    co_await engine::RealSeconds(0.1f);
    const DSystem& game = *DSystem::instance();
    while (game.gameCurState != GameState::GAME_STATE_MAP &&
           game.gameCurState != GameState::GAME_STATE_ACTION_PHRASE)
        co_await engine::RealSeconds(2);
    ShowPurchaseNotice(text);
}

BeginIAPCommand BeginCommand(const std::string& sku) {
    const DSystem& game = *DSystem::instance();
    const DataNetworkTransfer::UserData& user = *game.userData;
    const int price = IAPManager::GetLocalPricingWithMinorUnit(
        sku, ConfigManager::instance()->configSKU()->GetDefaultPrice(sku));
    return {game.GetUserId(),
            sku,
            engine::Attribution::Current().InstallId(),
            IAPManager::GetCurrencyCode(sku),
            std::to_string(price),
            game.GetHighestMissionID(),
            user.isCheatingUser,
            game.GetLowestMissionID(),
            user.totalSession_Count};
}

}  // namespace

// ---- The beginning

bool PaymentController::isWaitingPurchasePopup() { return !purchase->sku.empty(); }

void PaymentController::purchaseItemClick(const std::string& sku, float, std::function<void()> onSuccess,
                                          SpaceCondition space) {
    const bool restores = sku == RESTORE_PURCHASE_SKU;
    if (isWaitingPurchasePopup() || (!restores && !ConfigManager::instance()->configSKU()->IsHasSKU(sku)))
        return engine::log::Info("--> iap: nothing to buy now: " + sku);
    if (!DSystem::instance()->isNetworkAvailable())
        return ShowPurchaseNotice(SharedText::kNothingComesThrough);
    BeginPurchase(sku, std::move(onSuccess));
    if (restores) return RestorePurchases();
    BeginCommand(sku).SendCommand([sku, space](int code, const BeginIAPResponse& answer) {
        if (!IsWaitingFor(sku)) return;  // it came too late
        if (answer.retcode() == SUCCESS) return IAPManager::BuyProductID(sku, space);
        if (code == HttpCommands::kAnswered) PurchaseReports::First(sku, "Cannot connect Server");
        Fail(kNoServerText);
    });
}

// ---- The end

bool PaymentController::IsWaitingFor(std::string_view sku) {
    return purchase->sku == sku || purchase->sku == RESTORE_PURCHASE_SKU;
}

void PaymentController::OnGranted(const std::string& sku) {
    GameDirector::Events().HandleEvent(ShopBankActionUIEvent{});  // an open store shows what is left
    if (purchase->sku == RESTORE_PURCHASE_SKU) return;            // one message for all, at its end
    const bool isAwaited = IsWaitingFor(sku);
    const std::function<void()> onSuccess = isAwaited ? purchase->onSuccess : nullptr;
    if (isAwaited) EndPurchase();
    const bool isSeen =
        !lastRewards->empty() && DSystem::instance()->gameCurState != GameState::GAME_STATE_ACTION_PHRASE;
    if (!isSeen && !QZ2TutorialController::IsRunning() && !QuickTutorial::IsPlaying())
        ShowPurchaseNotice(kBoughtText);
    else if (isAwaited)
        DMessageBox::instance()->Hide();
    if (onSuccess)
        onSuccess();
    else if (isSeen)
        RewardReceivedManager::instance()->ShowLastPurchaseReward({}, {});
}

void PaymentController::OnLeftOpen(const std::string& sku) {
    if (purchase->sku == sku) Fail(kLeftOpenText);
}

// An order may still follow at once, when the store had only lost its own answer.
void PaymentController::OnRefused(const std::string& sku, PurchaseFailure reason) {
    if (purchase->sku != sku) return;
    purchase->refusal.Dispose();
    purchase->refusal = engine::Timer::AfterReal(kWaitForOrderAfterRefusal, [sku, reason] {
        if (reason == PurchaseFailure::ExistingPurchasePending ||
            reason == PurchaseFailure::DuplicateTransaction)
            return Fail(kLeftOpenText);
        PurchaseReports::Refused(sku, engine::ToText(reason));
        Fail(reason == PurchaseFailure::UserCancelled ? SharedText::kPurchaseCancelled
                                                      : SharedText::kPurchaseFailed);
    });
}

void PaymentController::Fail(int text) {
    EndPurchase();
    ShowResult(text);
}

void PaymentController::ShowResult(int text) {
    purchaseMessage->Stop();
    *purchaseMessage = DSystem::instance()->StartRoutine(ShowPurchaseMessage(text));
}

// ---- Goods

PurchaseRewards PaymentController::ApplyPurchase(const std::string& sku) {
    *lastRewards = ProductGrants::Give(sku);
    return *lastRewards;
}

PurchaseRewards PaymentController::LastRewardResult() { return *lastRewards; }

}  // namespace Orvale
