#include "core/event_manager.h"

#include <algorithm>
#include <string>

#include "core/cutoff_manager.h"
#include "engine/core/contain.h"
#include "engine/core/log.h"
#include "engine/text/format.h"
#include "engine/text/text.h"

namespace Orvale {

namespace {

// Finds a name in Handler::signature. The compiler writes such a signature as "... [with auto function =
// &Orvale::GunSystem::OnBattleEvent; Event = Orvale::BattleEvent]". For the label "Event = " the result is
// "Orvale.BattleEvent".
std::string NameIn(std::string_view signature, std::string_view label) {
    const auto start = signature.rfind(label) + label.size();
    const auto end = signature.find_first_of(";]", start);
    return engine::Replace(signature.substr(start, end - start), "::", ".");
}
std::string EventName(std::string_view signature) { return NameIn(signature, "Event = "); }

}  // namespace

void EventManager::Add(std::type_index event, Handler handler) {
    if (CutoffManager::instance()->IsCutoff(EventName(handler.signature))) return;
    handlers[event].push_back(std::move(handler));
}

void EventManager::Remove(std::type_index event, const Handler& handler) {
    const auto list = handlers.find(event);
    if (list == handlers.end()) return;
    const auto first = std::ranges::find(list->second, handler);
    if (first != list->second.end()) list->second.erase(first);
}

// Calls the handlers from a copy of their list, because a handler may add and remove handlers, and may post
// another event. The memory of the copy is kept in `spareLists` for the next event.
void EventManager::Dispatch(std::type_index type, void* event) {
    const auto list = handlers.find(type);
    if (list == handlers.end() || list->second.empty()) return;

    std::vector<Handler> current;
    if (!spareLists.empty()) {
        current = std::move(spareLists.back());
        spareLists.pop_back();
    }
    current = list->second;  // copies the handlers into the memory of the spare list
    for (const Handler& handler : current) {
        if (handler.IsDestroyed()) {
            // The last two names are the class and the method.
            const auto names = engine::Split("." + NameIn(handler.signature, "= &"), ".");
            engine::log::Warning(engine::Format(
                "{0} destroyed but its {1} handler ({0}.{2}) is still registered, removing handler now.  "
                "The object should remove this handler itself to minimize leaks.",
                names[names.size() - 2], EventName(handler.signature), names.back()));
            Remove(type, handler);
        } else {
            engine::Contain(handler.object.Get(), [&] { handler.call(handler.target, event); });
        }
    }
    current.clear();
    spareLists.push_back(std::move(current));
}

}  // namespace Orvale
