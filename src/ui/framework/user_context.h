#pragma once

#include <map>
#include <optional>
#include <string>

#include "engine/core/per_run.h"
#include "engine/data/value.h"

namespace PimLibs {

// Named values of the player that the framework shares. None is among those that are kept between runs yet.
class UserContext {
public:
    static UserContext& Instance() {
        static engine::PerRun<UserContext> instance;
        return *instance;
    }

    engine::Value& GetOrCreate(const std::string& key) { return Properties[key]; }
    // A text as it is, anything else as JSON; none for an unknown key.
    std::optional<std::string> Text(const std::string& key) const {
        const auto found = Properties.find(key);
        if (found == Properties.end()) return std::nullopt;
        return found->second.IsText() ? found->second.AsText() : found->second.ToJson();
    }

private:
    std::map<std::string, engine::Value> Properties;
};

}  // namespace PimLibs
