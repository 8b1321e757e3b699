#include "net/game_server_commands.h"

#include "core/build_info.h"
#include "engine/core/log.h"
#include "game/d_system.h"
#include "game/helpers/game_ids.h"
#include "game/user_data.h"
#include "liveops/short_time/config_event_short_time_first_record.h"
#include "net/messages/backupDataRequest.pb.h"
#include "net/messages/backupDataResponse.pb.h"
#include "net/messages/beginIAPRequest.pb.h"
#include "net/messages/beginIAPResponse.pb.h"
#include "net/messages/claimRedeemCodeRequest.pb.h"
#include "net/messages/claimRedeemCodeResponse.pb.h"
#include "net/messages/command.pb.h"
#include "net/messages/deleteDataRequest.pb.h"
#include "net/messages/deleteDataResponse.pb.h"
#include "net/messages/getServerTimeRequest.pb.h"
#include "net/messages/getServerTimeResponse.pb.h"
#include "net/messages/loadDataRequest.pb.h"
#include "net/messages/loadDataResponse.pb.h"
#include "net/messages/loginRequest.pb.h"
#include "net/messages/loginResponse.pb.h"
#include "net/messages/queryEventRequest.pb.h"
#include "net/messages/queryEventResponse.pb.h"
#include "net/messages/setConfigRequest.pb.h"
#include "net/messages/setConfigResponse.pb.h"
#include "net/messages/updateScoreRequest.pb.h"
#include "net/messages/updateScoreResponse.pb.h"
#include "net/network_infos.h"

