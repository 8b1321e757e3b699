#include "meta/skins/skin_collection_controller.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/guns/config_skin_collection.h"
#include "config/tables/shop/config_skin_for_sale.h"
#include "core/is_one_of.h"
#include "engine/data/settings_store.h"
#include "engine/scene/scene_object.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/save/save_text.h"
#include "game/trade.h"
#include "guns/gun_system.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "meta/power/power_calculate.h"
#include "services/analytics/appsflyer_event_tracking.h"

namespace Orvale {

DESCRIBE(SkinCollectionController, TotalBonus)

namespace {

const ConfigSkinCollectionRecord* CollectionOf(int id) {
    return ConfigManager::instance()->ConfigSkinCollection()->FindFirst(
        [&](const auto& row) { return row.ID == id; });
}

// Reads a list such as "3|7|". Leaves out what is no number, and ids that come twice.
std::vector<int> CollectionIdsIn(std::string_view stored) {
    std::vector<int> ids;
    for (const std::string& piece : engine::Split(stored, "|")) {
        const int id = engine::ParseInt(engine::Trim(piece)).value_or(0);  // no collection has the id 0
        if (id != 0 && !IsOneOf(id, ids)) ids.push_back(id);
    }
    return ids;
}

float BonusOfCollections(const std::vector<int>& ids) {
    float sum = 0;
    for (const int id : ids)
        if (const auto* row = CollectionOf(id)) sum += row->Bonus;
    return sum;
}

bool OwnsAllSkinsOf(const ConfigSkinCollectionRecord& collection) {
    return std::ranges::all_of(collection.SkinRequired,
                               [](const auto& skin) { return DSystem::instance()->isOwnedGunSkin(skin); });
}

// For a skin that the player earns with kills, the `price` is the number of these kills.
bool HasKillsForSkin(const std::string& gun, int skin) {
    const auto* sale = ConfigManager::instance()->configSkinForSale()->GetRecordByPicName(gun, skin);
    return sale && GunSystem::instance()->GetKilledZbGun(gun) >= sale->price;
}

}  // namespace

void SkinCollectionController::OnCreate() {
    Instance = this;
    Object().Root().Persist();  // stays when another scene is loaded
}

// ---- The stored list

void SkinCollectionController::Load() {
    ListSkinActivated = CollectionIdsIn(GetListSkinActivated());
    CheckUnlock = !ListSkinActivated.empty();
    // A claimed collection no longer counts if it has left the table, or if the player has lost one of its
    // skins.
    std::erase_if(ListSkinActivated,
                  [](int id) { return !CollectionOf(id) || !OwnsAllSkinsOf(*CollectionOf(id)); });
    isLoaded = true;
    ListSkinActivatedChange();
    CheckCompletedSkinCollection();
}

void SkinCollectionController::SaveData() const {
    if (isLoaded) engine::SettingsStore::SetText(PREF_KEY, SaveText::Of(ListSkinActivated));
}

std::string SkinCollectionController::GetListSkinActivated() {
    return engine::SettingsStore::GetText(PREF_KEY);
}

void SkinCollectionController::SetListSkinActivated(const std::string& text) {
    if (Instance) Instance->isLoaded = false;  // so that SaveData doesn't replace `text` with the old list
    engine::SettingsStore::SetText(PREF_KEY, text);
    engine::SettingsStore::Flush();
}

// ---- Claims

bool SkinCollectionController::IsUnlocked() const {
    // The flag SkinCollectionFlow::FirstShowSkinCollection is stored as 1 until the guide has introduced
    // collections.
    const bool isIntroduced = engine::SettingsStore::GetInt("first_time_unlock_skincollection", 1) == 0;
    return CheckUnlock || isIntroduced;
}

bool SkinCollectionController::IsActivated(int id) const { return IsOneOf(id, ListSkinActivated); }

bool SkinCollectionController::IsComplete(const ConfigSkinCollectionRecord& collection) {
    const DSystem& game = *DSystem::instance();
    return OwnsAllSkinsOf(collection) &&
           std::ranges::all_of(collection.SkinRequired, [&](const std::string& skin) {
               const std::string gun = skin.substr(0, skin.find('_'));  // "AK47" of "AK47_3"
               return game.CheckHaveGun(game.GetGunID(gun));
           });
}

bool SkinCollectionController::CanClaim(const ConfigSkinCollectionRecord& collection) const {
    return !IsActivated(collection.ID) && IsComplete(collection);
}

bool SkinCollectionController::ClaimSkinCombo(int id) {
    const ConfigSkinCollectionRecord* collection = CollectionOf(id);
    return Trade{.allowed = [&] { return collection && CanClaim(*collection); }, .showsPower = true}.Make(
        [&] {
            CheckUnlock = true;
            ListSkinActivated.push_back(id);
            GunSystem::instance()->powerCalculate().AddNewSkinCollection(id);
            ListSkinActivatedChange();
            CheckCompletedSkinCollection();
            using engine::ToText;
            AppsflyerEventTracking::TrackEventSkinCollection(
                {ToText(id), engine::Join(collection->SkinRequired, ","), ToText(collection->Bonus),
                 ToText(TotalBonus()), ToText(ListSkinActivated.size())});
        });
}

// Collections need the guns of the normal game. In the Outbreak the player has other guns, so the check waits
// until he is back in the normal game.
void SkinCollectionController::CheckCollections() {
    if (Instance && Instance->isLoaded && !EventShortTimeController::IsInSpecialSpace())
        Instance->CheckCompletedSkinCollection();
}

void SkinCollectionController::CheckCompletedSkinCollection() {
    HaveCompleted = ConfigManager::instance()->ConfigSkinCollection()->FindFirst(
        [&](const auto& collection) { return CanClaim(collection); });
    CheckUnlock |= HaveCompleted;
}

bool SkinCollectionController::HaveCompletedSkinCollection() const {
    return HaveCompleted && !EventShortTimeController::IsInSpecialSpace();
}

// ---- What collections add to the power

float SkinCollectionController::TotalBonus() const {
    return EventShortTimeController::IsInSpecialSpace() ? 0 : BonusOfCollections(ListSkinActivated);
}

float SkinCollectionController::GetTotalBonus(std::string_view stored) {
    return BonusOfCollections(CollectionIdsIn(stored));
}

bool SkinCollectionController::IsUnlockSkinBenelli() { return HasKillsForSkin("XM1014", 10); }
bool SkinCollectionController::IsUnlockSkinAK47() { return HasKillsForSkin("AK47", 4); }

}  // namespace Orvale
