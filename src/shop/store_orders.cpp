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

// A saved note about a purchase that has begun. It says where the player can receive the product.
struct NewPaymentData {
    DESCRIBED_RECORD()
    std::string itemID;           // the product's id
    bool isSpecialSpace = false;  // the player bought the product in the Outbreak
    int spaceCondition = 0;       // a SpaceCondition, stored as a number

    // Whether the player is now where he can receive the product.
    bool IsSpaceConditionMatched() const {
        if (isSpecialSpace != EventShortTimeController::IsInSpecialSpace()) return false;
        const bool needsLiveEvents =
            static_cast<SpaceCondition>(spaceCondition) == SpaceCondition::Normal_EventLiveOps;
        return !needsLiveEvents || (!isSpecialSpace && EventLiveOpsController::Instance);
    }
};
DESCRIBE(NewPaymentData, itemID, isSpecialSpace, spaceCondition)

namespace {

constexpr StoredText kNotes{{"NewPaymentData", Space::Normal}};
// Two lists with the numbers of orders: those whose goods the player has received, and those for which a
// message has told him why they have to wait.
constexpr StoredJson<std::vector<std::string>> kGrantedOrders{{{"granted_orders", Space::Normal}}},
    kToldOrders{{{"told_orders", Space::Normal}}};
engine::PerRun<std::vector<StoreOrder>> waitingOrders;
engine::PerRun<engine::Subscription> retries;  // the timer that tries the waiting orders again

// ---- Notes about purchases that have begun. They are stored as a list with one note for each product. Older
// versions of the game stored only the latest note, and no list.

std::vector<NewPaymentData> Notes() {
    std::vector<NewPaymentData> notes;
    const bool isRead = kNotes.ReadJson([&](const engine::Value& stored) {
        const engine::Value list = stored.IsList() ? stored : engine::Value(engine::Value::List{stored});
        engine::detail::Read(notes, list, /*finder=*/nullptr);  // notes contain no references to find
    });
    return isRead ? notes : std::vector<NewPaymentData>();
}

void SetNotes(const std::vector<NewPaymentData>& notes) { kNotes.Set(engine::detail::Write(notes).ToJson()); }

void DropNote(const std::string& sku) {
    auto notes = Notes();
    const auto dropped = std::erase_if(notes, [&](const NewPaymentData& note) { return note.itemID == sku; });
    if (dropped > 0) SetNotes(notes);
}

// Whether the player is in the game (the normal one or the Outbreak) in which he can receive the product.
// That is the game to which the product belongs, or the one in which he bought it: the Outbreak also sells
// the subscription, which belongs to the normal game.
//
// This has to be checked before anything else about an order, because the Outbreak has tables of its own. In
// the wrong game, the product would seem to be unknown.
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

// Tells the player once for each order why he has to wait, if there is a reason to tell (see
// ProductGrants::WhyNot). The message also ends the purchase.
void TellOnceWhyItWaits(const StoreOrder& order) {
    const int text = ProductGrants::WhyNot(order.product);
    auto told = kToldOrders.Get();
    if (text == 0 || IsOneOf(order.number, told)) return;
    told.push_back(order.number);
    kToldOrders.Set(told);
    SettingsStore::Flush();  // writes to the disk
    PaymentController::Fail(text);
}

bool MayGrantNow(const StoreOrder& order) {
    const DSystem& game = *DSystem::instance();
    const bool isFreeOnMap =
        game.gameCurState == GameState::GAME_STATE_MAP && !DMessageBox::instance()->IsMessageBoxShowing();
    // A player who waits for his purchase gets it anywhere. Other orders wait until he is on the map and has
    // no message to read.
    const bool isGoodMoment = isFreeOnMap || PaymentController::IsWaitingFor(order.product);
    if (!game.KeepsRecord() || !isGoodMoment) return false;  // without KeepsRecord, nothing can be saved now
    if (ProductGrants::CanGive(order.product)) return true;
    TellOnceWhyItWaits(order);
    return false;
}

// Counts the purchase in the player's saved data.
void BookPurchase(const std::string& sku) {
    DSystem& game = *DSystem::instance();
    DataNetworkTransfer::UserData& user = *game.userData;
    ++user.purchasedCount;
    ++user.lifeIAPCounter;  // only the purchases with this install of the game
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

// Gives the player the goods, unless he has them already, and confirms the order to the store. Returns false
// if the order has to be tried again.
bool Settle(const StoreOrder& order) {
    const bool isNew = !IsGranted(order.number);
    if (isNew) {
        if (!IsInRightSpace(order.product)) return false;
        if (!ProductGrants::Knows(order.product)) {
            engine::log::Warning("--> iap: the content of " + order.product + " is unknown; order " +
                                 order.number + " stays with the store");
            return true;  // another try in this run would be of no use
        }
        if (!MayGrantNow(order)) return false;
        GrantOrder(order);
    }
    // If the goods could not be written to the disk, the order stays unconfirmed. The next try then doesn't
    // give the goods again, but only saves them and confirms the order.
    const bool isSaved = DSystem::instance()->KeepsRecord() && SettingsStore::Flush();
    if (isSaved && order.state == OrderState::Paid) engine::Store::Current().Confirm(order.number);
    if (isNew) {
        PurchaseReports::Granted(order);
        PaymentController::OnGranted(order.product);
    }
    return isSaved;
}

void SettleWaitingOrders() {
    const std::vector<StoreOrder> orders = *waitingOrders;  // a copy, because the loop changes the list
    for (const StoreOrder& order : orders) {
        const bool isSettled = Settle(order);
        if (!isSettled) continue;
        std::erase_if(*waitingOrders, [&](const StoreOrder& other) { return other.number == order.number; });
    }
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
    const bool isWaitingAlready = IsOneOf(order.number, *waitingOrders, &StoreOrder::number);
    if (order.state != OrderState::Paid || isWaitingAlready) return;
    const bool isSettled = Settle(order);
    if (isSettled) return;
    engine::log::Info("--> iap: order " + order.number + " waits");
    waitingOrders->push_back(order);
    constexpr float kBetweenTries = 1;  // seconds
    if (!*retries) *retries = engine::Timer::EveryReal(kBetweenTries, SettleWaitingOrders);
}

int StoreOrders::Restore(const std::vector<StoreOrder>& orders) {
    const auto countGranted = [] { return static_cast<int>(kGrantedOrders.Get().size()); };
    const int before = countGranted();
    for (const StoreOrder& order : orders) {
        // Take ignores confirmed orders. But if the product can be bought only once ("non-consumable"), the
        // player may have received it on another device, and needs it here, too.
        const ProductType type = ConfigManager::instance()->configSKU()->GetProductType(order.product);
        if (order.state == OrderState::Confirmed && type == ProductType::NonConsumable) Settle(order);
        Take(order);
    }
    return countGranted() - before;
}

}  // namespace Orvale
