#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/singleton_mono.h"
#include "game/save/stored_value.h"
#include "meta/boxes/box_item_data.h"

namespace Orvale {

// On how many days the player was offered this pack and bought it, and on how many he didn't.
struct PackBoughtByDayData {
    DESCRIBED_RECORD()
    std::string sku;  // the pack's name in the platform's store
    int boughtDayCount = 0, notBoughtDayCount = 0;
};

// A pack of boxes for real money. The game offers it on a day on which the player has opened an upper,
// premium or ultra box in the shop. There are seven packs, the cheapest first, like the steps of a ladder.
// If the player buys the pack of a day, the next pack is one step higher. Otherwise it can be one step lower.
// There are no such packs in the Outbreak event.
class ComboCardBoxSystem : public SingletonMono<ComboCardBoxSystem> {
    DESCRIBED(SingletonMono)
public:
    // The third pack is the first offer for most players, and the lowest for those who have paid for
    // something before.
    static constexpr int PAID_USER_LOWEST_PACK_INDEX = 2;

    // Flags (1 or 0), and names of packs. "Bank" is the shop. "Inited" means that today's pack has been
    // chosen. "LastTime" stands for the last day on which there was a pack.
    static constexpr StoredInt OpenedBoxInBankToday{{"opened_box_in_bank_today", Space::Normal}};
    static constexpr StoredInt InitedComboCardBoxToday{{"inited_combo_card_box_today", Space::Normal}};
    static constexpr StoredInt BoughtComboCardBoxPackToday{
        {"bought_combo_card_box_pack_today", Space::Normal}};
    static constexpr StoredInt BoughtComboCardBoxPackLastTime{
        {"bought_combo_card_box_pack_last_time", Space::Normal}};
    static constexpr StoredText TodayComboCardBoxPack{{"today_combo_card_box_pack", Space::Normal}};
    static constexpr StoredText LastTimeComboCardBoxPack{{"last_time_combo_card_box_pack", Space::Normal}};

    // ---- The offer
    static void CheckActivatePack();  // chooses today's pack, if there is to be one
    static void ResetNewDay();        // ends the day of a pack; called when a new day begins
    static bool IsComboCardBoxSku(std::string_view sku);
    static engine::DateTime EndOfTodaysPack();  // also the end of other packs that are offered for a day
    static std::string GetPackFromPool();       // the first pack that this player is offered
    static std::string GetNextPackInPool(const std::string& sku);  // the pack one step higher
    // The pack one step lower, or the same pack.
    static std::string GetPreviousPackInPool(const std::string& sku);
    static std::vector<PackBoughtByDayData> PackBoughtByDayDatas();  // an entry for each pack
    static void SavePackBoughtByDayDatas(const std::vector<PackBoughtByDayData>& packs);

    // ---- The boxes of a bought pack. A saved list contains those that are still to be opened. If the game
    // ends before all are open, the map opens the rest next time (see OwedPrizes).

    // Call this inside the purchase's trade. When the pack's popup has closed, the boxes open one after
    // another.
    void OpenComboBox(const std::vector<int>& boxIds, BoxEarnLocation location);
    static void SetOpeningBoxes(const std::vector<int>& boxIds);  // adds boxes to the end of the list
    static bool SetOpenedBox(int boxId);     // takes a box off the list; false if it is not there
    static std::vector<int> OpeningBoxes();  // the list; empty while the player is in the Outbreak event

private:
    engine::Routine<> OpenInTurn(BoxEarnLocation location);

    engine::RoutineHandle opening;
};

}  // namespace Orvale
