/*
 * Works out what a loot box gives, how long it takes, what opening it early costs and which type
 * drops. The config table's rows are read anew at each call, and no state is kept between calls.
 * GetRewards draws cash, gold, one stack of boosts or consumables, and then parts of skins.
 * Without a table or a matching row the answers fall back to null, zero, empty or a silver box.
 */
#include "unused/meta/guns/loot_box_manager.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/guns/config_weapon_skin.h"
#include "engine/core/random.h"
#include "engine/data/wall_clock.h"
#include "game/d_system.h"
#include "guns/gun_skin_manager.h"

namespace Orvale {

DESCRIBE(UILootBox)
DESCRIBE(UILootBoxDetail)

namespace {

constexpr int kMinutesOfADay = 1440;
constexpr std::int64_t kTicksOfAMinute = 600'000'000;

// Without its end; an empty range gives its beginning.
int DrawBelow(int from, int end) { return end > from ? engine::Random::Range(from, end) : from; }

std::vector<ConfigLootBoxRecord*> LootBoxRows() {
    const ConfigLootBox* table = ConfigManager::instance()->configLootBox.Get();
    return table ? table->records : std::vector<ConfigLootBoxRecord*>();
}

// Each skin but the last gets between half and twice its share, and leaves a part for each that follows.
void AddSkinParts(const ConfigLootBoxRecord& box, std::vector<LootBoxGift>& gifts) {
    auto candidates = GunSkinManager::GetListGunSkinCanRandomInLootBox();
    int left = DrawBelow(box.MinNumofSkinPart, box.MaxNumofSkinPart + 1);
    for (int skins = std::min(box.NumofTypeSkinPart, static_cast<int>(candidates.size()));
         skins > 0 && left > 0; --skins) {
        const int share = left / skins;
        // With 10 parts for 3 skins the share is 3, so the first gets 1 to 6; the other limit, 8,
        // would leave one part for each of the two that follow. The last skin takes all that is
        // left. With fewer parts than skins the share is 0 and each draw gives exactly 1.
        const int parts = skins == 1
                              ? left
                              : DrawBelow(std::max(share / 2, 1),
                                          share == 0 ? 2 : std::min(2 * share, left - (skins - 1)) + 1);
        const auto skin = candidates.begin() + DrawBelow(0, static_cast<int>(candidates.size()));
        gifts.push_back({LootBoxGiftType::SkinPart, parts, DSystem::instance()->GetGunID((*skin)->picName),
                         (*skin)->index});
        // Taken out of this local copy so that no entry is drawn twice.
        candidates.erase(skin);
        left -= parts;
    }
}

}  // namespace

const ConfigLootBoxRecord* LootBoxManager::GetLootBoxByType(int type) {
    for (const ConfigLootBoxRecord* row : LootBoxRows())
        if (row->Type == type) return row;
    return nullptr;
}

int LootBoxManager::GetLootBoxTimeWaitingByType(int type) {
    return GetLootBoxByType(type) ? GetLootBoxByType(type)->TimeOpen : 0;
}

std::string LootBoxManager::GetLootBoxStringTimeWaitingByType(int type) {
    const int minutes = GetLootBoxTimeWaitingByType(type);
    const auto part = [](int count, const char* unit) {
        return count > 0 ? std::to_string(count) + unit : "";
    };
    // 1590 minutes give 1D2H30M; parts that are zero are left out, so no wait gives an empty text.
    return part(minutes / kMinutesOfADay, "D") + part(minutes % kMinutesOfADay / 60, "H") +
           part(minutes % 60, "M");
}

int LootBoxManager::GetGoldForceOpenBox(const LootBox& box) {
    const ConfigLootBoxRecord* row = GetLootBoxByType(static_cast<int>(box.Type));
    if (!row) return 0;
    const std::int64_t minutes = box.Status == LootBoxStatus::Waiting
                                     ? (box.TimeOpen - engine::WallClock::Now().Ticks()) / kTicksOfAMinute
                                 : box.Status == LootBoxStatus::Locked ? row->TimeOpen
                                                                       : 0;
    if (minutes <= 0) return 0;
    // Rounds up: 61 minutes at 10 minutes a gold cost 7. A wait with less than a whole minute left
    // has already come out as 0.
    return row->SkipMinsPerGold > 0
               ? static_cast<int>((minutes + row->SkipMinsPerGold - 1) / row->SkipMinsPerGold)
               : 1;
}

int LootBoxManager::DropLootBox() {
    int left = 100;
    for (const ConfigLootBoxRecord* row : LootBoxRows()) {
        // Each row draws from what the rows before it left, so the rates act as percentages: with
        // 50, 30 and 20 the second row wins 30 of the remaining 50. If they add up to less than
        // 100, silver takes the rest.
        if (DrawBelow(0, left) < row->DropRate) return row->Type;
        left -= row->DropRate;
    }
    return static_cast<int>(LootBoxType::Silver);
}

std::vector<LootBoxGift> LootBoxManager::GetRewards(int boxtype) {
    const ConfigLootBoxRecord* box = GetLootBoxByType(boxtype);
    if (!box) return {};
    std::vector<LootBoxGift> gifts;
    // Equal bounds are paid as they stand; otherwise the draw is cut down to whole hundreds, as
    // 1,250 to 1,200.
    gifts.push_back({LootBoxGiftType::Cash, box->MinCash == box->MaxCash
                                                ? box->MinCash
                                                : DrawBelow(box->MinCash, box->MaxCash) / 100 * 100});
    gifts.push_back({LootBoxGiftType::Gold, DrawBelow(box->MinGold, box->MaxGold + 1)});
    const bool isBoost = DrawBelow(0, 100) < box->RateBoost;
    const int amount = isBoost ? DrawBelow(box->MinBoost, box->MaxBoost + 1)
                               : DrawBelow(box->MinConsumable, box->MaxConsumable + 1);
    // The id counts within the kind's own enum: 0 to 2 for a boost, 0 or 1 for a consumable.
    gifts.push_back({isBoost ? LootBoxGiftType::Boost : LootBoxGiftType::Consumable, amount,
                     DrawBelow(0, isBoost ? 3 : 2)});
    AddSkinParts(*box, gifts);
    return gifts;
}

}  // namespace Orvale
