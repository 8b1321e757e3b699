#include "tests/support/game_server.h"

#include <google/protobuf/util/json_util.h>
#include <sqlite3.h>

#include <algorithm>
#include <chrono>
#include <filesystem>
#include <thread>

#include "engine/data/date_time.h"
#include "engine/data/value.h"
#include "engine/text/text.h"
#include "net/event_calendar.h"
#include "net/fhash.h"
#include "net/messages/backupDataRequest.pb.h"
#include "net/messages/backupDataResponse.pb.h"
#include "net/messages/beginIAPResponse.pb.h"
#include "net/messages/claimRedeemCodeRequest.pb.h"
#include "net/messages/claimRedeemCodeResponse.pb.h"
#include "net/messages/command.pb.h"
#include "net/messages/confirmRewardResponse.pb.h"
#include "net/messages/deleteDataRequest.pb.h"
#include "net/messages/deleteDataResponse.pb.h"
#include "net/messages/getServerTimeResponse.pb.h"
#include "net/messages/loadDataRequest.pb.h"
#include "net/messages/loadDataResponse.pb.h"
#include "net/messages/loginResponse.pb.h"
#include "net/messages/queryEventRequest.pb.h"
#include "net/messages/queryEventResponse.pb.h"
#include "net/messages/setConfigRequest.pb.h"
#include "net/messages/setConfigResponse.pb.h"
#include "net/messages/updateScoreRequest.pb.h"
#include "net/messages/updateScoreResponse.pb.h"

namespace Orvale::test {

using engine::Value;

namespace {

constexpr std::int32_t kSeed = 20250305;  // for the check value of each command; the game gets the same seed
constexpr int kBusyFor = 5000;            // milliseconds that a statement waits for another process

constexpr const char* kTables = R"(
    create table if not exists saves (user text primary key, data blob);
    create table if not exists users (id text primary key);
    create table if not exists mails (id integer primary key, mail text);          -- docs/server.md describes the JSON of a mail
    create table if not exists mail_states (user text, mail integer, state text, primary key (user, mail));
    create table if not exists codes (code text primary key, rewards text);
    create table if not exists events (type text, event text);
    create table if not exists scores (event text, user text, name text, score real, primary key (event, user));
    create table if not exists settings (name text primary key, value text);
)";

std::int32_t ReadBigEndian(std::string_view bytes) {
    std::uint32_t number = 0;
    for (const char byte : bytes.substr(0, 4)) number = number << 8 | static_cast<unsigned char>(byte);
    return static_cast<std::int32_t>(number);
}

template <class Message>
Message Parsed(const std::string& bytes) {
    Message message;
    if (!message.ParseFromString(bytes)) throw engine::Error("no " + message.GetTypeName());
    return message;
}

template <class Response>
Response With(bool isSuccess) {
    Response response;
    response.set_retcode(isSuccess ? SUCCESS : FAIL);
    return response;
}

// Reads an event from its JSON. Fields that are not in the JSON come from `usual`, the answer of the game's
// calendar of events. If the calendar has no start either, the event begins today.
QueryEventResponse EventOf(const std::string& json, const std::string& usual, const engine::DateTime& now) {
    QueryEventResponse changes, event;
    if (!google::protobuf::util::JsonStringToMessage(json, &changes).ok())
        throw engine::Error("no event: " + json);
    event.ParseFromString(usual);
    if (event.starttime().empty()) event.set_starttime(now.Date().ToText(NetworkInfos::kTimeFormat));
    event.set_retcode(SUCCESS);
    event.MergeFrom(changes);
    return event;
}

std::string FormField(const std::string& body, const std::string& name) {
    for (const std::string& pair : engine::Split(body, "&"))
        if (pair.starts_with(name + "=")) return pair.substr(name.size() + 1);
    return {};
}

}  // namespace

GameServer::GameServer(const std::string& file) : server([this](const Call& call) { Serve(call); }) {
    const std::scoped_lock lock(mutex);
    if (sqlite3_open(file.c_str(), &database) != SQLITE_OK) throw engine::Error("can't open " + file);
    sqlite3_busy_timeout(database, kBusyFor);  // another server may use the same file
    sqlite3_exec(database, kTables, nullptr, nullptr, nullptr);
    events.BeginLoadAppend();
    for (const auto& file : std::filesystem::directory_iterator("assets/Config/Events/ConfigEventCalendar"))
        events.LoadFromString(engine::ReadFile(file.path()).value());
    events.EndLoadAppend();
    names.LoadFromString(engine::ReadFile("assets/Config/ConfigUsername.txt").value());
}

