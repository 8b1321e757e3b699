#include "engine/services/analytics.h"

#include <algorithm>
#include <fstream>

#include "engine/core/timer.h"
#include "engine/data/value.h"
#include "engine/host/crash_report.h"
#include "engine/host/script_target.h"
#include "engine/text/ids.h"
#include "engine/text/text.h"

namespace engine {

DESCRIBE(Analytics, journal, startFailure)
DESCRIBE(Attribution, origin)
DESCRIBE(RemoteConfig, outcome, takesDefaults, activates, Publish)
// Scripts can use the members in the service's DESCRIBE list.
static const ScriptTarget analyticsInScripts([] { return &Analytics::Current(); });
static const ScriptTarget attributionInScripts([] { return &Attribution::Current(); });
static const ScriptTarget remoteConfigInScripts([] { return &RemoteConfig::Current(); });

namespace {

constexpr std::size_t kEventsKept = 100, kBreadcrumbsKept = 20;

// Gives a line such as: Attribution af_rating {"af_stars":"3"}
std::string JournalLine(const AnalyticsEvent& event) {
    Value values = Value::Members{};
    for (const auto& [key, value] : event.parameters) {
        std::string text = value;
        for (const std::string& id : event.ids)
            if (!id.empty()) text = Replace(text, id, EndOfId(id));
        values[key] = text;
    }
    return ToText(event.receiver) + ' ' + event.name + ' ' + values.ToJson() + '\n';
}

}  // namespace

// ---- Events

void Analytics::Start(EventReceiver, const Settings&, std::function<void(const std::string&)> onEnd) {
    Timer::AfterReal(0, [onEnd = std::move(onEnd), failure = startFailure] { onEnd(failure); });
}

void Analytics::Log(AnalyticsEvent event) {
    if (!journal.empty()) std::ofstream(journal, std::ios::app) << JournalLine(event);
    if (events.size() == kEventsKept) events.pop_front();
    events.push_back(std::move(event));
}

const AnalyticsEvent* Analytics::Last(std::string_view name) const {
    const auto found = std::ranges::find(events.rbegin(), events.rend(), name, &AnalyticsEvent::name);
    return found == events.rend() ? nullptr : &*found;
}

void Attribution::Start(std::function<void(const Origin&)> onOrigin) {
    if (!origin.empty())
        Timer::AfterReal(0, [onOrigin = std::move(onOrigin), text = origin] {
            onOrigin({/*isKnown=*/true, text});
        });
}

// ---- Crashes

void CrashReports::SetUserId(std::string id) {
    userId = std::move(id);
    Note();
}

void CrashReports::SetKey(const std::string& key, std::string value) {
    keys[key] = std::move(value);
    Note();
}

void CrashReports::Leave(std::string breadcrumb) {
    if (breadcrumbs.size() == kBreadcrumbsKept) breadcrumbs.pop_front();
    breadcrumbs.push_back(std::move(breadcrumb));
    Note();
}

void CrashReports::Note() const {
    std::string text = "user = " + userId + '\n';
    for (const auto& [key, value] : keys) text += key + " = " + value + '\n';
    for (const std::string& breadcrumb : breadcrumbs) text += breadcrumb + '\n';
    SetCrashNotes(text);
}

// ---- Remote values

RemoteConfig::Found RemoteConfig::Get(std::string_view key) const {
    if (const std::string* value = active.Find(key)) return {*value, Source::Remote};
    if (const std::string* value = defaults.Find(key)) return {*value, Source::Default};
    return {};
}

void RemoteConfig::SetDefaults(Values values, std::function<void(bool)> onEnd) {
    if (takesDefaults) defaults = std::move(values);
    Timer::AfterReal(0, [onEnd = std::move(onEnd), isDone = takesDefaults] { onEnd(isDone); });
}

void RemoteConfig::Fetch(std::function<void(Outcome)> onEnd) {
    if (outcome == Outcome::Success) fetched = published;
    Timer::AfterReal(0, [onEnd = std::move(onEnd), outcome = outcome] { onEnd(outcome); });
}

void RemoteConfig::Activate(std::function<void(bool)> onEnd) {
    if (activates) active = fetched;
    Timer::AfterReal(0, [onEnd = std::move(onEnd), isDone = activates] { onEnd(isDone); });
}

void RemoteConfig::Publish(const std::string& key, const std::string& value) {
    published[key] = value;
    if (listener) Timer::AfterReal(0, [listener = listener, key] { listener({{key}, /*error=*/{}}); });
}

}  // namespace engine
