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

// kNoAnswerText says that there is nothing new from the store. It also shows if there is nothing to restore.
constexpr int kNoServerText = 5469, kNoAnswerText = 5575, kBoughtText = 5636, kLeftOpenText = 28004;
constexpr float kLongestPurchase = 90;          // seconds until the game no longer waits for the store
constexpr float kWaitForOrderAfterRefusal = 1;  // seconds; see OnRefused

struct RunningPurchase {
    std::string sku;  // empty while no purchase runs
    std::function<void()> onSuccess;
    engine::Subscription timeOut, refusal;  // timers that end the purchase with a message
};
engine::PerRun<RunningPurchase> purchase;
engine::PerRun<PurchaseRewards> lastRewards;
engine::PerRun<engine::RoutineHandle> purchaseMessage;  // see ShowPurchaseMessage

void ShowPurchaseNotice(int text) { DMessageBox::Tell(text, /*showCloseBtn=*/true); }

void EndPurchase() {
    purchase->timeOut.Dispose();
    purchase->refusal.Dispose();
    *purchase = {};
}

void BeginPurchase(const std::string& sku, std::function<void()> onSuccess) {
    *purchase = {.sku = sku, .onSuccess = std::move(onSuccess)};
    // A blank message has no buttons, so the player has to wait.
    DMessageBox::instance()->Show(DMessageType::Blank, DMessageBox::NoticeTitle(),
                                  DUtil::GetString(SharedText::kLoading) + "...");
    purchase->timeOut =
        engine::Timer::AfterReal(kLongestPurchase, [] { PaymentController::Fail(kNoAnswerText); });
}

// Gives the player what he has bought earlier but doesn't have on this device. If this brings something, the
// shop no longer offers to restore purchases on this device.
void RestorePurchases() {
    if (!IAPManager::IsInitialized()) return PaymentController::Fail(SharedText::kStoreNotReady);
    engine::Store::Current().AskForOrders([](const std::vector<engine::StoreOrder>& orders) {
        // The game no longer waits if the store's answer has come too late.
        if (!PaymentController::IsWaitingFor(PaymentController::RESTORE_PURCHASE_SKU)) return;
        VIPSubscriptionController::SyncWithOrders(orders);
        const bool hasRestored = StoreOrders::Restore(orders) > 0;
        EndPurchase();
        if (hasRestored)  // the Trade saves the change
            Trade{}.Make([] { DSystem::instance()->isUsedRestoreNonConsumablePurchaseInThisDevice = true; });
        PaymentController::ShowResult(hasRestored ? kBoughtText : kNoAnswerText);
    });
}

// Waits until the player is on the map or in a battle, and then shows the message there. Until then, a newer
// message can replace this one, also during the short pause at the beginning.
engine::Routine<> ShowPurchaseMessage(int text) {
    constexpr float kShortPause = 0.1f, kBetweenChecks = 2;  // seconds
    co_await engine::RealSeconds(kShortPause);
    const DSystem& game = *DSystem::instance();
    while (game.gameCurState != GameState::GAME_STATE_MAP &&
           game.gameCurState != GameState::GAME_STATE_ACTION_PHRASE)
        co_await engine::RealSeconds(kBetweenChecks);
    ShowPurchaseNotice(text);
}

// The message that tells the game's server that a purchase begins.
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

// ---- The beginning: the game's server has to agree before the store is asked

bool PaymentController::isWaitingPurchasePopup() { return !purchase->sku.empty(); }

void PaymentController::purchaseItemClick(const std::string& sku, float /*price*/,
                                          std::function<void()> onSuccess, SpaceCondition space) {
    const bool restores = sku == RESTORE_PURCHASE_SKU;
    if (isWaitingPurchasePopup() || (!restores && !ConfigManager::instance()->configSKU()->IsHasSKU(sku)))
        return engine::log::Info("--> iap: nothing to buy now: " + sku);
    if (!DSystem::instance()->isNetworkAvailable())
        return ShowPurchaseNotice(SharedText::kNothingComesThrough);
    BeginPurchase(sku, std::move(onSuccess));
    if (restores) return RestorePurchases();
    BeginCommand(sku).SendCommand([sku, space](int code, const BeginIAPResponse& answer) {
        if (!IsWaitingFor(sku)) return;  // the purchase has timed out before this answer came
        if (answer.retcode() == SUCCESS) return IAPManager::BuyProductID(sku, space);
        // The server has answered and refuses the purchase, although the text for analytics says that there
        // was no connection. Without an answer, analytics get no report.
        if (code == HttpCommands::kAnswered) PurchaseReports::First(sku, "Cannot connect Server");
        Fail(kNoServerText);
    });
}

// ---- The end

bool PaymentController::IsWaitingFor(std::string_view sku) {
    return purchase->sku == sku || purchase->sku == RESTORE_PURCHASE_SKU;
}

// Tells the player that he has his goods. Gold, cash, guns and skins usually fly into the top bar. If nothing
// flies, which is always so in a battle, a message confirms the purchase. During tutorials there is no
// message.
void PaymentController::OnGranted(const std::string& sku) {
    GameDirector::Events().HandleEvent(ShopBankActionUIEvent{});  // an open shop shows its goods anew
    if (purchase->sku == RESTORE_PURCHASE_SKU) return;  // RestorePurchases shows one message for all products
    const bool isAwaited = IsWaitingFor(sku);
    const std::function<void()> onSuccess = isAwaited ? purchase->onSuccess : nullptr;
    if (isAwaited) EndPurchase();
    // Also true for rewards of the type `Other`: they open a screen of their own, and need no message.
    const bool goodsFly =
        !lastRewards->empty() && DSystem::instance()->gameCurState != GameState::GAME_STATE_ACTION_PHRASE;
    if (!goodsFly && !QZ2TutorialController::IsRunning() && !QuickTutorial::IsPlaying())
        ShowPurchaseNotice(kBoughtText);
    else if (isAwaited)
        DMessageBox::instance()->Hide();  // the box that says "Loading..."
    if (onSuccess)
        onSuccess();
    else if (goodsFly)  // from the lower left corner of the screen
        RewardReceivedManager::instance()->ShowLastPurchaseReward(/*cashFrom=*/{}, /*goldFrom=*/{});
}

void PaymentController::OnLeftOpen(const std::string& sku) {
    if (purchase->sku == sku) Fail(kLeftOpenText);
}

// The store sometimes reports a failure although the purchase worked, and the paid order right after it. So
// the player reads about the failure only if no order follows within a second.
void PaymentController::OnRefused(const std::string& sku, PurchaseFailure reason) {
    if (purchase->sku != sku) return;
    purchase->refusal.Dispose();
    purchase->refusal = engine::Timer::AfterReal(kWaitForOrderAfterRefusal, [sku, reason] {
        // The player has ordered this product before, and that order isn't finished yet.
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
