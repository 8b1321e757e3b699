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
    enum class Kind { Consumable, NonConsumable, Subscription };

    std::string id;
    std::function<std::string()> name;  // in the language of now
    Kind kind = Kind::Consumable;
    double price = 0;
    std::string currency = "USD";  // its ISO code
    bool hasTrial = false;         // the first time of a subscription costs this player nothing
};

// Open: the player hasn't paid yet, as with cash at a counter. Paid: he waits for his goods. Confirmed: he
// has them.
DESCRIBED_ENUM(OrderState, int, Open = 0, Paid = 1, Confirmed = 2)

struct StoreOrder {
    DESCRIBED_RECORD()
    std::string number;  // never used twice
    std::string product;
    std::string receipt;  // for services that check it; a secret
    OrderState state = OrderState::Open;
    std::optional<DateTime> ends;  // of a subscription, UTC
};

DESCRIBED_ENUM(PurchaseFailure, int, PurchasingUnavailable = 0, ExistingPurchasePending = 1,
               ProductUnavailable = 2, SignatureInvalid = 3, UserCancelled = 4, PaymentDeclined = 5,
               DuplicateTransaction = 6, ValidationFailure = 7, StoreNotConnected = 8, PurchaseMissing = 9,
               Unknown = 10)

// How the test store ends the next purchases. Ask: as the player says on its sheet.
DESCRIBED_ENUM(TestPurchase, int, Ask, Bought, Cancelled, Declined, LeftOpen, RefusedThenBought, NoAnswer)

// Sells for real money. An order stays with the store until the game confirms that the player has his goods;
// so none is lost when the game is killed. Anything may be told late, twice or in a later run: who hands out
// goods goes by the order's number.
//
// Locally this is a test store. Nothing is charged, and its orders lie in a file of their own beside the
// save.
class Store : public Service<Store> {
    DESCRIBED_RECORD()
public:
    // With everything that the game sells. Answers whether anything can be bought now.
    virtual void Connect(std::vector<StoreProduct> wanted, std::function<void(bool)> onEnd);
    virtual const StoreProduct* Find(std::string_view product) const;  // as it costs this player
    virtual void Buy(const std::string& product);                      // `ordered` or `refused` tells the end
    virtual void Confirm(const std::string& number);
    // All that are not confirmed, and of the others what lasts: things bought once, and subscriptions.
    virtual void AskForOrders(std::function<void(std::vector<StoreOrder>)> onAnswer);

    Event<const StoreOrder&> ordered;  // open or paid
    Event<const std::string&, PurchaseFailure> refused;

    // ---- For tests and scripts
    void Deliver(const std::string& product);  // a paid order that nobody here has started
    void PayOpenOrders();
    void UseCurrency(const std::string& code);
    std::vector<StoreOrder>& Orders();
    void SaveOrders();  // after changing them

    TestPurchase outcome = TestPurchase::Ask;
    float delay = 0.3f;  // real seconds until an answer
    bool isReachable = true;
    int subscriptionDays = 7;
    Event<> kept;  // the orders are on disk

    static constexpr const char* kTestOrders = "test_store.json";

private:
    void Later(std::function<void(Store&)> action);
    StoreOrder& Add(const std::string& product, OrderState state);
    void End(const std::string& product, TestPurchase how);

    std::vector<StoreProduct> products;
    std::optional<std::vector<StoreOrder>> orders;  // once they are read
    int made = 0;
};

}  // namespace engine
