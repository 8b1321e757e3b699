// The deal of the day and the deal of the week. Their days begin by the device's clock, not by the server's.
#include <algorithm>
#include <array>

#include "core/is_one_of.h"
#include "core/product_name.h"
#include "engine/data/wall_clock.h"
#include "game/helpers/limit_end.h"
#include "shop/iap_manager.h"
#include "shop/promotions/promotion_system.h"

namespace Orvale {

using engine::DateTime, engine::TimeSpan, engine::WallClock;

namespace {

// From the cheapest to the most expensive.
constexpr std::array<std::string_view, 4> kDealsOfTheDay{
    PRODUCT("promo.dealoftheday.deal1"), PRODUCT("promo.dealoftheday.deal2"),
    PRODUCT("promo.dealoftheday.deal3"), PRODUCT("promo.dealoftheday.deal4")};
constexpr std::string_view kDealOfTheWeek = PRODUCT("promo.dealoftheweek");
// The first deal depends on what the player usually pays for a purchase, in dollars. Up to the first price he
// gets the cheapest deal, up to the second price the next one, and so on.
constexpr double kUsualPayments[] = {4.99, 9.99, 19.99};
constexpr StoredText kNextDeal{{"next_deal_of_the_day", Space::Normal}};

// The deal that is `steps` more expensive than `deal`, or cheaper if `steps` is negative.
std::string_view DealStepsFrom(std::string_view deal, int steps) {
    const auto place = std::ranges::find(kDealsOfTheDay, deal) - kDealsOfTheDay.begin() + steps;
    return kDealsOfTheDay[std::clamp<std::ptrdiff_t>(place, 0, kDealsOfTheDay.size() - 1)];
}

}  // namespace

bool PromotionSystem::IsDealOfTheDaySku(std::string_view sku) { return IsOneOf(sku, kDealsOfTheDay); }
bool PromotionSystem::IsDealOfTheWeekSku(std::string_view sku) { return sku == kDealOfTheWeek; }

std::string PromotionSystem::NextDealOfTheDay() {
    const bool isUnlocked = std::ranges::any_of(
        Dic_PromoPacksUnlocked(), [](const auto& pack) { return IsDealOfTheDaySku(pack.first); });
    if (kNextDeal.Get().empty() && isUnlocked) {
        // In spite of its name, this function takes the player's first three purchases.
        const double paid = IAPManager::GetAveragePriceOfTheLast3SKU();
        const auto place = std::ranges::count_if(kUsualPayments, [&](double price) { return paid > price; });
        kNextDeal.Set(kDealsOfTheDay[place]);
    }
    return kNextDeal.Get();
}

bool PromotionSystem::IsDealOfTheDay(std::string_view sku) {
    const auto hiddenUntil = DatePurchaseDealOfTheDay.Get();
    return sku == NextDealOfTheDay() && (!hiddenUntil || WallClock::Now() > *hiddenUntil);
}

bool PromotionSystem::IsDealOfTheWeekOpen() {
    const auto hiddenUntil = DatePurchaseDealOfTheWeek.Get();
    return !hiddenUntil || WallClock::Now() >= *hiddenUntil;
}

DateTime PromotionSystem::EndOfToday() {
    return WallClock::Now().Date() + TimeSpan(TimeSpan::kDay - TimeSpan::kSecond);
}

DateTime PromotionSystem::MondayNextWeek() {
    constexpr int kDaysInWeek = 7;
    const DateTime today = WallClock::Now().Date();
    // DayOfWeek is 0 on Sundays.
    const int daysSinceMonday = (today.DayOfWeek() + kDaysInWeek - 1) % kDaysInWeek;
    return today + TimeSpan((kDaysInWeek - daysSinceMonday) * TimeSpan::kDay);
}

void PromotionSystem::RenewDeal(PromoPacksData& deal) {
    if (deal.IsLive()) return;
    if (IsDealOfTheDaySku(deal.sku)) deal.date_EndPromo = EndOfToday();
    if (IsDealOfTheWeekSku(deal.sku)) deal.date_EndPromo = MondayNextWeek();
}

void PromotionSystem::RaiseDealOfTheDay() {
    kNextDeal.Set(DealStepsFrom(NextDealOfTheDay(), /*steps=*/1));
    DatePurchaseDealOfTheDay.Set(EndOfToday());
    DealOfTheDayUpDeal.Set("True");
}

// Runs once after each start of the game. Deals that have ended begin again. If the player didn't buy the
// previous deal of the day, a cheaper one follows.
void PromotionSystem::StartDealsOfNewDay() {
    // If the device's clock was wrong at a purchase, the stored date can be too late. The deal would then
    // stay hidden for too long, so this corrects the date.
    for (const auto& [hiddenUntil, latest] : {std::pair(&DatePurchaseDealOfTheDay, EndOfToday()),
                                              std::pair(&DatePurchaseDealOfTheWeek, MondayNextWeek())}) {
        auto date = hiddenUntil->Get();
        const bool isCorrected = date && LimitEnd(*date, latest);
        if (isCorrected) hiddenUntil->Set(date);
    }
    Unlocked& unlocked = *normal.unlocked;
    if (PromoPacksData* dealOfTheWeek = unlocked.Find(kDealOfTheWeek)) RenewDeal(*dealOfTheWeek);
    const PromoPacksData* deal = unlocked.Find(NextDealOfTheDay());
    if (!deal || deal->IsLive()) return;
    const bool wasBought = DealOfTheDayUpDeal.Get() == "True";
    // A bought deal stays hidden until the day of the purchase ends.
    const bool wasBoughtToday = wasBought && !IsDealOfTheDay(deal->sku);
    if (wasBoughtToday) return;
    if (!wasBought) kNextDeal.Set(DealStepsFrom(kNextDeal.Get(), /*steps=*/-1));
    DealOfTheDayUpDeal.Set("False");
    if (PromoPacksData* next = unlocked.Find(kNextDeal.Get())) next->date_EndPromo = EndOfToday();
}

}  // namespace Orvale
