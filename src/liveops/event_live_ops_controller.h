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

// Finds out which live events run, loads their content, and keeps the player's progress in them. Live events
// are wheels, boxes and the like that come and go. Several can run at a time, and one icon on the map leads
// to all of them. The map asks for the events anew each time that it is loaded (FetchEvent).
//
// EventKind describes in what the kinds of events differ, and docs/events.md how to add an event. Each part
// of this class has its own source file: the heading "schedule" stands for
// event_live_ops_controller_schedule.cpp.
class EventLiveOpsController : public EventOnMap {
    DESCRIBED(EventOnMap)
public:
    // - None: the controller waits until the player has won enough missions and is on the map.
    // - DownloadFirstBundle: the controller loads the built-in schedule.
    // - CheckingEvent: the controller asks the server. This state stays if no event runs and none is to come.
    // - WaitingDownloadBundle: events run, but their bundles are missing. A tap on the icon downloads them.
    // - Activated: at least one event runs and is loaded, so the player can open the list of events.
    // - EndEvent: the last event has ended. The controller asks for events again at once.
    // - WatingToNextEvent: no event runs, but the start of the next one is known.
    DESCRIBED_NESTED_ENUM(MyState, int, None = 0, DownloadFirstBundle = 1, CheckingEvent = 2,
                          WaitingDownloadBundle = 3, Activated = 4, EndEvent = 5, WatingToNextEvent = 6)
    static constexpr auto POS_IN_MAP = "21";                        // the place on the map for the icon
    static constexpr auto FIRSTBUNDLE = "EventLiveOpsFirst.qzobj";  // contains the schedule of new players
    static constexpr auto BUNDLEDATA = "EventLiveOpsData.qzobj";    // contains the pictures of all events
    using Record = ConfigEventLiveOpsRecord;
    using SingleData = EventLiveOpsSingleData;

    static inline engine::Ref<EventLiveOpsController> Instance;

    EventLiveOpsController();
    ~EventLiveOpsController() override;

    // ---- the events that run, and their icon: event_live_ops_controller.cpp
    static void FetchEvent();  // finds out again which events run
    // The first event of this kind in the list of events; nullptr if none runs.
    static const Record* GetActivatedConfigEventLiveOpsRecord(EventID kind);
    static bool IsWaitingForBundle();  // whether events run, but have yet to be downloaded
    // Whether events run, even if they have yet to be downloaded. The map shows the icon then.
    bool IsUnlocked() const { return IsActivated() || CurMyState == MyState::WaitingDownloadBundle; }
    // Whether events run and are loaded.
    bool IsActivated() const { return CurMyState == MyState::Activated; }
    void OnEventIconClick() override;
    void RefreshIcon() override;
    const Record* GetCurConfigEventLiveOpsRecord() const;  // of CurEventName; nullptr if this event is over
    // The second to which the icon counts down: the end of the event that ends last. Empty if only endless
    // events run.
    std::optional<std::int64_t> CountdownEnd() const;

    // Whether an event still runs according to the trusted clock. False as long as this clock has no time.
    bool IsOn(std::string_view eventName);
    static void TellThatItIsOver();  // shows the player that the event has ended

    int MissionUnlock = 32;  // the mission that the player has to win before the first event begins
    MyState CurMyState = MyState::None;
    std::vector<Record> ListAllEventLiveOps;        // also past and future events; built-in ones come first
    std::vector<Record> ListEventLiveOpsActivated;  // the events that run, in the order of the list of events
    std::string CurEventName;  // the event whose screen was opened last; functions with "Cur" are about it