GameServer::~GameServer() {
    unsetenv("ORVALE_SERVERS");
    sqlite3_close(database);
}

void GameServer::Announce(const std::string& account) {
    ServerSettings settings = Settings();
    settings.account = settings.accountName = account;
    const std::string file = folder.Path() + "/servers.json";
    engine::WriteFile(file, engine::ToJson(settings, /*indent=*/2));
    setenv("ORVALE_SERVERS", file.c_str(), /*replace=*/1);
}

ServerSettings GameServer::Settings() const {
    ServerSettings settings;
    settings.SERVER_LOGIC_DEV_NEW = server.url + "/api";
    settings.HASH_KEY_COMMAND = kSeed;
    settings.DATETIME_3RDPARTY_WEBSERVICE = server.url + "/time";
    settings.getCountryCodeURL = server.url + "/country";
    // The game puts these five into "TYPE://REGION-PROJECT.DOMAIN.EXT/". The region contains this server's
    // address, so the rest becomes the first part of the path.
    settings.httpType = "http";
    settings.region = engine::Replace(server.url, "http://", "") + "/here";
    settings.ProjectID = "orvale";
    settings.domain = "functions";
    settings.domainExt = "local";
    settings.account = settings.accountName = "Developer";
    settings.installId = "developers-install";
    // HttpClient adds ":8087" to this address. Behind the "?" the port has no effect.
    settings.SERVER_CONVERSION_DATA_URL = engine::Replace(server.url, "http://", "") + "/install?";
    return settings;
}

std::vector<GameServer::Row> GameServer::Ask(const char* text, const std::vector<Cell>& values) {
    const std::scoped_lock lock(mutex);
    sqlite3_stmt* statement = nullptr;
    // -1 stands for the whole text.
    if (sqlite3_prepare_v2(database, text, -1, &statement, nullptr) != SQLITE_OK)
        throw engine::Error(sqlite3_errmsg(database));
    for (int i = 0; i < std::ssize(values); ++i) {
        if (const auto* number = std::get_if<std::int64_t>(&values[i])) {
            sqlite3_bind_int64(statement, i + 1, *number);
        } else {
            const auto& bytes = std::get<std::string>(values[i]);
            sqlite3_bind_text(statement, i + 1, bytes.data(), static_cast<int>(bytes.size()),
                              SQLITE_TRANSIENT);
        }
    }
    std::vector<Row> rows;
    int result = SQLITE_DONE;
    for (result = sqlite3_step(statement); result == SQLITE_ROW; result = sqlite3_step(statement)) {
        Row& row = rows.emplace_back();
        for (int i = 0; i < sqlite3_column_count(statement); ++i) {
            const void* const bytes = sqlite3_column_blob(statement, i);
            row.emplace_back(static_cast<const char*>(bytes), sqlite3_column_bytes(statement, i));
        }
    }
    sqlite3_finalize(statement);
    if (result != SQLITE_DONE)
        throw engine::Error(sqlite3_errstr(result));  // the failed statement has changed nothing
    return rows;
}

void GameServer::AddSamples() {
    usualSave = engine::ReadFile("tests/support/far_save.json").value_or("");
    // The code gives 50 gold: docs/server.md has the numbers of the types.
    Ask("insert or ignore into codes values ('HELLO', "
        "'{\"rewards\":[{\"type\":1,\"amount\":50,\"name\":\"\"}]}')");
    Value mail = Value::ParseJson(R"({"title": "Thank you", "content": "This is a present from us.",
        "rewards": [{"code": "gold", "value": 5}]})");
    constexpr double kHour = 3600;
    const double now = engine::DateTime::Parse(Now(), NetworkInfos::kTimeFormat)->ToUnixSeconds();
    mail["date_begin"]["_seconds"] = now - kHour;  // so that a game shows the mail at once
    Ask("insert or ignore into mails values (1, ?)", {mail.ToJson()});
}

// ---- Faults of the server

void GameServer::SetTime(std::string now) {
    const std::scoped_lock lock(mutex);
    time = std::move(now);
}
void GameServer::Plan(const std::string& question, std::vector<Trouble> next) {
    const std::scoped_lock lock(mutex);
    troubles[question] = std::move(next);
}
int GameServer::TimesAsked(const std::string& question) {
    const std::scoped_lock lock(mutex);
    return static_cast<int>(std::ranges::count(asked, question));
}
std::vector<std::string> GameServer::Asked() {
    const std::scoped_lock lock(mutex);
    return asked;
}

