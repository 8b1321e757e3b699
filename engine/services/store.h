#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/describe.h"
#include "engine/core/event.h"
#include "engine/data/date_time.h"
#include "engine/services/service.h"

namespace engine {

struct StoreProduct {
    // A Consumable can be bought again and again, a NonConsumable only once.
    enum class Kind { Consumable, NonConsumable, Subscription };

    std::string id;
    std::function<std::string()> name;  // in the language that the player has chosen now
    Kind kind = Kind::Consumable;
    double price = 0;
    std::string currency = "USD";  // the ISO code of the currency
    bool hasTrial = false;         // whether the subscription's first period costs this player nothing
};

// Open: the player hasn't paid yet, for example because he pays later with cash in a shop. Paid: the game
// still has to give him what he bought. Confirmed: the player has it.
DESCRIBED_ENUM(OrderState, int, Open = 0, Paid = 1, Confirmed = 2)

struct StoreOrder {
    DESCRIBED_RECORD()
    std::string number;   // no other order has the same
    std::string product;  // the product's id
    std::string receipt;  // a secret by which a server can check the order
    OrderState state = OrderState::Open;
    std::optional<DateTime> ends;  // when a subscription ends, in UTC; empty for other products
};

// Why the store has not sold a product. The test store below uses only some of these reasons.
DESCRIBED_ENUM(PurchaseFailure, int, PurchasingUnavailable = 0, ExistingPurchasePending = 1,
               ProductUnavailable = 2, SignatureInvalid = 3, UserCancelled = 4, PaymentDeclined = 5,
               DuplicateTransaction = 6, ValidationFailure = 7, StoreNotConnected = 8, PurchaseMissing = 9,
               Unknown = 10)

// How the test store ends the next purchases. Ask lets the player choose on a sheet. LeftOpen makes an order
// that is not paid yet. RefusedThenBought reports a failure and the paid order after it. NoAnswer reports
// nothing.
DESCRIBED_ENUM(TestPurchase, int, Ask, Bought, Cancelled, Declined, LeftOpen, RefusedThenBought, NoAnswer)

// Sells products for real money. The store keeps an order until the game confirms that the player has what he
// bought. So no order is lost when the game's process ends in between. The store may report an order late,
// twice or in a later run. To give each product once, compare the orders' numbers.
//
// This class is a test store. It charges nothing, and keeps its orders in a file beside the save.
class Store : public Service<Store> {
    DESCRIBED_RECORD()
public:
    // `wanted` lists all that the game sells. `onEnd` hears whether anything can be bought now.
    virtual void Connect(std::vector<StoreProduct> wanted, std::function<void(bool)> onEnd);
    // The product with its price for this player, or nullptr if the store doesn't know the product.
    virtual const StoreProduct* Find(std::string_view product) const;
    virtual void Buy(const std::string& product);     // `ordered` or `refused` reports the result
    virtual void Confirm(const std::string& number);  // the player has what he bought with this order
    // Gives all orders that are not confirmed. It also gives the confirmed orders of subscriptions, and of
    // products that can be bought only once.
    virtual void AskForOrders(std::function<void(std::vector<StoreOrder>)> onAnswer);

    Event<const StoreOrder&> ordered;                    // an order was made, which can be open or paid
    Event<const std::string&, PurchaseFailure> refused;  // the product was not sold

    // ---- For tests and scripts
    void Deliver(const std::string& product);  // makes a paid order without a call of Buy
    void PayOpenOrders();
    void UseCurrency(const std::string& code);  // the numbers of the prices stay the same
    std::vector<StoreOrder>& Orders();
    void SaveOrders();  // call this after changes to Orders()

    TestPurchase outcome = TestPurchase::Ask;
    float delay = 0.3f;  // real seconds until an answer
    bool isReachable = true;
    int subscriptionDays = 7;  // how long each order of a subscription lasts
    Event<> kept;              // raised when the orders have been written to their file

    static constexpr const char* kTestOrders = "test_store.json";  // the file of the orders

private:
    void Later(std::function<void(Store&)> action);  // runs the action after `delay` seconds
    StoreOrder& Add(const std::string& product, OrderState state);
    void End(const std::string& product, TestPurchase how);  // reports the result of a purchase

    std::vector<StoreProduct> products;
    std::optional<std::vector<StoreOrder>> orders;  // empty until Orders() reads the file
    int made = 0;                                   // the number of orders that were made in this run
};

}  // namespace engine
