/*
 * Looks up shared properties by key and hands out subscriptions to their announcements; a lookup
 * here doesn't make a missing property.
 */
#include "ui/framework/user_context.h"

namespace PimLibs {

UserContext& UserContext::Instance() {
    static engine::PerRun<UserContext> instance;
    return *instance;
}

Property* UserContext::Get(const std::string& key) const {
    const auto found = Properties.find(key);
    return found == Properties.end() ? nullptr : found->second.get();
}

std::optional<std::string> UserContext::Text(const std::string& key) const {
    const Property* property = Get(key);
    return property ? std::optional(property->Text()) : std::nullopt;
}

engine::Subscription UserContext::Subscribe(std::function<void(Property&)> handler) {
    // The token finds this handler again on removal. The lambda holds a bare this, so the context
    // must still exist then.
    const int token = announced.Add(std::move(handler));
    return engine::Subscription([this, token] { announced.Remove(token); });
}

}  // namespace PimLibs
