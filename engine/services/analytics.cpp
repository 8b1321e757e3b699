#include "engine/services/analytics.h"

#include <algorithm>
#include <fstream>

#include "engine/data/value.h"

namespace engine {

namespace {
constexpr std::size_t kEventsKept = 100;
}

void Analytics::Log(AnalyticsEvent event) {
    if (!journal.empty()) {
        Value line;
        for (const auto& [key, value] : event.parameters) line[key] = value;
        std::ofstream(journal, std::ios::app) << event.name << ' ' << line.ToJson() << '\n';
    }
    if (events.size() == kEventsKept) events.pop_front();
    events.push_back(std::move(event));
}

const AnalyticsEvent* Analytics::Last(std::string_view name) const {
    const auto found = std::ranges::find(events.rbegin(), events.rend(), name, &AnalyticsEvent::name);
    return found == events.rend() ? nullptr : &*found;
}

std::string RemoteConfig::Get(std::string_view key, std::string missing) const {
    const std::string* value = values.Find(key);
    return value ? *value : missing;
}

}  // namespace engine
