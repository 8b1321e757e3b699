#include "net/login_command.h"

#include "engine/services/time_service.h"

namespace Orvale {

void LoginCommand::SendCommand(std::function<void(int, const LoginResponse&)> onAnswer) {
    GetServerTimeCommand::SendCommand(
        [onAnswer](int result, const std::string& time) { onAnswer(result, {.serverTime = time}); });
}

void GetServerTimeCommand::SendCommand(std::function<void(int, const std::string&)> onAnswer) {
    engine::TimeService::Current().Ask([onAnswer](std::optional<engine::DateTime> time) {
        if (!time) return onAnswer(LoginCommand::kTransportError, {});
        onAnswer(LoginCommand::kSuccess, time->ToText(LoginCommand::kTimeFormat));
    });
}

}  // namespace Orvale
