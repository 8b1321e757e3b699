#pragma once

#include <string_view>

namespace Orvale {

// Messages to developers. Nobody reads them any more, so they go nowhere, except warnings while the cheat
// flag is on. What a player's log should hold goes to engine::log.
class CDebug {
public:
    static void Warning(std::string_view message);

    template <class Message>
    static void Log(const Message&, std::string_view = {}) {}
    template <class Message>
    static void LogWarning(const Message&) {}
    static void LogError(std::string_view) {}
    static void LogR(std::string_view, std::string_view = {}) {}
    static void LogY(std::string_view, std::string_view = {}) {}
    static void LogG(std::string_view, std::string_view = {}) {}
    static void LogC(std::string_view, std::string_view = {}) {}
    static void LogM(std::string_view, std::string_view = {}) {}
    static void LogL(std::string_view, std::string_view = {}) {}
    static void LogW(std::string_view, std::string_view = {}) {}
    static void LogB(std::string_view, std::string_view = {}) {}
    static void LogO(std::string_view, std::string_view = {}) {}
    static void MLog(std::string_view, std::string_view = {}) {}
};

}  // namespace Orvale
