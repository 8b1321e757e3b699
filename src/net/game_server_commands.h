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

// The base of all requests to the game server. The object of a command may be destroyed as soon as it is
// sent:
//
//     LoadDataCommand(user.ggid).SendCommand([](int code, const LoadDataResponse& answer) {
//         if (answer.retcode() == SUCCESS) …       // the server has done what was asked
//     });
template <class Response>
class GameServerCommand : public HttpCommands {
public:
    // Called once, in a later frame. `code` is kAnswered, kNoBody for an empty answer, or kTransportError if
    // no answer came or the answer can't be read. In the last two cases `answer` is an empty message, whose
    // retcode() is FAIL.
    using Callback = std::function<void(int code, const Response& answer)>;
    void SendCommand(Callback callback) const;

protected:
    using HttpCommands::HttpCommands;
};

struct LoginCommand : GameServerCommand<LoginResponse> {  // the answer has the time and some settings
    explicit LoginCommand(std::string_view buildVer);
};

struct GetServerTimeCommand : GameServerCommand<GetServerTimeResponse> {
    GetServerTimeCommand();
};

// The next three are for the copy of the save that the server keeps for each player (see DClient).
struct BackupDataCommand : GameServerCommand<BackupDataResponse> {
    BackupDataCommand(const std::string& userId, std::string userData);
};
struct LoadDataCommand : GameServerCommand<LoadDataResponse> {
    explicit LoadDataCommand(const std::string& userId);
};
struct DeleteDataCommand : GameServerCommand<DeleteDataResponse> {
    explicit DeleteDataCommand(const std::string& userId);
};

// Asks before a purchase with real money whether the player may buy. `skuIAP` is the product's id in the
// store, and `appsflyerId` the id of this install at the attribution service. `localPrice` is in the smallest
// coins of the currency, such as cents. `lowestMissionID` is the lowest mission that the map offers, and
// `clientSession` is the number of the player's present session.
struct BeginIAPCommand : GameServerCommand<BeginIAPResponse> {
    BeginIAPCommand(const std::string& userId, const std::string& skuIAP, const std::string& appsflyerId,
                    const std::string& currency, const std::string& localPrice, int highestMissionID,
                    bool isCheatingUser, int lowestMissionID, int clientSession);
};

struct ClaimRedeemCodeCommand : GameServerCommand<ClaimRedeemCodeResponse> {
    explicit ClaimRedeemCodeCommand(const std::string& redeemCode);
};

// The next two ask when an event comes: the current or next one, or all of this kind. `eventID` and
// `eventType` both mean the kind of event, the name of a value of EventID. The longer constructor asks for
// any player, the others for the present one. `userType` is 0 for a player who has never paid.
struct QueryEventCommand : GameServerCommand<QueryEventResponse> {
    explicit QueryEventCommand(std::string_view eventID);
    QueryEventCommand(std::string_view eventType, const std::string& userID, int highestMission, int userType,
                      std::string_view buildVer, std::string_view platform);
};
struct QueryAllEventCommand : GameServerCommand<QueryAllEventResponse> {
    explicit QueryAllEventCommand(std::string_view eventID);
};

// Sends the player's score in the short-time event (the Outbreak), and asks for the leaderboard. `rankMarks`
// are the last ranks for each reward. The request goes to another address than all others, ServerEventUrlNew.
// The longer constructor sends the score of any player.
struct UpdateScoreCommand : GameServerCommand<UpdateScoreResponse> {
    UpdateScoreCommand(const ConfigEventShortTimeFirstRecord& configEvent, float score,
                       const std::string& countryCode, const std::vector<int>& rankMarks);
    UpdateScoreCommand(std::string_view platform, std::string_view buildVersion, const std::string& userId,
                       const std::string& username, float purchasedMoney,
                       const ConfigEventShortTimeFirstRecord& configEvent, float score,
                       const std::string& countryCode, const std::vector<int>& rankMarks);
};

// Changes a setting on the server. Only developers' commands use it.
struct SetConfigCommand : GameServerCommand<SetConfigResponse> {
    SetConfigCommand(const std::string& configName, const std::string& value);
};

}  // namespace Orvale
