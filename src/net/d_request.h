#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>

#include "engine/core/enum_info.h"
#include "engine/core/per_run.h"

namespace engine {
class WebRequest;
}

namespace Orvale {

DESCRIBED_ENUM(MethodType, int, Get = 0, Post = 1, Put = 2, GetOctetStream = 3, PutOctetStream = 4)
DESCRIBED_ENUM(RequestState, int, None = 0, WaitResponse = 1, HttpError = 2, Error = 3, Finished = 4)

// One request to the cloud functions, and what became of it. DDatabaseServer sends it.
class DRequest {
public:
    using DelegateOnResponse = std::function<void(const DRequest&)>;

    DRequest(MethodType method, std::string url, std::string token = {});

    void AddField(const std::string& name, const std::string& value);  // of a form, or of a Put's JSON
    void SetPostBody(std::string text, std::string contentType);       // in place of the form
    void SetOctetStream(std::string bytes) { octetStream = std::move(bytes); }
    void AddHeaderField(const std::string& name, std::string value) { headers[name] = std::move(value); }

    void SendRequest();
    void Update();  // takes in the answer once it is there

    // Error is the server's own word (status 500), with its body. All else that goes wrong is HttpError.
    RequestState State() const { return state; }
    bool IsOver() const { return state > RequestState::WaitResponse; }
    const std::string& Response() const { return response; }
    const std::string& Url() const { return url; }
    std::string Method() const { return engine::ToText(method); }

    DelegateOnResponse OnResponse, OnError, OnHttpError;

    static inline engine::PerRun<float> waitTime{30};  // seconds for an answer

private:
    const MethodType method;
    const std::string url, token;
    std::vector<std::pair<std::string, std::string>> fields;
    std::string postContent, postContentType, octetStream;
    std::map<std::string, std::string> headers;
    RequestState state = RequestState::None;
    std::string response;
    std::shared_ptr<engine::WebRequest> request;
};

}  // namespace Orvale
