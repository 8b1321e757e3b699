#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/core/per_run.h"

namespace google::protobuf {
class Message;
}

namespace Orvale {

// Sends a message to the game server. Code that wants to ask something uses the commands in
// game_server_commands.h, which are derived from this class.
class HttpCommands {
public:
    // How a request has ended.
    static constexpr int kAnswered = 1;
    static constexpr int kNoBody = -2;           // the answer was empty
    static constexpr int kTransportError = 902;  // no answer came, or the server reported an error

    struct Answer {
        int code = kTransportError;
        std::string body, error;  // the message, or the reason why there is none
    };
    using Answered = std::function<void(const Answer&)>;

    HttpCommands(int cmdId, std::unique_ptr<google::protobuf::Message> request);
    ~HttpCommands();

    const int cmdId;                                           // a CmdId, such as LOGIN
    const std::unique_ptr<google::protobuf::Message> request;  // null for a command without a message

    std::string Frame() const;  // the bytes that are sent
    // An empty `fullUrl` stands for the game server. `onAnswer` is called once, in a later frame. If the game
    // has no server, it answers the request itself.
    void SendCommand(Answered onAnswer, const std::string& fullUrl = {}) const;

    static std::string GetRequestAPI(const std::string& host, const std::string& port,
                                     const std::string& api);  // "http://HOST:PORT/API"

    static inline engine::PerRun<float> waitTime{15};  // seconds for an answer
};

}  // namespace Orvale