    // ---- schedule: the built-in ("local") events of new players, and the events that the server names
    // Whether the player began with a version of the game that already had built-in events.
    static bool IsNewPlayer();
    static bool HasLocalEvent();  // whether the player gets built-in events; a save can switch them off
    static void SetHasLocalEvent(bool has);                // nothing calls this at present
    std::map<EventID, engine::DateTime>& DateUnlockELO();  // when the schedule of each kind began (UTC)
    void RememberUnlock();                                 // begins the schedules that have not begun yet
    std::vector<Record>& LocalEventNewUser();              // the saved events of the built-in schedule
    // Begins a built-in event at once, for developers. Returns false if there is no event of this name.
    bool BeginLocalEvent(const std::string& name);
    ConfigEventLiveOpsLocal* configEventLiveOpsLocal = nullptr;  // the schedule; null until it is loaded

    // ---- progress
    static void Save();      // writes the progress and the whole game to the disk
    static void SaveData();  // only puts the progress into the settings store; part of each save of the game
    static void ReadAnew();  // reads the progress again, because a backup has replaced the saved values
    void LoadData();         // creates the progress for events that the player sees for the first time
    SingleData* GetEventLiveOpsSingleData(std::string_view eventName);  // nullptr if there is no progress
    SingleData* GetCurEventLiveOpsSingleData() { return GetEventLiveOpsSingleData(CurEventName); }
    template <class Data>
    Data* ProgressOf(std::string_view eventName) {  // nullptr for an event of another kind
        return dynamic_cast<Data*>(GetEventLiveOpsSingleData(eventName));
    }
    template <class Data>
    static Data* CurrentProgress() {
        return Instance ? Instance->ProgressOf<Data>(Instance->CurEventName) : nullptr;
    }
    template <class Data>
    std::vector<Data*> ProgressOfAll() {  // of all events of this kind, also of past ones
        std::vector<Data*> found;
        for (const auto& data : AllProgress())
            if (auto* const ofThisKind = dynamic_cast<Data*>(data.get())) found.push_back(ofThisKind);
        return found;
    }

    // ---- content: the bundles and tables of the events, and the skins among their prizes
    void LoadBundle();  // waits until the events' bundles have been downloaded, and then loads the events
    // The tables of an event; nullptr if they have not been loaded.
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
    // A picture from Event_RGBA_Atlas; nullptr if there is none of this name.
    static engine::Ref<engine::Picture> GetSpriteRGBA(std::string_view name);

    // Skins have names such as "AK47_30". A skin becomes exclusive when its lucky wheel or its series of
    // steps has ended. The shop then sells it in the exclusive deal.
    static bool IsEventSkin(std::string_view skin);  // whether an event that runs has this skin
    static bool IsEventOrExclusiveSkin(std::string_view skin);
    static std::vector<std::string> ExclusiveSkins();
    // Whether a lucky wheel or a series of steps has this skin, even if the event is over or still to come.
    bool IsLuckyWheelRewardSkin(std::string_view skin) const;
    // Whether the player owns the skin or can get it. The shop itself asks DSystem::ShowInGunShop, which also
    // knows skins that belong to no event.
    bool ShowInGunShop(std::string_view skin) const;
    // Where the player can get the skin of a lucky wheel now: in the exclusive deal, in an event, or nowhere.
    enum class LuckyWheelRewardState { Exclusive, InCurrentEvent, NotInCurrentEvent };
    static LuckyWheelRewardState GetLuckyWheelRewardState(std::string_view skin);

    // ---- offers: what events sell for real money or an ad. `sku` is the store's name of a product
    // Lets the player pay for the offer. `price` has no effect, because the store knows its prices. `onPaid`
    // runs when the player has his goods.
    static void Purchase(const std::string& sku, float price, const EventOffer& offer,
                         std::function<void()> onPaid = {});
    static bool KnowsProduct(const std::string& sku);  // whether the player can receive the paid product now
    // The number of the text that tells the player why a paid product has to wait for the next event. 0 as
    // long as the game has not found out yet which events run.
    static int WhyProductWaits();
    static void ClaimIAP(const std::string& sku);  // gives the player the product that he has bought
    void Take(const EventOffer& offer);  // adds the offer's prizes to OwedPrizes; call this inside of a trade

private:
    using SkinNames = std::set<std::string, std::less<>>;

