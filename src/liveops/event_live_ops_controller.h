#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/date_time.h"
#include "liveops/event_kind.h"
#include "liveops/event_on_map.h"

namespace engine {
class Picture;
class PictureAtlas;
}  // namespace engine

namespace Orvale {

class ConfigEventLiveOpsExcludeOnLocal;
class ConfigEventLiveOpsLocal;

// The live-ops events: wheels, boxes and spins that come and go, several at a time, behind one icon on the
// map. Each load of the map looks anew what is going on. What differs between their kinds is in EventKind.
// Each heading below names the source file, `event_live_ops_controller_*.cpp`; docs/events.md tells how to
// add an event.
class EventLiveOpsController : public EventOnMap {
    DESCRIBED(EventOnMap)
public:
    DESCRIBED_NESTED_ENUM(MyState, int, None = 0, DownloadFirstBundle = 1, CheckingEvent = 2,
                          WaitingDownloadBundle = 3, Activated = 4, EndEvent = 5, WatingToNextEvent = 6)
    static constexpr auto POS_IN_MAP = "21", FIRSTBUNDLE = "EventLiveOpsFirst.qzobj",
                          BUNDLEDATA = "EventLiveOpsData.qzobj";
    using Record = ConfigEventLiveOpsRecord;
    using SingleData = EventLiveOpsSingleData;

    static inline engine::Ref<EventLiveOpsController> Instance;

    EventLiveOpsController();
    ~EventLiveOpsController() override;

    // ---- what is going on
    static void FetchEvent();
    static const Record* GetActivatedConfigEventLiveOpsRecord(EventID kind);  // none while none runs
    static bool IsWaitingForBundle();
    bool IsUnlocked() const { return IsActivated() || CurMyState == MyState::WaitingDownloadBundle; }
    bool IsActivated() const { return CurMyState == MyState::Activated; }
    void OnEventIconClick() override;
    void RefreshIcon() override;
    const Record* GetCurConfigEventLiveOpsRecord() const;
    std::optional<std::int64_t> CountdownEnd() const;  // of the icon; none when only an endless event runs

    bool IsOn(std::string_view eventName);  // by the clock; false while nobody knows the time
    static void TellThatItIsOver();

    int MissionUnlock = 32;
    MyState CurMyState = MyState::None;
    std::vector<Record> ListAllEventLiveOps;        // the built-in ones first
    std::vector<Record> ListEventLiveOpsActivated;  // those that run, as the list shows them
    std::string CurEventName;                       // whose screen is open

    // ---- schedule: events that are built in for new players, and those that the server tells
    static bool IsNewPlayer();  // since there are built-in ones
    static bool HasLocalEvent();
    static void SetHasLocalEvent(bool has);
    std::map<EventID, engine::DateTime>& DateUnlockELO();  // when each kind's built-in schedule began, UTC
    void RememberUnlock();                                 // now, for kinds without a date
    std::vector<Record>& LocalEventNewUser();
    bool BeginLocalEvent(const std::string& name);  // at once, for developers; false for an unknown one
    ConfigEventLiveOpsLocal* configEventLiveOpsLocal = nullptr;  // none before the first bundle

    // ---- progress
    static void Save();
    static void SaveData();  // with the record, whenever that is saved
    static void ReadAnew();  // a backup has been put in place
    void LoadData();
    SingleData* GetEventLiveOpsSingleData(std::string_view eventName);
    SingleData* GetCurEventLiveOpsSingleData() { return GetEventLiveOpsSingleData(CurEventName); }
    template <class Data>
    Data* ProgressOf(std::string_view eventName) {  // none for an event of another kind
        return dynamic_cast<Data*>(GetEventLiveOpsSingleData(eventName));
    }
    template <class Data>
    static Data* CurrentProgress() {
        return Instance ? Instance->ProgressOf<Data>(Instance->CurEventName) : nullptr;
    }
    template <class Data>
    std::vector<Data*> ProgressOfAll() {  // events of this kind that there have been
        std::vector<Data*> found;
        for (const auto& data : AllProgress())
            if (auto* const own = dynamic_cast<Data*>(data.get())) found.push_back(own);
        return found;
    }

