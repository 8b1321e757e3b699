#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/core/per_run.h"
#include "engine/scene/component.h"

namespace Orvale {

class NativeAdsDebugger;
class NativeAdsPlacementController;

// What happens in the game, and can be a reason to load an ad.
DESCRIBED_ENUM(NativeAdsEvent, int, PlacementShow = 0, PlacementHide = 1, FirstLoading = 2,
               WorldMapLoading = 3, QuestCompleted = 4, PurchaseIAP = 5, FetchRemoteConfigs = 6,
               ZombieDead = 7)

// Decides when a placement loads its first ad: when it appears on the screen, or before, at one of `events`.
struct NativeAdsTriggerCondition {
    DESCRIBED_RECORD()
    // Whether the placement `slot` loads an ad because of this event.
    bool IsValid(const NativeAdsPlacementController& slot, NativeAdsEvent event, int zombiesLeft) const;

    std::vector<NativeAdsEvent> events;
    int _zombieRemainingToTrigger = 0;  // ZombieDead counts only if no more enemies than this are left
};

// A placement: a place for an ad inside of a screen.
struct NativeAdsPlacementData {
    DESCRIBED_RECORD()
    std::string Name;  // a name with "EST" belongs to the short-time event, all others to the usual game
    std::string AdUnitId;
    NativeAdsTriggerCondition TriggerCondition;
    bool KeepDisplay = false;  // the placement is visible before its ad has been loaded
};

// Native ads: ads inside of the game's own screens. They are switched off, because only tests set
// `HasNativeAds`. So nothing here is ever started, and no ad appears. The functions that the rest of the game
// calls do nothing.
class NativeAdsManager : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static inline engine::Ref<NativeAdsManager> Instance;
    static inline engine::PerRun<bool> HasNativeAds;

    // ---- Without effect, as the ads are switched off
    static void SetInteractable(bool) {}  // popups call this when they cover ads
    static void ApplyRemoteConfig(const std::string&) {}
    static void HandleGlobalEvent(NativeAdsEvent, int /*zombiesLeft*/ = 0) {}

    void Init();                    // runs when the game loads for the first time
    void InitNativeAdsPlacement();  // creates `Controllers`; no code in use calls this
    bool IsUnlocked() const;        // whether this player gets native ads at all
    NativeAdsPlacementController* ControllerOf(const std::string& placement) const;  // or nullptr
    static void Note(const std::string& message, bool isError = false);  // shows a message in the debugger
    void ShowDebugger(bool isShown);

    engine::Ref<NativeAdsDebugger> debugger;  // empty until it is shown for the first time
    std::vector<NativeAdsPlacementData> _placementDatas;
    std::map<std::string, engine::Ref<NativeAdsPlacementController>> Controllers;  // by the placements' names
    // Which ads the remote config allows: "Enable" is for all placements, and "Enable.NAME" for one.
    std::map<std::string, bool> RemoteConfigs;
    bool IsInitialized = false;
    // Both must be true before an ad shows. Only tests set `_passFirstLoading`, and Init clears `_isUnlocked`
    // for all players.
    bool _passFirstLoading = false, _isUnlocked = true;

private:
    void OnCreate() override { Instance = this; }
    void HandleInitCompleteAction();
};

}  // namespace Orvale
