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
// None: not sent yet. DRequest::State explains the two errors.
DESCRIBED_ENUM(RequestState, int, None = 0, WaitResponse = 1, HttpError = 2, Error = 3, Finished = 4)

// A request to the cloud functions, and the answer. DDatabaseServer sends it and calls one of its handlers.
class DRequest {
public:
    using DelegateOnResponse = std::function<void(const DRequest&)>;

    // `token` proves to the server who the player is. Without a token, none is sent.
    DRequest(MethodType method, std::string url, std::string token = {});

    // The content depends on the method. Post sends the fields as a form, or instead the text of SetPostBody.
    // Put sends the fields as a JSON object, and PutOctetStream the bytes of SetOctetStream. The others send
    // nothing.
    void AddField(const std::string& name, const std::string& value);
    void SetPostBody(std::string text, std::string contentType);
    void SetOctetStream(std::string bytes) { octetStream = std::move(bytes); }
    void AddHeaderField(const std::string& name, std::string value) { headers[name] = std::move(value); }

    void SendRequest();
    void Update();  // looks whether the answer has come; has to be called in each frame

    // With Error, the server has refused the request (status 500), and Response says why. HttpError stands
    // for all other failures, and has no response.
    RequestState State() const { return state; }
    bool IsOver() const { return state > RequestState::WaitResponse; }
    const std::string& Response() const { return response; }
    const std::string& Url() const { return url; }
    std::string Method() const { return engine::ToText(method); }

    DelegateOnResponse OnResponse, OnError, OnHttpError;  // for the states Finished, Error and HttpError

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