void GameServer::Answer(const Call& call, const std::string& question, const std::string& body) {
    Trouble trouble = Trouble::None;
    {
        const std::scoped_lock lock(mutex);
        asked.push_back(question);
        if (auto& next = troubles[question]; !next.empty()) {
            trouble = next.front();
            next.erase(next.begin());
        }
    }
    switch (trouble) {
        case Trouble::Late:
            std::this_thread::sleep_for(std::chrono::milliseconds(300));
            [[fallthrough]];
        case Trouble::None:
            return call.Answer("200 OK", body);
        case Trouble::Silent:
            return call.WaitForHangUp();
        case Trouble::BreaksOff:
            return call.AnswerHalf(body + "more");  // an empty body could not be halved
        case Trouble::NotFound:
            return call.Answer("404 Not Found", "no such page");
        case Trouble::Error:
            return call.Answer("500 Internal Server Error", "{\"reason\":\"out of order\"}");
        case Trouble::OtherPage:
            return call.Answer("200 OK", "<html><body>Please log in</body></html>");
        case Trouble::Rubbish:
            return call.Answer("200 OK", "\xFF\xFF\xFF\xFF\xFF\xFF\xFF\xFF\xFF\xFF\xFF");
        case Trouble::Nothing:
            return call.Answer("200 OK", "");
        case Trouble::NoContent:
            return call.Answer("204 No Content", "");
    }
}

// ---- Questions

// There are two kinds of questions. Commands go to the path "api": four bytes with the command's number, four
// with a check value, then the message. All other questions have a path of their own, and answers in JSON.
void GameServer::Serve(const Call& call) {
    try {
        const std::vector<std::string> path =
            engine::Split(call.path.substr(0, call.path.find('?')), "/", engine::EmptyParts::Drop);
        if (path.empty()) return call.Answer("404 Not Found", "");
        if (path[0] != "api") {
            const std::string body = AnswerPath(call, path);
            const bool isAboutMails = path.size() > 2 && (path[2] == "readed" || path[2] == "collected" ||
                                                          path[2] == "updateinbox");
            std::string question = path.size() > 1 ? path[1] : path[0];
            if (isAboutMails) question = path[2];
            return Answer(call, question, body);
        }
        constexpr std::size_t kHeader = 8;  // bytes
        const int command = ReadBigEndian(call.body);
        const std::string message = call.body.size() < kHeader ? "" : call.body.substr(kHeader);
        const bool isValid =
            call.body.size() >= kHeader && CmdId_IsValid(command) &&
            ReadBigEndian(std::string_view(call.body).substr(4)) == Fhash::hash(message, kSeed);
        if (!isValid) return call.Answer("400 Bad Request", "the check value is wrong");
        Answer(call, CmdId_Name(static_cast<CmdId>(command)), AnswerCommand(command, message));
    } catch (const std::exception& error) {
        call.Answer("400 Bad Request", error.what());
    }
}

std::string GameServer::Now() {
    const std::scoped_lock lock(mutex);
    if (!time.empty()) return time;
    const auto seconds = std::chrono::system_clock::now().time_since_epoch() / std::chrono::seconds(1);
    return engine::DateTime::FromUnixSeconds(static_cast<double>(seconds)).ToText(NetworkInfos::kTimeFormat);
}

engine::DateTime GameServer::UtcNow() {
    return engine::DateTime::Parse(Now(), NetworkInfos::kTimeFormat)->WithKind(engine::TimeKind::Utc);
}

