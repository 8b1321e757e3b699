#pragma once

#include <string_view>

namespace Orvale {

// Messages that nobody reads any more: they go nowhere.
class GameLog {
public:
    static void LogMessage(std::string_view) {}
    static void LogWarning(std::string_view) {}
    static void LogError(std::string_view) {}
};

}  // namespace Orvale
