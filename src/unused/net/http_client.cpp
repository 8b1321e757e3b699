/*
 * Posts a JSON question to a server and hands the parsed answer to a callback.
 * SendCmdAskConversionData builds the question from the install id, SendCmdPost checks that it can
 * be sent, and the Post routine sends it and waits for the end frame by frame. The time limit
 * counts from one start time that the posts share in the component.
 */
#include "unused/net/http_client.h"

#include "engine/core/time.h"
#include "engine/host/application.h"
#include "engine/net/web_request.h"
#include "engine/services/analytics.h"
#include "net/http_commands.h"
#include "net/json_answer.h"
#include "net/network_infos.h"

namespace Orvale {

DESCRIBE(HttpClient, waitTime)

static constexpr std::string_view kPackage = "com.pellix.zombie.torvane";

void HttpClient::OnCreate() {
    if (!instance) instance = this;
}

bool HttpClient::isInternetReachable() { return engine::Application::IsNetworkReachable(); }

std::string HttpClient::GetRequestAPI(const std::string& host, const std::string& port,
                                      const std::string& api) {
    return HttpCommands::GetRequestAPI(host, port, api);
}

void HttpClient::SendCmdAskConversionData(Answered onAnswer) {
    const std::string id = engine::Attribution::Current().InstallId();
    // Without an id nothing is sent and onAnswer is not called, so a caller must not wait for it.
    if (id.empty()) return;
    SendCmdPost(engine::Value::Members{{"fromclient", "yes"}, {"bundle_id", kPackage}, {"appsflyer_id", id}},
                std::move(onAnswer));
}

void HttpClient::SendCmdPost(const engine::Value& question, Answered onAnswer) {
    if (!isInternetReachable() || NetworkInfos::ServerConversionDataUrl().empty()) return;
    // Set before the routine starts, since Post measures its limit from here. Unscaled time keeps
    // the limit running when the game is slowed or paused.
    elapsedTimeDataPOSTJson = engine::Time::UnscaledNow();
    StartRoutine(Post(question.ToJson(), std::make_shared<Answered>(std::move(onAnswer))));
}

// The body and the callback come by value, so the routine owns them across its waits, after the
// caller has returned.
engine::Routine<> HttpClient::Post(std::string body, std::shared_ptr<Answered> onAnswer) {
    engine::WebQuery query;
    query.url = NetworkInfos::SafeUrl(
        GetRequestAPI(NetworkInfos::ServerConversionDataUrl(), NetworkInfos::ServerConversionDataPort(), ""));
    query.method = "POST";
    query.headers = {{"ContentType", "application/json"}};
    query.body = std::move(body);
    const auto request = engine::WebRequests::Send(std::move(query));
    while (!request->IsDone()) {
        if (engine::Time::UnscaledNow() - elapsedTimeDataPOSTJson > waitTime) {
            request->Cancel();
            co_return;
        }
        co_await engine::NextFrame();
    }
    // A failed request ends as quietly as one cancelled at the limit: the callback hears only of
    // success.
    if (request->Succeeded() && *onAnswer) (*onAnswer)(ReadJsonAnswer(request->Body()));
}

}  // namespace Orvale
