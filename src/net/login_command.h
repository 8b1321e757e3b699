#pragma once

#include <functional>
#include <string>
#include <vector>

namespace Orvale {

struct LoginResponse {
    std::string serverTime;  // "2025/03/01 18:30:00"
    bool enableGiftCode = false;
    int forceUpdate = 0;  // 1: recommended, 2: required
    std::vector<int> shopBankHideCategories;
};

// The two questions that the game server is asked by itself. There is no connection to one yet: the time
// service answers both.
struct LoginCommand {
    static constexpr int kSuccess = 1, kTransportError = 902;
    static constexpr const char* kTimeFormat = "yyyy/MM/dd HH:mm:ss";

    static void SendCommand(std::function<void(int result, const LoginResponse&)> onAnswer);
};

struct GetServerTimeCommand {
    static void SendCommand(std::function<void(int result, const std::string& serverTime)> onAnswer);
};

}  // namespace Orvale
