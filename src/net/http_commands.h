#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/core/per_run.h"

namespace google::protobuf {
class Message;
}

namespace Orvale {

// A question to the game server, before it is asked: the frame around a message, and the way out. What can be
// asked stands in game_server_commands.h.
class HttpCommands {
public:
    static constexpr int kAnswered = 1, kNoBody = -2, kTransportError = 902;

    struct Answer {
        int code = kTransportError;
        std::string body, error;
    };
    using Answered = std::function<void(const Answer&)>;

    HttpCommands(int cmdId, std::unique_ptr<google::protobuf::Message> request);
    ~HttpCommands();

    const int cmdId;                                           // a CmdId
    const std::unique_ptr<google::protobuf::Message> request;  // none for a command without a message

    std::string Frame() const;
    // Posts the frame: to the game server, unless it is another address. The answer comes once, in a later
    // frame.
    void SendCommand(Answered onAnswer, const std::string& fullUrl = {}) const;

    static std::string GetRequestAPI(const std::string& host, const std::string& port,
                                     const std::string& api);

    static inline engine::PerRun<float> waitTime{15};  // seconds for an answer
};

}  // namespace Orvale
