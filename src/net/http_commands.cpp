#include "net/http_commands.h"

#include "config/config_manager.h"
#include "config/tables/liveops/config_event_calendar.h"
#include "config/tables/screens/config_username.h"
#include "engine/core/log.h"
#include "engine/core/timer.h"
#include "engine/data/wall_clock.h"
#include "engine/net/web_request.h"
#include "engine/services/time_service.h"
#include "engine/text/format.h"
#include "liveops/real_time_controller.h"
#include "net/event_calendar.h"
#include "net/fhash.h"
#include "net/messages/command.pb.h"
#include "net/messages/loginResponse.pb.h"
#include "net/messages/queryEventRequest.pb.h"
#include "net/messages/updateScoreRequest.pb.h"
#include "net/network_infos.h"

// The game server gets a "frame" for each command: the id of the command, the check value of the message, and
// the message itself. The two numbers have four bytes each, the highest first. The answer is only a message.
namespace Orvale {

namespace {

std::string BigEndian(std::int32_t number) {
    std::string bytes;
    for (int shift = 24; shift >= 0; shift -= 8) bytes += static_cast<char>(number >> shift);
    return bytes;
}

// ---- A game without a server answers some commands itself:
//
//     login, time    the time of the time service
//     purchase       always success, because the store decides whether the player can buy
//     events, score  from a table (EventCalendar)
//     all others     an error, as if the server could not be reached

// Answers a login as well as a question for the time.
void AnswerWithTime(const HttpCommands::Answered& onAnswer) {
    engine::TimeService::Current().Ask([onAnswer](std::optional<engine::DateTime> time) {
        if (!time) return onAnswer({.error = "the time service doesn't answer"});
        // Both responses begin with the same fields, so the bytes of a LoginResponse also are a
        // GetServerTimeResponse.
        LoginResponse answer;
        answer.set_retcode(SUCCESS);
        answer.set_servertime(time->ToText(NetworkInfos::kTimeFormat));
        onAnswer({HttpCommands::kAnswered, answer.SerializeAsString()});
    });
}

std::string AnswerAboutEvents(const HttpCommands& question) {
    ConfigManager& tables = *ConfigManager::instance();
    const EventCalendar calendar{*tables.configEventCalendar(), *tables.configUsername()};
    // The player can set the device's clock to any date, so the time of the time service is better.
    const auto& clock = RealTimeController::Instance;
    const engine::DateTime now = clock && clock->Verified() ? clock->Now() : engine::WallClock::UtcNow();
    return question.cmdId == QUERY_EVENT
               ? calendar.Answer(static_cast<const QueryEventRequest&>(*question.request), now)
               : calendar.Answer(static_cast<const UpdateScoreRequest&>(*question.request), now);
}

std::string Success() {
    LoginResponse result;  // all responses begin with `retCode`, so these bytes fit for each of them
    result.set_retcode(SUCCESS);
    return result.SerializeAsString();
}

void AnswerLocally(const HttpCommands& question, const HttpCommands::Answered& onAnswer) {
    if (question.cmdId == LOGIN || question.cmdId == GET_SERVER_TIME) return AnswerWithTime(onAnswer);
    HttpCommands::Answer answer{.error = "there is no game server"};
    if (question.cmdId == BEGIN_IAP) answer = {HttpCommands::kAnswered, Success()};
    if (question.cmdId == QUERY_EVENT || question.cmdId == UPDATE_SCORE)
        answer = {HttpCommands::kAnswered, AnswerAboutEvents(question)};
    constexpr float kNextFrame = 0;  // callers rely on an answer that comes later, as from a server
    engine::Timer::AfterReal(kNextFrame, [onAnswer, answer] { onAnswer(answer); });
}

HttpCommands::Answer Read(const engine::WebRequest& request) {
    constexpr int kNoContent = 204;  // an HTTP status
    if (!request.Error().empty()) return {.error = request.Error()};
    if (!request.Succeeded()) return {.error = "the server answered " + std::to_string(request.Status())};
    return {request.Status() == kNoContent ? HttpCommands::kNoBody : HttpCommands::kAnswered, request.Body()};
}

}  // namespace

HttpCommands::HttpCommands(int cmdId, std::unique_ptr<google::protobuf::Message> request)
    : cmdId(cmdId), request(std::move(request)) {}
HttpCommands::~HttpCommands() = default;

std::string HttpCommands::Frame() const {
    if (!request) return BigEndian(cmdId) + BigEndian(0);  // without a message, the check value is 0
    const std::string message = request->SerializeAsString();
    return BigEndian(cmdId) + BigEndian(Fhash::hash(message)) + message;
}

void HttpCommands::SendCommand(Answered onAnswer, const std::string& fullUrl) const {
    const std::string url =
        fullUrl.empty() ? NetworkInfos::ServerLogicUrlNew() : NetworkInfos::SafeUrl(fullUrl);
    if (url.empty()) return AnswerLocally(*this, onAnswer);
    const std::string& name = CmdId_Name(static_cast<CmdId>(cmdId));
    engine::log::Info(engine::Format("--> post: Requesting url command {0}: {1}",
                                     name.empty() ? std::to_string(cmdId) : name, url));
    engine::WebQuery query{.url = url, .method = "POST", .body = Frame(), .timeout = *waitTime};
    // These are not the usual HTTP headers, in spite of their names. The game server's protocol wants them
    // like this.
    query.headers = {{"ContentType", "application/x-www-form-urlencoded"}, {"Method", "POST"}};
    engine::WebRequests::Send(
        std::move(query),
        [onAnswer = std::move(onAnswer)](const engine::WebRequest& request) { onAnswer(Read(request)); });
}

std::string HttpCommands::GetRequestAPI(const std::string& host, const std::string& port,
                                        const std::string& api) {
    return "http://" + host + ":" + port + (api.empty() ? "" : "/" + api);
}

}  // namespace Orvale
