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

// The service to which an event is sent. Attribution finds out through which ad a player came to the game,
// and Analytics collects what players do. ShortVideo and Social are two networks that show ads for the game.
DESCRIBED_ENUM(EventReceiver, int, Attribution = 0, Analytics = 1, ShortVideo = 2, Social = 3)

struct AnalyticsEvent {
    std::string name;
    OrderedMap<std::string, std::string> parameters;
    EventReceiver receiver = EventReceiver::Attribution;
    // The ids of players and orders that the parameters contain. The journal shows only the end of each,
    // because such an id is a secret.
    std::vector<std::string> ids = {};
};

// Takes the events that tell what players do. This class keeps the latest events and sends nothing anywhere.
class Analytics : public Service<Analytics> {
    DESCRIBED_RECORD()
public:
    // The keys and ids by which a receiver knows the game.
    using Settings = OrderedMap<std::string, std::string>;

    // Some receivers have to be started before they take events. `failure` says what went wrong; it is empty
    // when the receiver has started.
    virtual void Start(EventReceiver receiver, const Settings& settings,
                       std::function<void(const std::string& failure)> onEnd);
    virtual void Log(AnalyticsEvent event);
    virtual void SetUserId(std::string id) { userId = std::move(id); }
    virtual void SetUserProperty(const std::string& name, std::string value) { properties[name] = value; }

    const AnalyticsEvent* Last(std::string_view name) const;  // the latest event with this name, or nullptr
    std::deque<AnalyticsEvent> events;                        // the latest hundred, the oldest first
    std::string journal;       // a file to which each event adds a line; empty for no journal
    std::string startFailure;  // the `failure` that Start reports
    std::string userId;
    OrderedMap<std::string, std::string> properties;  // the player's properties, by name
};

// Finds out through which ad a player came to the game. This class knows no origin unless a script sets one,
// and no id for advertisers.
class Attribution : public Service<Attribution> {
    DESCRIBED_RECORD()
public:
    struct Origin {
        bool isKnown;
        std::string text;  // JSON; if the origin is not known, the reason for that
    };

    // `onOrigin` may be called never, once or several times.
    virtual void Start(std::function<void(const Origin&)> onOrigin);
    virtual std::string InstallId() const { return {}; }  // the service's id for this copy of the game
    virtual std::optional<std::string> AdvertisingId() const { return std::nullopt; }

    std::string origin;  // the origin that Start reports, as JSON; a script has to set it before the start
};

// Collects what helps to understand a crash: the player's id, values by key, and breadcrumbs, which are short
// texts about what happened last. This class prints them together with the report of a crash.
class CrashReports : public Service<CrashReports> {
public:
    virtual void SetUserId(std::string id);
    virtual void SetKey(const std::string& key, std::string value);
    virtual void Leave(std::string breadcrumb);  // adds a breadcrumb

    std::string userId;
    OrderedMap<std::string, std::string> keys;
    std::deque<std::string> breadcrumbs;  // the latest twenty, the oldest first

private:
    void Note() const;  // hands all texts to the crash handler, as they can't be collected during a crash
};

// The remote config: values that the game's makers can change without an update of the game. In this class
// there are none until a script publishes them. A published value is first fetched and then activated before
// Get gives it.
class RemoteConfig : public Service<RemoteConfig> {
    DESCRIBED_RECORD()
public:
    // Where a value comes from. Remote values come from the service and Default values from SetDefaults.
    // Static means that neither has the value, so the text is empty.
    DESCRIBED_NESTED_ENUM(Source, int, Static = 0, Default = 1, Remote = 2)
    // How Fetch ends. Pending means that an earlier call hasn't ended yet, and Throttled that the game has
    // asked too often.
    DESCRIBED_NESTED_ENUM(Outcome, int, Success = 0, Pending = 1, Invalid = 2, Throttled = 3, Error = 4)
    struct Found {
        std::string text;
        Source source = Source::Static;
    };
    struct Change {
        std::vector<std::string> keys;  // of the values that were published
        std::string error;              // empty if nothing went wrong
    };
    using Values = OrderedMap<std::string, std::string>;

    virtual Found Get(std::string_view key) const;
    virtual void SetDefaults(Values values, std::function<void(bool isDone)> onEnd);
    virtual void Fetch(std::function<void(Outcome)> onEnd);
    // From now on, Get gives the values that were fetched last.
    virtual void Activate(std::function<void(bool isDone)> onEnd);
    // `onChange` is called whenever values are published. There is only one listener.
    virtual void Listen(std::function<void(const Change&)> onChange) { listener = std::move(onChange); }

    // ---- For tests and scripts
    void Publish(const std::string& key, const std::string& value);
    Outcome outcome = Outcome::Success;           // how the next calls of Fetch end
    bool takesDefaults = true, activates = true;  // whether SetDefaults and Activate work

private:
    Values defaults, published, fetched, active;
    std::function<void(const Change&)> listener;
};

}  // namespace engine