std::string GameServer::AnswerCommand(int command, const std::string& message) {
    switch (command) {
        case LOGIN: {
            auto answer = With<LoginResponse>(true);
            answer.set_servertime(Now());
            answer.set_enablegiftcode(true);
            return answer.SerializeAsString();
        }
        case GET_SERVER_TIME: {
            auto answer = With<GetServerTimeResponse>(true);
            answer.set_servertime(Now());
            return answer.SerializeAsString();
        }
        case BACKUP_DATA: {
            const auto request = Parsed<BackupDataRequest>(message);
            const bool hasId = !request.userid().empty();
            if (hasId) Ask("replace into saves values (?, ?)", {request.userid(), request.userdata()});
            return With<BackupDataResponse>(hasId).SerializeAsString();
        }
        case LOAD_DATA: {
            const auto saves =
                Ask("select data from saves where user = ?", {Parsed<LoadDataRequest>(message).userid()});
            auto answer = With<LoadDataResponse>(!saves.empty() || !usualSave.empty());
            answer.set_userdata(saves.empty() ? usualSave : saves[0][0]);
            return answer.SerializeAsString();
        }
        case DELETE_DATA:
            Ask("delete from saves where user = ?", {Parsed<DeleteDataRequest>(message).userid()});
            return With<DeleteDataResponse>(true).SerializeAsString();
        case BEGIN_IAP:
            return With<BeginIAPResponse>(true).SerializeAsString();
        case CONFIRM_REWARD:
            return With<ConfirmRewardResponse>(true).SerializeAsString();
        case QUERY_EVENT: {
            const auto request = Parsed<QueryEventRequest>(message);
            // Events in the database have priority over the game's own calendar.
            const auto added = Ask("select event from events where type = ?", {request.eventtype()});
            const std::string usual = EventCalendar{events, names}.Answer(request, UtcNow());
            if (added.empty()) return usual;
            if (!request.requestall()) return EventOf(added[0][0], usual, UtcNow()).SerializeAsString();
            auto answer = With<QueryAllEventResponse>(true);
            for (const Row& event : added) *answer.add_eventdata() = EventOf(event[0], "", UtcNow());
            return answer.SerializeAsString();
        }
        case SET_CONFIG: {
            const auto request = Parsed<SetConfigRequest>(message);
            Ask("replace into settings values (?, ?)", {request.configname(), request.value()});
            return With<SetConfigResponse>(true).SerializeAsString();
        }
        case CLAIM_REDEEM_CODE: {
            const auto codes = Ask("select rewards from codes where code = ?",
                                   {Parsed<ClaimRedeemCodeRequest>(message).redeemcode()});
            auto answer = With<ClaimRedeemCodeResponse>(!codes.empty());
            if (!codes.empty()) answer.set_rewards(codes[0][0]);
            return answer.SerializeAsString();
        }
        case UPDATE_SCORE: {
            const auto request = Parsed<UpdateScoreRequest>(message);
            Ask("insert into scores values (?, ?, ?, cast(? as real)) on conflict do update "
                "set name = excluded.name, score = max(score, excluded.score)",
                {request.eventid(), request.userid(), request.username(), std::to_string(request.score())});
            std::vector<EventCalendar::Player> others;
            for (const Row& row : Ask("select user, name, score from scores where event = ? and user <> ?",
                                      {request.eventid(), request.userid()}))
                others.push_back({row[0], row[1], std::stof(row[2])});
            return EventCalendar{events, names}.Answer(request, UtcNow(), others);
        }
    }
    throw engine::Error("no such command");
}

std::string GameServer::AnswerPath(const Call& call, const std::vector<std::string>& path) {
    if (path[0] == "time") return Value(Value::Members{{"formatted", Now()}}).ToJson();
    if (path[0] == "install") return Value(Value::Members{{"asked", call.body}}).ToJson();
    if (path[0] == "country") return Value(Value::Members{{"countryCode", "DE"}}).ToJson();
    // The other questions are about mails, such as "here-orvale.functions.local/inbox/collected/USER". The
    // second part is the service.
    const std::string service = path.at(1);
    if (service == "users") {
        Ask("insert or ignore into users values (?)", {FormField(call.body, "firebase_user_id")});
        return R"({"user_created":true})";
    }
    if (service == "mailgroup") return "{}";  // Mails needs no groups: it gives everybody all mails
    if (service != "inbox") throw engine::Error("no such service");
    if (call.method == "GET") return Mails(path.at(2));
    // A mail that has been collected stays so, even if the game reports afterwards that it was read.
    const std::string state = path.at(2) == "collected" ? "Collected" : "Readed";
    for (const std::string& mail :
         engine::Split(Value::ParseJson(call.body)["list_inbox"].AsText(), ",", engine::EmptyParts::Drop))
        Ask("insert into mail_states values (?, ?, ?) on conflict do update set state = excluded.state "
            "where state <> 'Collected'",
            {path.at(3), mail, state});
    return "{}";
}

// All mails as JSON, each with what this user has done with it.
std::string GameServer::Mails(const std::string& user) {
    Value mails = Value::List();
    for (const Row& row :
         Ask("select id, mails.mail, coalesce(state, 'Unread') from mails left join mail_states "
             "on mail_states.mail = id and user = ? order by id",
             {user})) {
        Value mail = Value::ParseJson(row[1]);
        mail["db_id"] = row[0];
        mail["status"] = row[2];
        mails.Add(mail);
    }
    return mails.ToJson();
}

}  // namespace Orvale::test
