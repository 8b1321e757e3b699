#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "engine/data/value.h"
#include "engine/scene/component.h"

namespace Orvale {

// An older way to ask a server, in JSON. It knows one question: where this install came from.
struct ServerHost {
    ServerHost(std::string h, std::string p) : host(std::move(h)), port(std::move(p)) {}
    std::string host, port;
};

struct CommandObj {
    using Response = std::function<void(int code, const std::string& data)>;
    CommandObj(int cmdid, std::string dt, Response resp)
        : cmdId(cmdid), data(std::move(dt)), response(std::move(resp)) {}
    int cmdId;
    std::string data;
    Response response;
};

class HttpClient : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Answered = std::function<void(const engine::Value& answer)>;

    static inline engine::Ref<HttpClient> instance;  // the first one
    static bool isInternetReachable();
    static std::string GetRequestAPI(const std::string& host, const std::string& port,
                                     const std::string& api);

    // Nothing is asked without a network, a server and an id; and only an answer is told.
    void SendCmdAskConversionData(Answered onAnswer);
    void SendCmdPost(const engine::Value& question, Answered onAnswer);

    float waitTime = 15;                // seconds
    float elapsedTimeDataPOSTJson = 0;  // when the last post of all began

private:
    void OnCreate() override;
    engine::Routine<> Post(std::string body, std::shared_ptr<Answered> onAnswer);
};

}  // namespace Orvale
