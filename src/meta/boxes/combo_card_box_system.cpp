#include "meta/boxes/combo_card_box_system.h"

#include <algorithm>
#include <array>

#include "config/config_manager.h"
#include "config/tables/shop/config_sku.h"
#include "core/product_name.h"
#include "engine/data/settings_store.h"
#include "engine/data/wall_clock.h"
#include "game/d_system.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "meta/boxes/owed_prizes.h"
#include "shop/promotions/promotion_system.h"
#include "ui/gui_manager.h"
#include "ui/screens/wrappers/popups.h"

namespace Orvale {

using namespace engine;

DESCRIBE(PackBoughtByDayData, sku, boughtDayCount, notBoughtDayCount)
DESCRIBE(ComboCardBoxSystem)

namespace {

constexpr std::string_view kComboSku = PRODUCT("promo.box.combo");
// US cents, for each step of the ladder.
constexpr std::array kComboPrices{99, 249, 499, 749, 999, 1499, 1999};
constexpr int kComboPacks = static_cast<int>(kComboPrices.size());
constexpr StoredJson<std::vector<PackBoughtByDayData>> kPackDays{
    {{"combo_card_box_pack_bought_by_day_data", Space::Normal}}};
constexpr StoredJson<std::vector<int>> kOpeningBoxes{{{"combo_card_box_pack_opening_boxes", Space::Normal}}};
constexpr int kNoCheat = -1;
constexpr StoredInt kCheatPackMinutes{{"cheatComboCardBoxPackLimitedTime", Space::Normal},
                                      /*missing=*/kNoCheat};

// Steps begin with 0, and the names of the packs with 1.
std::string PackOnStep(int step) { return std::string(kComboSku) + std::to_string(step + 1); }

// -1 for a pack that is not on the ladder.
int StepOfPack(const std::string& sku) {
    for (int step = 0; step < kComboPacks; ++step)
        if (PackOnStep(step) == sku) return step;
    return -1;
}

}  // namespace

// ---- The offer

bool ComboCardBoxSystem::IsComboCardBoxSku(std::string_view sku) { return sku.starts_with(kComboSku); }

// One minute before midnight. Testers can let packs end sooner.
DateTime ComboCardBoxSystem::EndOfTodaysPack() {
    if (DSystem::instance()->isUseCheat && kCheatPackMinutes.Get() >= 0)
        return WallClock::Now() + TimeSpan::FromMinutes(kCheatPackMinutes.Get());
    return WallClock::Now().Date() + TimeSpan(TimeSpan::kDay - TimeSpan::kMinute);
}

void ComboCardBoxSystem::CheckActivatePack() {
    if (!OpenedBoxInBankToday.Get() || InitedComboCardBoxToday.Get()) return;
    // If no pack was ever offered, the first one depends on what the player has bought before.
    const std::string last = LastTimeComboCardBoxPack.Get();
    const std::string pack = TodayComboCardBoxPack.Get().empty()    ? GetPackFromPool()
                             : BoughtComboCardBoxPackLastTime.Get() ? GetNextPackInPool(last)
                                                                    : GetPreviousPackInPool(last);
    TodayComboCardBoxPack.Set(pack);
    PromotionSystem& promotions = *PromotionSystem::instance();
    if (PromoPacksData* unlocked = promotions.Dic_PromoPacksUnlocked().Find(pack))
        unlocked->date_EndPromo = EndOfTodaysPack();
    InitedComboCardBoxToday.Set(true);
    promotions.ForceShowNextTimeWorldMapPromoPacks.push_back(pack);
}

// The player's first pack. If he has bought something before, the pack costs at least as much as his last
// three purchases did on average.
std::string ComboCardBoxSystem::GetPackFromPool() {
    const std::vector<std::string> bought = DSystem::instance()->GetPrevPurchasedArr();
    if (!DSystem::instance()->IsPaidUser() || bought.empty()) return PackOnStep(PAID_USER_LOWEST_PACK_INDEX);
    constexpr std::size_t kCountedPurchases = 3;
    const std::size_t counted = std::min(bought.size(), kCountedPurchases);
    float sum = 0;
    for (std::size_t i = bought.size() - counted; i < bought.size(); ++i)
        sum += static_cast<float>(ConfigManager::instance()->configSKU()->GetDefaultPrice(bought[i]));
    int step = PAID_USER_LOWEST_PACK_INDEX;
    while (step < kComboPacks - 1 &&
           static_cast<float>(kComboPrices[step]) < sum / static_cast<float>(counted))
        ++step;
    return PackOnStep(step);
}

std::string ComboCardBoxSystem::GetNextPackInPool(const std::string& sku) {
    return PackOnStep(std::clamp(StepOfPack(sku) + 1, PAID_USER_LOWEST_PACK_INDEX, kComboPacks - 1));
}

// One step down. Players who have paid for something before never get less than the third pack. Other players
// get the second pack after they have not bought the third one on 2 days, and the first pack after they have
// not bought the second one on 3 days.
std::string ComboCardBoxSystem::GetPreviousPackInPool(const std::string& sku) {
    const int step = StepOfPack(sku);
    if (DSystem::instance()->IsPaidUser() || step > PAID_USER_LOWEST_PACK_INDEX)
        return PackOnStep(std::max(step - 1, PAID_USER_LOWEST_PACK_INDEX));
    const auto packs = PackBoughtByDayDatas();
    const auto pack = std::ranges::find(packs, sku, &PackBoughtByDayData::sku);
    const int daysToFall = step == PAID_USER_LOWEST_PACK_INDEX ? 2 : 3;
    const bool falls = step >= 1 && pack != packs.end() && pack->notBoughtDayCount >= daysToFall;
    return falls ? PackOnStep(step - 1) : sku;
}

// Notes whether the player bought the last pack, if there was one. The next pack depends on this.
void ComboCardBoxSystem::ResetNewDay() {
    if (InitedComboCardBoxToday.Get()) {
        auto packs = PackBoughtByDayDatas();
        const auto pack = std::ranges::find(packs, TodayComboCardBoxPack.Get(), &PackBoughtByDayData::sku);
        if (pack != packs.end()) {
            int& days = BoughtComboCardBoxPackToday.Get() ? pack->boughtDayCount : pack->notBoughtDayCount;
            ++days;
        }
        SavePackBoughtByDayDatas(packs);
        BoughtComboCardBoxPackLastTime.Set(BoughtComboCardBoxPackToday.Get());
        LastTimeComboCardBoxPack.Set(TodayComboCardBoxPack.Get());
    }
    for (const StoredInt& flag : {OpenedBoxInBankToday, InitedComboCardBoxToday, BoughtComboCardBoxPackToday})
        flag.Set(false);
}

std::vector<PackBoughtByDayData> ComboCardBoxSystem::PackBoughtByDayDatas() {
    std::vector<PackBoughtByDayData> packs = kPackDays.Get();
    if (!packs.empty()) return packs;
    for (int step = 0; step < kComboPacks; ++step) packs.push_back({PackOnStep(step)});
    return packs;
}

void ComboCardBoxSystem::SavePackBoughtByDayDatas(const std::vector<PackBoughtByDayData>& packs) {
    kPackDays.Set(packs);
}

// ---- The boxes

std::vector<int> ComboCardBoxSystem::OpeningBoxes() {
    // While the player is in the Outbreak event, no box opens. The boxes wait until he is back in the normal
    // game.
    return EventShortTimeController::IsInSpecialSpace() ? std::vector<int>() : kOpeningBoxes.Get();
}

// In spite of its name, this adds to the list.
void ComboCardBoxSystem::SetOpeningBoxes(const std::vector<int>& boxIds) {
    std::vector<int> boxes = kOpeningBoxes.Get();
    boxes.insert(boxes.end(), boxIds.begin(), boxIds.end());
    kOpeningBoxes.Set(boxes);
    SettingsStore::Flush();
}

bool ComboCardBoxSystem::SetOpenedBox(int boxId) {
    std::vector<int> boxes = OpeningBoxes();
    const auto box = std::ranges::find(boxes, boxId);
    if (box == boxes.end()) return false;
    boxes.erase(box);
    kOpeningBoxes.Set(boxes);
    return true;
}

void ComboCardBoxSystem::OpenComboBox(const std::vector<int>& boxIds, BoxEarnLocation location) {
    SetOpeningBoxes(boxIds);
    if (!opening.IsRunning()) opening = StartRoutine(OpenInTurn(location));
}

// Opens a box whenever the popups of the pack and of the last box are closed.
Routine<> ComboCardBoxSystem::OpenInTurn(BoxEarnLocation location) {
    for (;;) {
        co_await NextFrame();
        co_await Until([] {
            return !GUIManager::instance()->IsLastestView(Popup_PromotionPackView::DescribedType()) &&
                   !Popup_BoxGachaView::Live();
        });
        if (OpeningBoxes().empty()) co_return;
        OwedPrizes::HandOver(
            {.kind = Prize::Kind::PackBox, .id = OpeningBoxes().front(), .location = location});
    }
}

}  // namespace Orvale
