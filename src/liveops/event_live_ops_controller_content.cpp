#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/liveops/config_event_live_ops_local.h"
#include "config/tables/shop/config_skin_for_sale.h"
#include "core/atlas_loader.h"
#include "game/d_system.h"
#include "guns/gun_skin_manager.h"
#include "liveops/event_live_ops_controller.h"
#include "liveops/real_time_controller.h"
#include "loading/download_manager.h"
#include "terms/price_type.h"

// Loads the content of the live events. Each event has a bundle with its tables, and lucky wheels a second
// one with their announcement. The pictures of all events are in one shared bundle (BUNDLEDATA).
namespace Orvale {

using engine::Routine;

// ---- Loading

// Waits until all bundles have been downloaded, and then loads the events. Returns false if a bundle can't be
// loaded.
Routine<bool> EventLiveOpsController::DoLoadBundle() {
    while (!AreBundlesCached()) co_await engine::NextFrame();
    const bool hasPictures = co_await LoadSharedPictures();
    if (!hasPictures) co_return false;
    CurEventSkins.clear();
    for (std::size_t i = 0; i < ListAllEventLiveOps.size(); ++i) {
        // The event is copied, so that the list may change while bundles are loaded.
        const Record event = ListAllEventLiveOps[i];
        const Bundle bundle = co_await FetchBundle(event.BundleConfigName);
        if (!bundle) co_return false;
        std::shared_ptr<ELOConfig>& config = DicELOConfig[event.EventName];
        if (!config) config = LoadTables(event, bundle);
        const bool isRunning = event.IsActivated(RealTimeController::Seconds());
        NoteSkins(event, *config, isRunning);
        if (!isRunning) continue;
        // If this bundle can't be loaded, the event works all the same, but is not announced.
        if (!event.BundleIntro.empty()) co_await FetchBundle(event.BundleIntro);
    }
    co_return true;
}

Routine<bool> EventLiveOpsController::LoadSharedPictures() {
    if (Event_RGBA_Atlas) co_return true;
    const Bundle shared = co_await FetchBundle(BUNDLEDATA);
    if (!shared) co_return false;
    Event_RGBA_Atlas = shared->Load<engine::PictureAtlas>("EventLiveOps_RGBA_Atlas");
    Event_RGB_Atlas = shared->Load<engine::PictureAtlas>("EventLiveOps_RGB_Atlas");
    for (const auto& atlas : {Event_RGBA_Atlas, Event_RGB_Atlas})
        AtlasLoader::CacheAtlasCDN(atlas);  // screens can now use the pictures
    co_return true;
}

std::shared_ptr<ELOConfig> EventLiveOpsController::LoadTables(const Record& event,
                                                              const Bundle& bundle) const {
    // Of never returns null here, because DoCheckingEvent has left out events of unknown kinds.
    const auto config = EventKind::Of(event.EventLiveOpsType)->tables(bundle);
    const auto skins = config->Skins();
    const auto replacements = ReplacementSkins(event);
    const std::size_t count = std::min(skins.size(), replacements.size());
    for (std::size_t i = 0; i < count; ++i) *skins[i] = replacements[i];
    return config;
}

// The built-in schedule can name skins that replace the first skins in the event's tables. So several events
// can use the same bundle.
std::vector<std::string> EventLiveOpsController::ReplacementSkins(const Record& event) const {
    const auto* const row = event.IsLocal && configEventLiveOpsLocal
                                ? configEventLiveOpsLocal->GetConfigByEventName(event.EventName)
                                : nullptr;
    auto skins = row ? row->RewardSkins : std::vector<std::string>();
    std::erase(skins, "");
    return skins;
}

const ELOConfig* EventLiveOpsController::GetELOConfig(std::string_view eventName) const {
    const auto found = DicELOConfig.find(eventName);
    return found == DicELOConfig.end() ? nullptr : found->second.get();
}

engine::Ref<engine::Picture> EventLiveOpsController::GetSpriteRGBA(std::string_view name) {
    return Instance && Instance->Event_RGBA_Atlas ? Instance->Event_RGBA_Atlas->Find(name) : nullptr;
}

// ---- Skins. When events of some kinds end, their skins become exclusive: the shop sells them in a deal.

// Adds the skins of an event to the lists that the functions below search.
void EventLiveOpsController::NoteSkins(const Record& event, const ELOConfig& config, bool isRunning) {
    const EventKind::Skins ownership = EventKind::Of(event.EventLiveOpsType)->skins;
    if (ownership == EventKind::Skins::Anybodys) return;
    for (const std::string* const name : config.Skins()) {
        const std::string& skin = *name;
        if (isRunning) CurEventSkins.insert(skin);
        if (ownership != EventKind::Skins::ExclusiveLater) continue;
        AllEventSkins.insert(skin);
        // A skin that is already noted keeps its time, even if another event brings the skin again.
        if (isRunning) NextExclusiveSkins.try_emplace(skin, event.EventEndTimeStamp);
        if (event.IsPassed(RealTimeController::Seconds())) exclusiveSkins.insert(skin);
    }
}

// A skin counts if a known event has it, or if the table of skins gives it the price type of lucky wheels.
bool EventLiveOpsController::IsLuckyWheelRewardSkin(std::string_view skin) const {
    return AllEventSkins.contains(skin) ||
           std::ranges::any_of(*ConfigManager::instance()->configSkinForSale(),
                               [&](const SkinForSaleRecord* sale) {
                                   return sale->pricetype == engine::Index(PriceType::ELO_LuckyWheel) &&
                                          GunSkinManager::LookName(sale->picName, sale->skinIndex) == skin;
                               });
}

// Makes the skins of events that have ended exclusive.
void EventLiveOpsController::MatureExclusiveSkins(std::int64_t now) {
    for (const auto& [skin, end] : NextExclusiveSkins)
        if (end < now) exclusiveSkins.insert(skin);
}

bool EventLiveOpsController::IsEventSkin(std::string_view skin) {
    return Instance && Instance->CurEventSkins.contains(skin);
}

bool EventLiveOpsController::IsEventOrExclusiveSkin(std::string_view skin) {
    return IsEventSkin(skin) || (Instance && Instance->exclusiveSkins.contains(skin));
}

std::vector<std::string> EventLiveOpsController::ExclusiveSkins() {
    if (!Instance) return {};
    return {Instance->exclusiveSkins.begin(), Instance->exclusiveSkins.end()};
}

bool EventLiveOpsController::ShowInGunShop(std::string_view skin) const {
    return IsEventOrExclusiveSkin(skin) || DSystem::instance()->isOwnedGunSkin(skin);
}

EventLiveOpsController::LuckyWheelRewardState EventLiveOpsController::GetLuckyWheelRewardState(
    std::string_view skin) {
    if (IsEventSkin(skin)) return LuckyWheelRewardState::InCurrentEvent;
    return IsEventOrExclusiveSkin(skin) ? LuckyWheelRewardState::Exclusive
                                        : LuckyWheelRewardState::NotInCurrentEvent;
}

}  // namespace Orvale
