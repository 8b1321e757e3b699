// Deals of the day and of the week. Their days are the device's.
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

constexpr std::array<std::string_view, 4> kDaysDeals{
    PRODUCT("promo.dealoftheday.deal1"), PRODUCT("promo.dealoftheday.deal2"),
    PRODUCT("promo.dealoftheday.deal3"), PRODUCT("promo.dealoftheday.deal4")};
constexpr std::string_view kWeeksDeal = PRODUCT("promo.dealoftheweek");
// What he is used to paying, for each step but the last.
constexpr double kDealBounds[] = {4.99, 9.99, 19.99};
constexpr StoredText kNextDeal{{"next_deal_of_the_day", Space::Normal}};

std::string_view DealStepsFrom(std::string_view deal, int steps) {
    const auto step = std::ranges::find(kDaysDeals, deal) - kDaysDeals.begin() + steps;
    return kDaysDeals[std::clamp<std::ptrdiff_t>(step, 0, kDaysDeals.size() - 1)];
}

}  // namespace

bool PromotionSystem::IsDealOfTheDaySku(std::string_view sku) { return IsOneOf(sku, kDaysDeals); }
bool PromotionSystem::IsDealOfTheWeekSku(std::string_view sku) { return sku == kWeeksDeal; }

std::string PromotionSystem::NextDealOfTheDay() {
    const bool isUnlocked = std::ranges::any_of(
        Dic_PromoPacksUnlocked(), [](const auto& pack) { return IsDealOfTheDaySku(pack.first); });
    if (kNextDeal.Get().empty() && isUnlocked) {
        const double paid = IAPManager::GetAveragePriceOfTheLast3SKU();
        const auto step = std::ranges::count_if(kDealBounds, [&](double bound) { return paid > bound; });
        kNextDeal.Set(kDaysDeals[step]);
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
    constexpr int kWeek = 7;
    const DateTime today = WallClock::Now().Date();
    const int daysSinceMonday = (today.DayOfWeek() + kWeek - 1) % kWeek;
    return today + TimeSpan((kWeek - daysSinceMonday) * TimeSpan::kDay);
}

void PromotionSystem::RenewDeal(PromoPacksData& deal) {
    if (deal.IsLive()) return;
    if (IsDealOfTheDaySku(deal.sku)) deal.date_EndPromo = EndOfToday();
    if (IsDealOfTheWeekSku(deal.sku)) deal.date_EndPromo = MondayNextWeek();
}

void PromotionSystem::ClimbDealOfTheDay() {
    kNextDeal.Set(DealStepsFrom(NextDealOfTheDay(), 1));
    DatePurchaseDealOfTheDay.Set(EndOfToday());
    DealOfTheDayUpDeal.Set("True");
}

// At the start of a run: deals that have ended begin anew, that of the day a step lower when it was not
// bought.
void PromotionSystem::TurnDealOfTheDay() {
    for (const auto& [hidden, latest] : {std::pair(&DatePurchaseDealOfTheDay, EndOfToday()),
                                         std::pair(&DatePurchaseDealOfTheWeek, MondayNextWeek())})
        if (auto until = hidden->Get(); until && LimitEnd(*until, latest)) hidden->Set(until);
    Unlocked& unlocked = *normal.unlocked;
    if (PromoPacksData* week = unlocked.Find(kWeeksDeal); week && !week->IsLive())
        week->date_EndPromo = MondayNextWeek();
    const PromoPacksData* deal = unlocked.Find(NextDealOfTheDay());
    if (!deal || deal->IsLive()) return;
    const bool wasBought = DealOfTheDayUpDeal.Get() == "True";
    if (wasBought && !IsDealOfTheDay(deal->sku)) return;  // it was bought today
    if (!wasBought) kNextDeal.Set(DealStepsFrom(kNextDeal.Get(), -1));
    DealOfTheDayUpDeal.Set("False");
    if (PromoPacksData* next = unlocked.Find(kNextDeal.Get())) next->date_EndPromo = EndOfToday();
}

}  // namespace Orvale
