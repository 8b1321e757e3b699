#include "net/inbox_connector.h"

#include "core/is_one_of.h"
#include "engine/core/log.h"
#include "engine/core/per_run.h"
#include "engine/data/settings_store.h"
#include "engine/host/device.h"
#include "engine/net/web_request.h"
#include "engine/text/format.h"
#include "engine/text/ids.h"
#include "engine/text/text.h"
#include "net/d_database_server.h"
#include "net/json_answer.h"

namespace Orvale {

using DataObject::DbInboxCount, DataObject::DbInboxData, engine::EndOfId;

namespace {

using Request = std::shared_ptr<DRequest>;

engine::PerRun<bool> isInboxCreateNotFoundUserCalled;  // see OnMailGroupError

DDatabaseServer& Server() { return *DDatabaseServer::GetInstance(); }

Request Make(MethodType method, WebServices service, const std::string& path, bool hasToken = true) {
    return std::make_shared<DRequest>(method, DDatabaseServer::GetCloudFunctionURL(service) + path,
                                      hasToken ? Server().FireBaseTokenID : "");
}

engine::Routine<> WaitRequest(Request request) {
    Server().CreateRequest(request);
    while (!request->IsOver()) co_await engine::NextFrame();
}

// False if the answer is not a record of this type. Fields that the record doesn't have are ignored.
template <class Record>
bool ReadRecord(Record& record, const engine::Value& answer) {
    try {
        const engine::ForeignRecords foreign;                      // lets the reader ignore unknown fields
        engine::detail::Read(record, answer, /*finder=*/nullptr);  // the records refer to no other objects
        return !answer.IsNull();
    } catch (const engine::Error& error) {
        engine::log::Warning(std::string("[InboxB] an answer can't be read: ") + error.what());
        return false;
    }
}

// Reports what the player has done with these mails. `what` is the last word of the address: "readed" or
// "collected".
void Report(const char* what, const std::string& userID, const std::string& ids,
            std::function<void()> onDone) {
    const Request request = Make(MethodType::Put, WebServices::inbox,
                                 engine::Format("/{0}/{1}", what, engine::EscapeForUrl(userID)));
    request->AddField("list_inbox", ids);
    request->OnResponse = [onDone](const DRequest&) {
        if (onDone) onDone();
    };
    Server().CreateRequest(request);
}

// If the server has refused the request because it doesn't know the player, registers him. Until the game
// closes, he is registered only once.
void OnMailGroupError(const DRequest& request) {
    DataObject::RequestError error;
    if (!ReadRecord(error, ReadJsonAnswer(request.Response()))) return;
    if (error.reason.find("User is not exist") == std::string::npos) return;
    engine::log::Info("[InboxB] user not exist ");
    const bool wasRegisteredBefore = std::exchange(*isInboxCreateNotFoundUserCalled, true);
    if (wasRegisteredBefore) return;
    DFB_UserConnector::RegisterNewUser(Server().FirebaseUID, Server().LocalProjectUserID);
}

}  // namespace

void DFB_UserConnector::RegisterNewUser(const std::string& outsideId, const std::string& localUserId,
                                        std::function<void()> onSuccess) {
    const engine::Device device = engine::Device::Current();
    const Request request = Make(MethodType::Post, WebServices::users, "");
    request->AddField("local_user_id", localUserId);
    request->AddField("firebase_user_id", outsideId);
    request->AddField("operating_system", device.system);
    request->AddField("device_name", device.name);
    request->AddField("device_model", device.model);
    request->AddField("graphics_device_name", device.graphics);
    request->AddField("environment", Server().BuildEnv);
    request->AddField("build_version", Server().BuildVersion);
    engine::log::Info("RegisterNewUser  1111 local_user_id = " + EndOfId(localUserId));
    request->OnError = [](const DRequest&) {
        engine::log::Warning("RegisterNewUser: can't register new user at this time");
    };
    request->OnResponse = [outsideId, onSuccess](const DRequest&) {
        if (onSuccess) onSuccess();
        if (!outsideId.empty()) engine::SettingsStore::SetText(kRegisteredIdKey, outsideId);
    };
    Server().CreateRequest(request);
}

engine::Routine<std::vector<DbInboxData>> DFB_InboxConnector::GetInbox(std::string userID, int start,
                                                                       int limit) {
    const std::string path =
        engine::Format("/{0}?start={1}&limit={2}", engine::EscapeForUrl(userID), start, limit);
    const Request request = Make(MethodType::Get, WebServices::inbox, path, /*hasToken=*/false);
    engine::log::Info("[InboxB] GetInbox : " + EndOfId(userID));
    co_await WaitRequest(request);
    std::vector<engine::Value> page;
    std::vector<DbInboxData> mails;
    if (request->State() != RequestState::Finished || !ReadRecord(page, ReadJsonAnswer(request->Response())))
        co_return mails;
    for (const engine::Value& answer : page) {  // if several mails have the same title, only the first counts
        DbInboxData mail;
        if (ReadRecord(mail, answer) && !IsOneOf(mail.title, mails, &DbInboxData::title))
            mails.push_back(std::move(mail));
    }
    co_return mails;
}

engine::Routine<bool> DFB_InboxConnector::GetInboxCount(std::string userID) {
    const Request request =
        Make(MethodType::Get, WebServices::inbox, "/count/" + engine::EscapeForUrl(userID),
             /*hasToken=*/false);
    co_await WaitRequest(request);
    DbInboxCount count;
    if (request->State() != RequestState::Finished) co_return false;
    co_return ReadRecord(count, ReadJsonAnswer(request->Response()));
}

engine::Routine<bool> DFB_InboxConnector::UpdateInboxMailGroup(std::string userID) {
    const Request request = Make(MethodType::Post, WebServices::mailgroup, "/updateinbox");
    request->AddField("userid", userID);
    request->OnError = OnMailGroupError;
    engine::log::Info("[InboxB] UpdateInboxMailGroup : " + EndOfId(userID));
    co_await WaitRequest(request);
    co_return request->State() == RequestState::Finished;
}

void DFB_InboxConnector::Readed(const std::string& userID, const std::string& ids,
                                std::function<void()> onDone) {
    Report("readed", userID, ids, std::move(onDone));
}
void DFB_InboxConnector::Collected(const std::string& userID, const std::string& ids,
                                   std::function<void()> onDone) {
    Report("collected", userID, ids, std::move(onDone));
}

}  // namespace Orvale
