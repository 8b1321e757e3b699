#include "services/ads/native_ads_manager.h"

#include "core/is_one_of.h"
#include "engine/scene/template.h"
#include "engine/services/native_ads.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "services/ads/native_ads_debugger.h"
#include "services/ads/native_ads_placement_controller.h"

namespace Orvale {

DESCRIBE(NativeAdsTriggerCondition, events, _zombieRemainingToTrigger)
DESCRIBE(NativeAdsPlacementData, Name, AdUnitId, TriggerCondition, KeepDisplay)
DESCRIBE(NativeAdsManager, _placementDatas)

// An event counts only in the game to which the placement belongs: the short-time event or the usual game.
// The first load comes before both.
bool NativeAdsTriggerCondition::IsValid(const NativeAdsPlacementController& slot, NativeAdsEvent event,
                                        int zombiesLeft) const {
    const bool isListed = IsOneOf(event, events);
    if (event == NativeAdsEvent::FirstLoading) return isListed;
    const bool isOfEvent = slot.Data().Name.find("EST") != std::string::npos;
    if (isOfEvent != EventShortTimeController::IsInSpecialSpace()) return false;
    if (event == NativeAdsEvent::PlacementShow) return slot.RefreshTimer < 0;  // the next ad is due
    return isListed && (event != NativeAdsEvent::ZombieDead || _zombieRemainingToTrigger >= zombiesLeft);
}

void NativeAdsManager::Init() {
    if (!*HasNativeAds) return;
    engine::NativeAds::Current().Start([self = engine::Ref(this)] {
        if (self) self->HandleInitCompleteAction();
    });
}

// Clears `_isUnlocked` for all players. Only the message depends on the player.
void NativeAdsManager::HandleInitCompleteAction() {
    IsInitialized = true;
    _isUnlocked = false;
    Note(DSystem::instance()->IsPaidUser() ? "Disable native ads manager -> Paid user"
                                           : "Disable native ads manager -> ABtest");
}

bool NativeAdsManager::IsUnlocked() const {
    constexpr int kLastMissionWithoutAds = 9;
    return _passFirstLoading && _isUnlocked &&
           DSystem::instance()->userData->battleCompleted.Max() > kLastMissionWithoutAds;
}

void NativeAdsManager::InitNativeAdsPlacement() {
    for (const auto& [name, controller] : Controllers) controller->Object().Destroy();
    Controllers.clear();
    for (const NativeAdsPlacementData& data : _placementDatas) {
        const auto controller =
            engine::SceneObject::Create(data.Name, &Object())->Add<NativeAdsPlacementController>();
        controller->SetData(data);
        Controllers[data.Name] = controller;
    }
}

NativeAdsPlacementController* NativeAdsManager::ControllerOf(const std::string& placement) const {
    const auto found = Controllers.find(placement);
    return found == Controllers.end() ? nullptr : found->second.Get();
}

void NativeAdsManager::ShowDebugger(bool isShown) {
    if (!debugger) {
        if (!isShown) return;
        debugger = engine::Template::Named(NativeAdsDebugger::kTemplate)->Clone()->Get<NativeAdsDebugger>();
        debugger->Object().Persist();
        std::vector<std::string> names;
        for (const auto& [name, controller] : Controllers) names.push_back(name);
        debugger->Init(std::move(names));
    }
    debugger->Object().SetActive(isShown);
}

void NativeAdsManager::Note(const std::string& message, bool isError) {
    if (Instance && Instance->debugger) Instance->debugger->ShowMessage(message, isError);
}

}  // namespace Orvale
