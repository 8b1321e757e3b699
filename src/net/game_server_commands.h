#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "net/http_commands.h"

// The messages themselves are in net/messages/, one file each: "net/messages/loginResponse.pb.h".
class BackupDataResponse;
class BeginIAPResponse;
class ClaimRedeemCodeResponse;
class DeleteDataResponse;
class GetServerTimeResponse;
class LoadDataResponse;
class LoginResponse;
class QueryAllEventResponse;
class QueryEventResponse;
class SetConfigResponse;
class UpdateScoreResponse;

namespace engine {
class DateTime;
}

namespace Orvale {

struct ConfigEventShortTimeFirstRecord;

// All that is asked of the game server. A command is made, sent and dropped:
//
//     LoadDataCommand(user.ggid).SendCommand([](int code, const LoadDataResponse& answer) {
//         if (answer.retcode() == SUCCESS) …       // the server has done it, and says so
//     });
template <class Response>
class GameServerCommand : public HttpCommands {
public:
    // Called once, in a later frame. The code is 1 when an answer came, -2 when it had no body, and 902 for
    // no answer, or one that can't be read. Without an answer the message is a blank one, whose result is
    // FAIL.
    using Callback = std::function<void(int code, const Response& answer)>;
    void SendCommand(Callback callback) const;

protected:
    using HttpCommands::HttpCommands;
};

struct LoginCommand : GameServerCommand<LoginResponse> {
    explicit LoginCommand(std::string_view buildVer);
};

struct GetServerTimeCommand : GameServerCommand<GetServerTimeResponse> {
    GetServerTimeCommand();
};

struct BackupDataCommand : GameServerCommand<BackupDataResponse> {
    BackupDataCommand(const std::string& userId, std::string userData);
};
struct LoadDataCommand : GameServerCommand<LoadDataResponse> {
    explicit LoadDataCommand(const std::string& userId);
};
struct DeleteDataCommand : GameServerCommand<DeleteDataResponse> {
    explicit DeleteDataCommand(const std::string& userId);
};

struct BeginIAPCommand : GameServerCommand<BeginIAPResponse> {
    BeginIAPCommand(const std::string& userId, const std::string& skuIAP, const std::string& appsflyerId,
                    const std::string& currency, const std::string& localPrice, int highestMissionID,
                    bool isCheatingUser, int lowestMissionID, int clientSession);
};

struct ClaimRedeemCodeCommand : GameServerCommand<ClaimRedeemCodeResponse> {
    explicit ClaimRedeemCodeCommand(const std::string& redeemCode);
};

// `eventID` is the name of an EventID.
struct QueryEventCommand : GameServerCommand<QueryEventResponse> {
    explicit QueryEventCommand(std::string_view eventID);
    QueryEventCommand(std::string_view eventType, const std::string& userID, int highestMission, int userType,
                      std::string_view buildVer, std::string_view platform);
};
struct QueryAllEventCommand : GameServerCommand<QueryAllEventResponse> {
    explicit QueryAllEventCommand(std::string_view eventID);
};

// The score in the short-time event. It goes to the server's part for events.
struct UpdateScoreCommand : GameServerCommand<UpdateScoreResponse> {
    UpdateScoreCommand(const ConfigEventShortTimeFirstRecord& configEvent, float score,
                       const std::string& countryCode, const std::vector<int>& rankMarks);
    UpdateScoreCommand(std::string_view platform, std::string_view buildVersion, const std::string& userId,
                       const std::string& username, float purchasedMoney,
                       const ConfigEventShortTimeFirstRecord& configEvent, float score,
                       const std::string& countryCode, const std::vector<int>& rankMarks);
};

struct SetConfigCommand : GameServerCommand<SetConfigResponse> {
    SetConfigCommand(const std::string& configName, const std::string& value);
};

}  // namespace Orvale
