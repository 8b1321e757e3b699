#include "engine/services/store.h"

#include <algorithm>

#include "engine/core/timer.h"
#include "engine/data/user_files.h"
#include "engine/data/wall_clock.h"
#include "engine/host/script_target.h"
#include "engine/services/test_store_sheet.h"
#include "engine/text/format.h"

namespace engine {

DESCRIBE(StoreOrder, number, product, receipt, state, ends)
DESCRIBE(Store, outcome, delay, isReachable, subscriptionDays, Deliver, PayOpenOrders, UseCurrency)
// Scripts can use the members in the service's DESCRIBE list.
static const ScriptTarget storeInScripts([] { return &Store::Current(); });

void Store::Later(std::function<void(Store&)> action) {
    Timer::AfterReal(delay, [action = std::move(action)] { action(Current()); });
}

// ---- Products

void Store::Connect(std::vector<StoreProduct> wanted, std::function<void(bool)> onEnd) {
    products = std::move(wanted);
    for (StoreProduct& product : products) {
        const bool isSubscription = product.kind == StoreProduct::Kind::Subscription;
        // The trial is for players who have never ordered this subscription.
        product.hasTrial =
            isSubscription && std::ranges::count(Orders(), product.id, &StoreOrder::product) == 0;
    }
    Later([onEnd = std::move(onEnd)](Store& self) { onEnd(self.isReachable); });
}

const StoreProduct* Store::Find(std::string_view product) const {
    const auto found = std::ranges::find(products, product, &StoreProduct::id);
    return found == products.end() ? nullptr : &*found;
}

void Store::UseCurrency(const std::string& code) {
    for (StoreProduct& product : products) product.currency = code;
}

// ---- Purchases

void Store::Buy(const std::string& product) {
    Later([product](Store& self) {
        const auto isLeftOpen = [&](const StoreOrder& order) {
            return order.product == product && order.state == OrderState::Open;
        };
        if (!self.isReachable) return self.refused(product, PurchaseFailure::StoreNotConnected);
        if (!self.Find(product)) return self.refused(product, PurchaseFailure::ProductUnavailable);
        if (std::ranges::any_of(self.Orders(), isLeftOpen))
            return self.refused(product, PurchaseFailure::ExistingPurchasePending);
        if (self.outcome != TestPurchase::Ask) return self.End(product, self.outcome);
        TestStoreSheet::Show(*self.Find(product), [product](bool buys) {
            Current().End(product, buys ? TestPurchase::Bought : TestPurchase::Cancelled);
        });
    });
}

// TestPurchase::NoAnswer reports nothing, so it has no line here. The handlers of `ordered` get a copy of the
// order, because they may call Confirm, which can remove the order from the list.
void Store::End(const std::string& product, TestPurchase how) {
    if (how == TestPurchase::Cancelled) refused(product, PurchaseFailure::UserCancelled);
    if (how == TestPurchase::Declined) refused(product, PurchaseFailure::PaymentDeclined);
    if (how == TestPurchase::RefusedThenBought) refused(product, PurchaseFailure::Unknown);
    if (how == TestPurchase::Bought || how == TestPurchase::RefusedThenBought)
        ordered(StoreOrder(Add(product, OrderState::Paid)));
    if (how == TestPurchase::LeftOpen) ordered(StoreOrder(Add(product, OrderState::Open)));
}

void Store::Deliver(const std::string& product) { ordered(StoreOrder(Add(product, OrderState::Paid))); }

// ---- Orders

std::vector<StoreOrder>& Store::Orders() {
    if (!orders) {
        orders.emplace();
        if (const auto text = UserFiles::Read(kTestOrders))
            detail::Read(*orders, Value::ParseJson(*text), /*finder=*/nullptr);
    }
    return *orders;
}

void Store::SaveOrders() {
    UserFiles::Write(kTestOrders, detail::Write(Orders()).ToJson());
    kept();
}

StoreOrder& Store::Add(const std::string& product, OrderState state) {
    const DateTime now = WallClock::UtcNow();
    StoreOrder& order = Orders().emplace_back();
    order.number = Format("TEST-{0}", now.Ticks() + made);  // `made` tells orders of the same moment apart
    ++made;
    order.product = product;
    order.receipt = "receipt of " + order.number;
    order.state = state;
    const StoreProduct* sold = Find(product);
    if (sold && sold->kind == StoreProduct::Kind::Subscription)
        order.ends = now + TimeSpan::FromDays(subscriptionDays);
    SaveOrders();
    return order;
}

void Store::PayOpenOrders() {
    std::vector<StoreOrder> paid;
    for (StoreOrder& order : Orders())
        if (order.state == OrderState::Open) {
            order.state = OrderState::Paid;
            paid.push_back(order);
        }
    SaveOrders();
    for (const StoreOrder& order : paid) ordered(order);
}

void Store::Confirm(const std::string& number) {
    const auto order = std::ranges::find(Orders(), number, &StoreOrder::number);
    if (order == Orders().end()) return;
    const StoreProduct* sold = Find(order->product);
    order->state = OrderState::Confirmed;
    const bool lasts = sold && sold->kind != StoreProduct::Kind::Consumable;  // AskForOrders still gives it
    if (!lasts) Orders().erase(order);
    SaveOrders();
}

void Store::AskForOrders(std::function<void(std::vector<StoreOrder>)> onAnswer) {
    Later([onAnswer = std::move(onAnswer)](Store& self) { onAnswer(self.Orders()); });
}

}  // namespace engine
