#pragma once

#include <map>

#include "engine/data/date_time.h"
#include "engine/scene/component.h"
#include "liveops/config_event_live_ops_record.h"
#include "terms/event_id.h"

namespace Orvale {

// The live-ops events: the wheels, the gacha box, the exchange spin and the step-up purchase.
class EventLiveOpsController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static inline engine::Ref<EventLiveOpsController> Instance;

    std::string CurEventName;                           // of the event that runs
    std::map<EventID, engine::DateTime> DateUnlockELO;  // when each kind's built-in schedule began, UTC
    engine::Ref<engine::SceneObject> iconWorldMap;      // absent while no event runs

    // Whether a running event has this skin to win, or one that never sells it. No event runs yet.
    static bool HasEventSkin(std::string_view, bool /*orExclusive*/) { return false; }
    static std::vector<std::string> ExclusiveSkins() { return {}; }  // "AK47_2": what its exclusive pack offers
    enum class LuckyWheelRewardState { Exclusive, InCurrentEvent, NotInCurrentEvent };
    static LuckyWheelRewardState GetLuckyWheelRewardState(std::string_view /*skin*/) {
        return LuckyWheelRewardState::NotInCurrentEvent;
    }
    static const ConfigEventLiveOpsRecord* GetActivatedConfigEventLiveOpsRecord(EventID) { return nullptr; }
    static bool IsWaitingForBundle() { return false; }
    static void Save() {}
    static void ReclaimWatchAds() {}  // a step of the step-up purchase that an ad has paid
    static void FetchEvent() {}  // no server schedules any

private:
    void OnCreate() override { Instance = this; }
};

}  // namespace Orvale
