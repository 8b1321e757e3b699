#pragma once

#include <deque>
#include <optional>
#include <string>

#include "engine/core/ordered_map.h"
#include "engine/services/service.h"

namespace engine {

struct AnalyticsEvent {
    std::string name;
    OrderedMap<std::string, std::string> parameters;
};

// Hears what players do. Locally it keeps the latest events and sends nothing anywhere.
class Analytics : public Service<Analytics> {
public:
    virtual void Log(AnalyticsEvent event);
    virtual void SetUserProperty(const std::string& name, std::string value) { properties[name] = value; }

    const AnalyticsEvent* Last(std::string_view name) const;  // none when there was no such event
    std::deque<AnalyticsEvent> events;
    std::string journal;  // a file that gets a line for each event; empty: none
    OrderedMap<std::string, std::string> properties;
};

// Knows where an install came from. Locally: from nowhere, and there is no id for advertisers.
class Attribution : public Service<Attribution> {
public:
    virtual std::string InstallId() const { return {}; }
    virtual std::optional<std::string> AdvertisingId() const { return std::nullopt; }
};

// What goes along with the report of a crash.
class CrashReports : public Service<CrashReports> {
public:
    virtual void SetKey(const std::string& key, std::string value) { keys[key] = std::move(value); }
    virtual void Leave(std::string breadcrumb) { lastBreadcrumb = std::move(breadcrumb); }

    OrderedMap<std::string, std::string> keys;
    std::string lastBreadcrumb;
};

// Values that the game's makers can change from afar. Locally there are none until a test sets them.
class RemoteConfig : public Service<RemoteConfig> {
public:
    virtual std::string Get(std::string_view key, std::string missing = {}) const;

    OrderedMap<std::string, std::string> values;
};

}  // namespace engine