namespace Orvale {

namespace {

// ---- The log

// What the log says about the answer to a command. An empty text writes nothing.
struct Lines {
    int cmdId;
    std::string_view answered, noBody, failed;
};

constexpr Lines kLines[] = {
    {LOGIN, "Request Login Success: ", "Request Login Error: null response", "Request Login Error: "},
    {LOAD_DATA, "Request Load Data Success: ", "Request Load Data Error: null response",
     "Request Load Data Error: "},
    {BACKUP_DATA, "Request Backup Data Success: ", "Request Backup Data Error: null response",
     "Request Backup Data Error: "},
    {DELETE_DATA, "Request Delete Data Success: ", "Request Delete Data Error: null response",
     "Request Delete Data Error: "},
    {BEGIN_IAP, "Request Begin IAP Success: ", "Request Begin IAP Error: null response",
     "Request Begin IAP Error: "},
    {QUERY_EVENT, "Request Query Event Success: ", "Request Query Event Error: null response",
     "Request Query Event Error: "},
    {SET_CONFIG, "Set Config Event Success: ", "Request Set Config Error: null response",
     "Request Set Config Error: "},
    {CLAIM_REDEEM_CODE, "", "Request Claim redeem code: null response", ""},
    {GET_SERVER_TIME, "Request Server Time Success: ", "Request Server Time Error: null response",
     "Request Server Time Error: "},
    {UPDATE_SCORE, "", "Request update score: null response", "Request update score error: "},
};

void LogAnswer(std::string_view line, const std::string& detail) {
    if (!line.empty()) engine::log::Info("--> post: " + std::string(line) + detail);
}

// What the log says after the line: the server's time or message, if the answer has one, or else its result.
template <class Response>
std::string DetailOf(const Response& answer) {
    if constexpr (requires { answer.servertime(); })
        return answer.servertime();
    else if constexpr (requires { answer.message(); })
        return answer.message();
    else
        return std::to_string(answer.retcode());
}

// ---- Requests

// Makes a message, and sets the platform if this kind of message has a field for it.
template <class Request>
std::unique_ptr<Request> NewRequest(std::string_view platform = DUtil::CurrentPlatformToString()) {
    auto request = std::make_unique<Request>();
    if constexpr (requires { request->set_platform(""); }) request->set_platform(std::string(platform));
    return request;
}

// A request that only needs the player's id.
template <class Request>
std::unique_ptr<Request> NewRequestAbout(const std::string& userId) {
    auto request = NewRequest<Request>();
    request->set_userid(userId);
    return request;
}

// With `all` the server answers with all events of this kind, otherwise with the current or next one.
std::unique_ptr<QueryEventRequest> EventQuery(std::string_view eventType, const std::string& userID,
                                              int highestMission, int userType, std::string_view buildVer,
                                              std::string_view platform, bool all) {
    auto request =
        NewRequest<QueryEventRequest>(platform.empty() ? DUtil::CurrentPlatformToString() : platform);
    request->set_eventtype(std::string(eventType));
    request->set_buildversion(std::string(buildVer));
    request->set_userid(userID);
    request->set_highestmission(highestMission);
    request->set_usertype(userType);
    request->set_requestall(all);
    return request;
}

std::unique_ptr<QueryEventRequest> EventQuery(std::string_view eventID, bool all) {
    const DSystem& game = *DSystem::instance();
    return EventQuery(eventID, game.GetUserId(), game.GetHighestMissionID(), game.userData->userType,
                      BuildInfo::BuildVersion, {}, all);
}

}  // namespace

template <class Response>
void GameServerCommand<Response>::SendCommand(Callback callback) const {
    const Lines& lines = *std::ranges::find(kLines, cmdId, &Lines::cmdId);
    const auto read = [&lines, callback = std::move(callback)](const Answer& answer) {
        Response response;
        if (answer.code == kNoBody) {
            LogAnswer(lines.noBody, "");
        } else if (answer.code == kAnswered && response.ParseFromString(answer.body)) {
            LogAnswer(lines.answered, DetailOf(response));
            return callback(kAnswered, response);
        } else {
            LogAnswer(lines.failed, answer.code == kAnswered ? "the answer can't be read" : answer.error);
        }
        callback(answer.code == kNoBody ? kNoBody : kTransportError, Response());
    };
    HttpCommands::SendCommand(read, cmdId == UPDATE_SCORE ? NetworkInfos::ServerEventUrlNew() : "");
}

template class GameServerCommand<BackupDataResponse>;
template class GameServerCommand<BeginIAPResponse>;
template class GameServerCommand<ClaimRedeemCodeResponse>;
template class GameServerCommand<DeleteDataResponse>;
template class GameServerCommand<GetServerTimeResponse>;
template class GameServerCommand<LoadDataResponse>;
template class GameServerCommand<LoginResponse>;
template class GameServerCommand<QueryAllEventResponse>;
template class GameServerCommand<QueryEventResponse>;
template class GameServerCommand<SetConfigResponse>;
template class GameServerCommand<UpdateScoreResponse>;

LoginCommand::LoginCommand(std::string_view buildVer)
    : GameServerCommand(LOGIN, [&] {
          auto request = NewRequest<LoginRequest>();
          request->set_buildversion(std::string(buildVer));
          return request;
      }()) {}

GetServerTimeCommand::GetServerTimeCommand()
    : GameServerCommand(GET_SERVER_TIME, NewRequest<GetServerTimeRequest>()) {}

BackupDataCommand::BackupDataCommand(const std::string& userId, std::string userData)
    : GameServerCommand(BACKUP_DATA, [&] {
          auto request = NewRequestAbout<BackupDataRequest>(userId);
          request->set_userdata(std::move(userData));
          return request;
      }()) {}

LoadDataCommand::LoadDataCommand(const std::string& userId)
    : GameServerCommand(LOAD_DATA, NewRequestAbout<LoadDataRequest>(userId)) {}

DeleteDataCommand::DeleteDataCommand(const std::string& userId)
    : GameServerCommand(DELETE_DATA, NewRequestAbout<DeleteDataRequest>(userId)) {}

BeginIAPCommand::BeginIAPCommand(const std::string& userId, const std::string& skuIAP,
                                 const std::string& appsflyerId, const std::string& currency,
                                 const std::string& localPrice, int highestMissionID, bool isCheatingUser,
                                 int lowestMissionID, int clientSession)
    : GameServerCommand(BEGIN_IAP, [&] {
          auto request = NewRequestAbout<BeginIAPRequest>(userId);
          request->set_skuiap(skuIAP);
          request->set_appsflyerid(appsflyerId);
          request->set_currency(currency);
          request->set_localprice(localPrice);
          request->set_highestmissionid(highestMissionID);
          request->set_ischeatinguser(isCheatingUser);
          request->set_lowestmissionid(lowestMissionID);
          request->set_clientsession(clientSession);
          return request;
      }()) {}

ClaimRedeemCodeCommand::ClaimRedeemCodeCommand(const std::string& redeemCode)
    : GameServerCommand(CLAIM_REDEEM_CODE, [&] {
          auto request = NewRequest<ClaimRedeemCodeRequest>();
          request->set_redeemcode(redeemCode);
          return request;
      }()) {}

QueryEventCommand::QueryEventCommand(std::string_view eventID)
    : GameServerCommand(QUERY_EVENT, EventQuery(eventID, /*all=*/false)) {}

QueryEventCommand::QueryEventCommand(std::string_view eventType, const std::string& userID,
                                     int highestMission, int userType, std::string_view buildVer,
                                     std::string_view platform)
    : GameServerCommand(QUERY_EVENT, EventQuery(eventType, userID, highestMission, userType, buildVer,
                                                platform, /*all=*/false)) {}

QueryAllEventCommand::QueryAllEventCommand(std::string_view eventID)
    : GameServerCommand(QUERY_EVENT, EventQuery(eventID, /*all=*/true)) {}

UpdateScoreCommand::UpdateScoreCommand(const ConfigEventShortTimeFirstRecord& configEvent, float score,
                                       const std::string& countryCode, const std::vector<int>& rankMarks)
    : UpdateScoreCommand(DUtil::CurrentPlatformToString(), BuildInfo::BuildVersion,
                         DSystem::instance()->userData->udid, DSystem::instance()->userData->playerName,
                         // In spite of the parameter's name, this is the number of purchases.
                         static_cast<float>(DSystem::instance()->userData->purchasedCount), configEvent,
                         score, countryCode, rankMarks) {
    if (countryCode.empty()) engine::log::Error("A score without a country");
}

UpdateScoreCommand::UpdateScoreCommand(std::string_view platform, std::string_view buildVersion,
                                       const std::string& userId, const std::string& username,
                                       float purchasedMoney,
                                       const ConfigEventShortTimeFirstRecord& configEvent, float score,
                                       const std::string& countryCode, const std::vector<int>& rankMarks)
    : GameServerCommand(UPDATE_SCORE, [&] {
          auto request = NewRequest<UpdateScoreRequest>(platform);
          request->set_buildversion(std::string(buildVersion));
          request->set_userid(userId);
          request->set_username(username);
          request->set_purchasedmoney(purchasedMoney);
          request->set_eventid(configEvent.EventName);
          request->set_eventstart(configEvent.EventStartTimeStamp.ToText(NetworkInfos::kTimeFormat));
          request->set_eventend(configEvent.EventEndTimeStamp.ToText(NetworkInfos::kTimeFormat));
          request->set_score(score);
          request->set_countrycode(countryCode);
          for (const int mark : rankMarks) request->add_rankmarks(mark);
          return request;
      }()) {}

SetConfigCommand::SetConfigCommand(const std::string& configName, const std::string& value)
    : GameServerCommand(SET_CONFIG, [&] {
          auto request = NewRequest<SetConfigRequest>();
          request->set_configname(configName);
          request->set_value(value);
          return request;
      }()) {}

}  // namespace Orvale