    // ---- content: bundles and tables of events, and the skins that they bring
    void LoadBundle();
    const ELOConfig* GetELOConfig(std::string_view eventName) const;
    const ELOConfig* GetCurELOConfig() const { return GetELOConfig(CurEventName); }
    template <class Config>
    const Config* ConfigOf(std::string_view eventName) const {
        return dynamic_cast<const Config*>(GetELOConfig(eventName));
    }
    template <class Config>
    static const Config* CurrentConfig() {
        return Instance ? Instance->ConfigOf<Config>(Instance->CurEventName) : nullptr;
    }
    static engine::Ref<engine::Picture> GetSpriteRGBA(std::string_view name);
    // Skins are named "AK47_30".
    static bool HasEventSkin(std::string_view skin, bool orExclusive);  // a running event has it
    static std::vector<std::string> ExclusiveSkins();                   // those of events that are over
    bool IsLuckyWheelRewardSkin(std::string_view skin) const;
    bool ShowInGunShop(std::string_view skin) const;
    enum class LuckyWheelRewardState { Exclusive, InCurrentEvent, NotInCurrentEvent };
    static LuckyWheelRewardState GetLuckyWheelRewardState(std::string_view skin);

    // ---- offers: what events give for real money or an ad
    static void Purchase(const std::string& sku, float price, const EventOffer& offer,
                         std::function<void()> onPaid = {});
    static bool KnowsProduct(const std::string& sku);
    static int WhyProductWaits();  // a text for one that none knows; 0 before the events are known
    static void ClaimIAP(const std::string& sku);
    void Take(const EventOffer& offer);  // owes its prizes, within a trade

private:
    using SkinNames = std::set<std::string, std::less<>>;

    void OnCreate() override;
    engine::Routine<> Begin() override;
    bool IsAwake() const override { return CurMyState != MyState::None; }
    void OnSecond() override;
    std::string StateText() const override;
    void SetMyState(MyState state);
    engine::Routine<> DoCheckingEvent();
    void SetListEventLiveOpsActivated();
    void SetNextEventLiveOps();
    void DropEndedEvents();
    engine::Routine<> FinishDownload();

    engine::Routine<> DownloadFirstBundleELO();
    void InitEventsLocal();
    engine::Routine<> InitEventsLiveOps();
    bool IsOpenToEvents() const;
    bool IsExcludeEventLiveOps();
    bool IsExcluded(const std::string& eventName) const;

    std::vector<EventProgress::Record>& AllProgress();
    void OweUnclaimed();
    void ReadExclusiveSkins();
    void MatureExclusiveSkins(std::int64_t now);

    engine::Routine<bool> DoLoadBundle();
    engine::Routine<bool> LoadSharedPictures();
    std::shared_ptr<ELOConfig> LoadTables(const Record& event, const Bundle& bundle) const;
    std::vector<std::string> SkinsInPlace(const Record& event) const;
    void NoteSkins(const Record& event, const ELOConfig& config, bool isLive);

    std::optional<EventOffer> OfferOf(const std::string& sku);

    std::optional<Record> EventLiveOpsCounting;  // the next one, while none runs
    engine::RoutineHandle work;                  // one check or load at a time
    engine::Ref<ConfigEventLiveOpsExcludeOnLocal> configEventLiveOpsExcludeOnLocal;
    Bundle firstBundleELO;
    engine::Ref<engine::PictureAtlas> Event_RGBA_Atlas, Event_RGB_Atlas;

    std::optional<std::map<EventID, engine::DateTime>> dateUnlock;
    std::optional<std::vector<Record>> localEvents;
    std::map<std::string, std::shared_ptr<ELOConfig>, std::less<>> DicELOConfig;
    std::optional<std::vector<EventProgress::Record>> eventLiveOpsData;  // none before it is read

    SkinNames AllEventSkins, CurEventSkins, exclusiveSkins;
    std::map<std::string, std::int64_t, std::less<>> NextExclusiveSkins;  // and when they become so
};

}  // namespace Orvale