    void OnCreate() override;
    engine::Routine<> Begin() override;
    bool IsAwake() const override { return CurMyState != MyState::None; }
    void OnSecond() override;
    std::string StateText() const override;
    void SetMyState(MyState state);       // also starts the work of the new state
    engine::Routine<> DoCheckingEvent();  // the work of FetchEvent
    void SetListEventLiveOpsActivated();  // fills ListEventLiveOpsActivated
    void SetNextEventLiveOps();           // finds the event for EventLiveOpsCounting
    void DropEndedEvents();               // takes events that are over off ListEventLiveOpsActivated
    engine::Routine<> FinishDownload();   // the work of LoadBundle

    engine::Routine<> DownloadFirstBundleELO();  // loads the built-in schedule
    void InitEventsLocal();                      // adds the built-in events to ListAllEventLiveOps
    engine::Routine<> InitEventsLiveOps();       // adds the server's events
    bool IsOpenToEvents() const;                 // whether the player has come far enough in the game
    // Whether the built-in schedule still has events to come. Some kinds of the server's events then wait.
    bool IsExcludeEventLiveOps();
    bool IsExcluded(const std::string& eventName) const;  // whether the game ignores this event of the server

    std::vector<EventProgress::Record>& AllProgress();  // `eventLiveOpsData`, which the first call reads
    void OweUnclaimed();        // turns unclaimed prizes of events that are over into owed prizes
    void ReadExclusiveSkins();  // from the settings store
    void MatureExclusiveSkins(std::int64_t now);  // makes the skins of ended events exclusive

    // The next two functions return false if a bundle can't be loaded.
    engine::Routine<bool> DoLoadBundle();
    engine::Routine<bool> LoadSharedPictures();
    std::shared_ptr<ELOConfig> LoadTables(const Record& event, const Bundle& bundle) const;
    // The skins that replace the first ones in the event's tables.
    std::vector<std::string> ReplacementSkins(const Record& event) const;
    // Adds the skins of the event to the lists at the end of this class.
    void NoteSkins(const Record& event, const ELOConfig& config, bool isRunning);

    std::optional<EventOffer> OfferOf(const std::string& sku);  // what the product contains, if that is known

    std::optional<Record> EventLiveOpsCounting;  // the next event to begin; empty while events run
    engine::RoutineHandle work;  // the check or the download under way; a new one stops the old one
    // The server's events that the game leaves out: by name always, by kind during the built-in schedule.
    engine::Ref<ConfigEventLiveOpsExcludeOnLocal> configEventLiveOpsExcludeOnLocal;
    Bundle firstBundleELO;  // FIRSTBUNDLE, after it has been loaded
    // The pictures in BUNDLEDATA, with and without transparency.
    engine::Ref<engine::PictureAtlas> Event_RGBA_Atlas, Event_RGB_Atlas;

    // Saved values: `dateUnlock`, `localEvents` and `eventLiveOpsData` are empty until they are read.
    std::optional<std::map<EventID, engine::DateTime>> dateUnlock;
    std::optional<std::vector<Record>> localEvents;
    // The tables of each event, by the event's name. Unlike its neighbours, this field is not saved.
    std::map<std::string, std::shared_ptr<ELOConfig>, std::less<>> DicELOConfig;
    std::optional<std::vector<EventProgress::Record>> eventLiveOpsData;  // the progress in all events

    SkinNames AllEventSkins;  // the skins of all known events of kinds whose skins become exclusive later
    // The skins of all events that run, and those that the shop sells in its exclusive deal now.
    SkinNames CurEventSkins, exclusiveSkins;
    // The second at which each skin becomes exclusive.
    std::map<std::string, std::int64_t, std::less<>> NextExclusiveSkins;
};

}  // namespace Orvale
