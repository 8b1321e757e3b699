#include "net/d_request.h"

#include "engine/data/value.h"
#include "engine/net/web_request.h"
#include "engine/text/text.h"

namespace Orvale {

DRequest::DRequest(MethodType method, std::string url, std::string token)
    : method(method), url(std::move(url)), token(std::move(token)) {}

void DRequest::AddField(const std::string& name, const std::string& value) {
    fields.emplace_back(name, value);
}

void DRequest::SetPostBody(std::string text, std::string contentType) {
    postContent = std::move(text);
    postContentType = std::move(contentType);
}

void DRequest::SendRequest() {
    // A server could redirect the request to another host, which must not get the player's token.
    engine::WebQuery query{.url = url, .timeout = *waitTime, .follows = token.empty()};
    switch (method) {
        case MethodType::Post: {
            query.method = "POST";
            if (!postContent.empty() && !postContentType.empty()) {
                query.body = postContent;
                query.headers.emplace_back("content-type", postContentType);
                break;
            }
            std::vector<std::string> form;
            for (const auto& [name, value] : fields)
                form.push_back(engine::EscapeForUrl(name) + "=" + engine::EscapeForUrl(value));
            query.body = engine::Join(form, "&");
            break;
        }
        case MethodType::Put:
            query.method = "PUT";
            query.body = engine::Value(engine::Value::Members(fields.begin(), fields.end())).ToJson();
            query.headers.emplace_back("content-type", "application/json");
            break;
        case MethodType::PutOctetStream:
            query.method = "PUT";
            query.body = octetStream;
            query.headers.emplace_back("content-type", "application/octet-stream");
            break;
        default:  // a WebQuery without a method is a GET
            break;
    }
    if (!token.empty()) query.headers.emplace_back("auth-token", token);
    query.headers.insert(query.headers.end(), headers.begin(), headers.end());
    state = RequestState::WaitResponse;
    request = engine::WebRequests::Send(std::move(query));
}

void DRequest::Update() {
    if (state != RequestState::WaitResponse || !request->IsDone()) return;
    constexpr int kRefused = 500;  // the HTTP status with which the cloud functions refuse a request
    const bool isRefused = request->Error().empty() && request->Status() == kRefused;
    state = request->Succeeded() ? RequestState::Finished
            : isRefused          ? RequestState::Error
                                 : RequestState::HttpError;
    if (state != RequestState::HttpError) response = request->Body();
    request.reset();
}

}  // namespace Orvale
