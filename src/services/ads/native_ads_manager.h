#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/core/per_run.h"
#include "engine/scene/component.h"

namespace Orvale {

class NativeAdsDebugger;
class NativeAdsPlacementController;

DESCRIBED_ENUM(NativeAdsEvent, int, PlacementShow = 0, PlacementHide = 1, FirstLoading = 2,
               WorldMapLoading = 3, QuestCompleted = 4, PurchaseIAP = 5, FetchRemoteConfigs = 6,
               ZombieDead = 7)

// What makes a slot ask for its first ad: always that it comes into view, and perhaps something else before.
struct NativeAdsTriggerCondition {
    DESCRIBED_RECORD()
    bool IsValid(const NativeAdsPlacementController& slot, NativeAdsEvent event, int zombiesLeft) const;

    std::vector<NativeAdsEvent> events;
    int _zombieRemainingToTrigger = 0;  // for ZombieDead: as soon as no more are left
};

struct NativeAdsPlacementData {
    DESCRIBED_RECORD()
    std::string Name;  // with "EST" in it: only in the short-time event's space
    std::string AdUnitId;
    NativeAdsTriggerCondition TriggerCondition;
    bool KeepDisplay = false;  // the slot shows as soon as its screen does
};

// Ads inside the game's own screens. They are switched off: the game's screens tell it what happens, and no
// slot ever shows.
class NativeAdsManager : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static inline engine::Ref<NativeAdsManager> Instance;
    static inline engine::PerRun<bool> HasNativeAds;

    static void SetInteractable(bool) {}  // not while something lies over them
    static void ApplyRemoteConfig(const std::string&) {}
    static void HandleGlobalEvent(NativeAdsEvent, int /*zombiesLeft*/ = 0) {}

    void Init();  // in the first load
    void InitNativeAdsPlacement();
    bool IsUnlocked() const;
    // Nothing for an unknown one.
    NativeAdsPlacementController* ControllerOf(const std::string& placement) const;
    static void Note(const std::string& message, bool isError = false);  // into the panel
    void ShowDebugger(bool isShown);

    engine::Ref<NativeAdsDebugger> debugger;  // once it was shown
    std::vector<NativeAdsPlacementData> _placementDatas;
    std::map<std::string, engine::Ref<NativeAdsPlacementController>> Controllers;
    std::map<std::string, bool> RemoteConfigs;  // "Enable" for all, "Enable.NAME" for one
    bool IsInitialized = false;
    bool _passFirstLoading = false, _isUnlocked = true;

private:
    void OnCreate() override { Instance = this; }
    void HandleInitCompleteAction();
};

}  // namespace Orvale
