#include "liveops/event_kind.h"

#include <algorithm>

#include "engine/text/format.h"
#include "engine/text/text.h"

namespace Orvale {

namespace {
std::vector<EventKind>& EventKinds() {
    static std::vector<EventKind> kinds;
    return kinds;
}
}  // namespace

bool EventKind::Register(EventKind kind) {
    EventKinds().push_back(std::move(kind));
    std::ranges::sort(EventKinds(), {}, &EventKind::id);
    return true;
}

const std::vector<EventKind>& EventKind::All() { return EventKinds(); }

const EventKind* EventKind::Of(EventID id) {
    const auto found = std::ranges::find(All(), id, &EventKind::id);
    return found == All().end() ? nullptr : &*found;
}

std::optional<int> EventKind::NumberOf(std::string_view bundle) {
    return engine::ParseInt(engine::Split(bundle.substr(0, bundle.find('.')), "_").back());
}

int EventKind::TitleOf(std::string_view bundle) const {
    const int number = NumberOf(bundle).value_or(0);
    // The last title is not counted, because it is for all bundles without a title of their own.
    const bool hasOwnTitle = number > 0 && number < std::ssize(titles);
    return hasOwnTitle ? titles[number - 1] : titles.back();
}

}  // namespace Orvale
