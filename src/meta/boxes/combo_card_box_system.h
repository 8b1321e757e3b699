#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/singleton_mono.h"
#include "game/save/stored_value.h"
#include "meta/boxes/box_item_data.h"

namespace Orvale {

struct PackBoughtByDayData {
    DESCRIBED_RECORD()
    std::string sku;
    int boughtDayCount = 0, notBoughtDayCount = 0;
};

// The pack of boxes that is offered on a day on which the player has opened a better box in the store. Seven
// packs form a ladder: buying one moves him up, passing it by moves him down.
class ComboCardBoxSystem : public SingletonMono<ComboCardBoxSystem> {
    DESCRIBED(SingletonMono)
public:
    static constexpr int PAID_USER_LOWEST_PACK_INDEX = 2;
    static constexpr StoredInt OpenedBoxInBankToday{{"opened_box_in_bank_today", Space::Normal}};
    static constexpr StoredInt InitedComboCardBoxToday{{"inited_combo_card_box_today", Space::Normal}};
    static constexpr StoredInt BoughtComboCardBoxPackToday{
        {"bought_combo_card_box_pack_today", Space::Normal}};
    static constexpr StoredInt BoughtComboCardBoxPackLastTime{
        {"bought_combo_card_box_pack_last_time", Space::Normal}};
    static constexpr StoredText TodayComboCardBoxPack{{"today_combo_card_box_pack", Space::Normal}};
    static constexpr StoredText LastTimeComboCardBoxPack{{"last_time_combo_card_box_pack", Space::Normal}};

    // ---- The offer
    static void CheckActivatePack();
    static void ResetNewDay();
    static bool IsComboCardBoxSku(std::string_view sku);
    static engine::DateTime EndOfTodaysPack();  // of every pack that holds for a day
    static std::string GetPackFromPool();
    static std::string GetNextPackInPool(const std::string& sku);
    static std::string GetPreviousPackInPool(const std::string& sku);
    static std::vector<PackBoughtByDayData> PackBoughtByDayDatas();
    static void SavePackBoughtByDayDatas(const std::vector<PackBoughtByDayData>& packs);

    // ---- The boxes of a bought pack. They are owed: the map opens those that are left.
    // Inside the purchase's trade. They open one after another, once the pack's popup has closed.
    void OpenComboBox(const std::vector<int>& boxIds, BoxEarnLocation location);
    static void SetOpeningBoxes(const std::vector<int>& boxIds);  // after those that are still owed
    static bool SetOpenedBox(int boxId);                          // false when it is not owed
    static std::vector<int> OpeningBoxes();

private:
    engine::Routine<> OpenInTurn(BoxEarnLocation location);

    engine::RoutineHandle opening;
};

}  // namespace Orvale
