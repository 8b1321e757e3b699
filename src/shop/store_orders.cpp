#include "shop/store_orders.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/shop/config_shop_bank_item.h"
#include "config/tables/shop/config_sku.h"
#include "core/is_one_of.h"
#include "engine/core/log.h"
#include "engine/core/timer.h"
#include "engine/data/settings_store.h"
#include "engine/data/wall_clock.h"
#include "game/d_system.h"
#include "game/save/stored_value.h"
#include "game/trade.h"
#include "game/user_data.h"
#include "liveops/event_live_ops_controller.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "shop/payment_controller.h"
#include "shop/product_grants.h"
#include "shop/purchase_reports.h"
#include "ui/d_message_box.h"

namespace Orvale {

using engine::OrderState;
using engine::SettingsStore;
using engine::StoreOrder;

// A purchase that has begun. The condition is stored as its number.
struct NewPaymentData {
    DESCRIBED_RECORD()
    std::string itemID;
    bool isSpecialSpace = false;
    int spaceCondition = 0;

    bool IsSpaceConditionMatched() const {
        if (isSpecialSpace != EventShortTimeController::IsInSpecialSpace()) return false;
        return static_cast<SpaceCondition>(spaceCondition) != SpaceCondition::Normal_EventLiveOps ||
               (!isSpecialSpace && EventLiveOpsController::Instance);
    }
};
DESCRIBE(NewPaymentData, itemID, isSpecialSpace, spaceCondition)

namespace {

constexpr StoredText kNotes{{"NewPaymentData", Space::Normal}};
constexpr StoredJson<std::vector<std::string>> kGrantedOrders{{{"granted_orders", Space::Normal}}},
    kToldOrders{{{"told_orders", Space::Normal}}};
engine::PerRun<std::vector<StoreOrder>> waitingOrders;
engine::PerRun<engine::Subscription> retries;

// ---- Notes: one for each product. Older games kept only the last, without a list around it.

std::vector<NewPaymentData> Notes() {
    std::vector<NewPaymentData> notes;
    const bool isRead = kNotes.ReadJson([&](const engine::Value& stored) {
        engine::detail::Read(notes, stored.IsList() ? stored : engine::Value(engine::Value::List{stored}),
                             nullptr);
    });
    return isRead ? notes : std::vector<NewPaymentData>();
}

void SetNotes(const std::vector<NewPaymentData>& notes) { kNotes.Set(engine::detail::Write(notes).ToJson()); }

void DropNote(const std::string& sku) {
    auto notes = Notes();
    if (std::erase_if(notes, [&](const NewPaymentData& note) { return note.itemID == sku; })) SetNotes(notes);
}

// Tables differ from space to space, so nothing else may be asked about an order before this. It comes where
// its product belongs, and where he has ordered it: the event's space sells the subscription, too.
bool IsInRightSpace(const std::string& sku) {
    if (ConfigManager::instance()->configShopBankGoldItem()->GetConfigBySku(sku))
        return true;  // gold is the same everywhere
    if (ProductGrants::IsOfEventSpace(sku) == EventShortTimeController::IsInSpecialSpace()) return true;
    const auto notes = Notes();
    const auto note = std::ranges::find(notes, sku, &NewPaymentData::itemID);
    return note != notes.end() && note->IsSpaceConditionMatched();
}

// ---- Granting

bool IsGranted(const std::string& number) { return IsOneOf(number, kGrantedOrders.Get()); }

void TellOnceWhyItWaits(const StoreOrder& order) {
    const int text = ProductGrants::WhyNot(order.product);
    auto told = kToldOrders.Get();
    if (text == 0 || IsOneOf(order.number, told)) return;
    told.push_back(order.number);
    kToldOrders.Set(told);
    SettingsStore::Flush();
    PaymentController::Fail(text);
}

bool MayGrantNow(const StoreOrder& order) {
    const DSystem& game = *DSystem::instance();
    const bool isOnMap =
        game.gameCurState == GameState::GAME_STATE_MAP && !DMessageBox::instance()->IsMessageBoxShowing();
    if (!game.KeepsRecord() || (!isOnMap && !PaymentController::IsWaitingFor(order.product))) return false;
    if (ProductGrants::CanGive(order.product)) return true;
    TellOnceWhyItWaits(order);
    return false;
}

void BookPurchase(const std::string& sku) {
    DSystem& game = *DSystem::instance();
    DataNetworkTransfer::UserData& user = *game.userData;
    ++user.purchasedCount;
    ++user.lifeIAPCounter;
    user.lasttime_purchased = engine::WallClock::Now().Ticks();
    game.prevPurchased += sku + ";";
    if (const auto* product = ConfigManager::instance()->configSKU()->GetRecordBySKU(sku))
        ++user.boughtSKUIDs[product->id];
}

void GrantOrder(const StoreOrder& order) {
    engine::log::Info("--> iap: order " + order.number + " gives " + order.product);
    Trade{.reason = TradeFeature::ShopIAP}.Make([&] {
        auto granted = kGrantedOrders.Get();
        granted.push_back(order.number);
        kGrantedOrders.Set(granted);
        DropNote(order.product);
        BookPurchase(order.product);
        PaymentController::ApplyPurchase(order.product);
    });
}

// False when it has to wait.
bool Settle(const StoreOrder& order) {
    const bool isNew = !IsGranted(order.number);
    if (isNew) {
        if (!IsInRightSpace(order.product)) return false;
        if (!ProductGrants::Knows(order.product)) {
            engine::log::Warning("--> iap: the content of " + order.product + " is unknown; order " +
                                 order.number + " stays with the store");
            return true;
        }
        if (!MayGrantNow(order)) return false;
        GrantOrder(order);
    }
    const bool isSaved = DSystem::instance()->KeepsRecord() && SettingsStore::Flush();
    if (isSaved && order.state == OrderState::Paid) engine::Store::Current().Confirm(order.number);
    if (isNew) {
        PurchaseReports::Granted(order);
        PaymentController::OnGranted(order.product);
    }
    return isSaved;
}

void SettleWaitingOrders() {
    for (const StoreOrder& order : std::vector(*waitingOrders))
        if (Settle(order))
            std::erase_if(*waitingOrders,
                          [&](const StoreOrder& other) { return other.number == order.number; });
}

}  // namespace

bool StoreOrders::Note(const std::string& sku, SpaceCondition space) {
    DropNote(sku);
    auto notes = Notes();
    notes.push_back({sku, EventShortTimeController::IsInSpecialSpace(), static_cast<int>(space)});
    SetNotes(notes);
    return SettingsStore::Flush();
}

void StoreOrders::Take(const StoreOrder& order) {
    if (order.state == OrderState::Open) PaymentController::OnLeftOpen(order.product);
    if (order.state != OrderState::Paid || IsOneOf(order.number, *waitingOrders, &StoreOrder::number) ||
        Settle(order))
        return;
    engine::log::Info("--> iap: order " + order.number + " waits");
    waitingOrders->push_back(order);
    if (!*retries) *retries = engine::Timer::EveryReal(1, SettleWaitingOrders);
}

int StoreOrders::Restore(const std::vector<StoreOrder>& orders) {
    const auto granted = [] { return static_cast<int>(kGrantedOrders.Get().size()); };
    const int before = granted();
    for (const StoreOrder& order : orders) {
        const ProductType type = ConfigManager::instance()->configSKU()->GetProductType(order.product);
        if (order.state == OrderState::Confirmed && type == ProductType::NonConsumable) Settle(order);
        Take(order);
    }
    return granted() - before;
}

}  // namespace Orvale
