#pragma once

#include <deque>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/describe.h"
#include "engine/core/ordered_map.h"
#include "engine/services/service.h"

namespace engine {

// Who hears of an event: where installs come from, what players do, and two networks that advertise the game.
DESCRIBED_ENUM(EventReceiver, int, Attribution = 0, Analytics = 1, ShortVideo = 2, Social = 3)

struct AnalyticsEvent {
    std::string name;
    OrderedMap<std::string, std::string> parameters;
    EventReceiver receiver = EventReceiver::Attribution;
    // Those of the player or an order that stand in the parameters: the journal shows only their last signs.
    std::vector<std::string> ids = {};
};

// Hears what players do. Locally it keeps the latest events and sends nothing anywhere.
class Analytics : public Service<Analytics> {
    DESCRIBED_RECORD()
public:
    using Settings = OrderedMap<std::string, std::string>;  // keys and ids of the game there

    // For receivers that want to be started. The answer is empty, or says what went wrong.
    virtual void Start(EventReceiver receiver, const Settings& settings,
                       std::function<void(const std::string& failure)> onEnd);
    virtual void Log(AnalyticsEvent event);
    virtual void SetUserId(std::string id) { userId = std::move(id); }
    virtual void SetUserProperty(const std::string& name, std::string value) { properties[name] = value; }

    const AnalyticsEvent* Last(std::string_view name) const;  // none when there was no such event
    std::deque<AnalyticsEvent> events;
    std::string journal;  // a file that gets a line for each event; empty: none
    std::string startFailure;
    std::string userId;
    OrderedMap<std::string, std::string> properties;
};

// Knows where an install came from. Locally: from nowhere, and there is no id for advertisers.
class Attribution : public Service<Attribution> {
    DESCRIBED_RECORD()
public:
    struct Origin {
        bool isKnown;
        std::string text;  // JSON, or why it is not known
    };

    // `onOrigin` may never hear anything, and it may hear again.
    virtual void Start(std::function<void(const Origin&)> onOrigin);
    virtual std::string InstallId() const { return {}; }
    virtual std::optional<std::string> AdvertisingId() const { return std::nullopt; }

    std::string origin;  // for scripts, before the start
};

// What goes along with the report of a crash. Locally the report is printed, and this with it.
class CrashReports : public Service<CrashReports> {
public:
    virtual void SetUserId(std::string id);
    virtual void SetKey(const std::string& key, std::string value);
    virtual void Leave(std::string breadcrumb);

    std::string userId;
    OrderedMap<std::string, std::string> keys;
    std::deque<std::string> breadcrumbs;  // the latest

private:
    void Note() const;
};

// Values that the game's makers can change from afar. Locally there are none until a script publishes them.
class RemoteConfig : public Service<RemoteConfig> {
    DESCRIBED_RECORD()
public:
    // Nobody knows the value, the game has named it, or it came from afar.
    DESCRIBED_NESTED_ENUM(Source, int, Static = 0, Default = 1, Remote = 2)
    DESCRIBED_NESTED_ENUM(Outcome, int, Success = 0, Pending = 1, Invalid = 2, Throttled = 3, Error = 4)
    struct Found {
        std::string text;
        Source source = Source::Static;
    };
    struct Change {
        std::vector<std::string> keys;
        std::string error;
    };
    using Values = OrderedMap<std::string, std::string>;

    virtual Found Get(std::string_view key) const;
    virtual void SetDefaults(Values values, std::function<void(bool isDone)> onEnd);
    virtual void Fetch(std::function<void(Outcome)> onEnd);
    // What was fetched last counts from now on.
    virtual void Activate(std::function<void(bool isDone)> onEnd);
    virtual void Listen(std::function<void(const Change&)> onChange) { listener = std::move(onChange); }

    void Publish(const std::string& key, const std::string& value);
    Outcome outcome = Outcome::Success;  // of the next fetches
    bool takesDefaults = true, activates = true;

private:
    Values defaults, published, fetched, active;
    std::function<void(const Change&)> listener;
};

}  // namespace engine
