#include "net/d_database_server.h"

#include "core/build_info.h"
#include "engine/core/contain.h"
#include "engine/core/per_run.h"
#include "engine/text/format.h"
#include "net/network_infos.h"

namespace Orvale {

DESCRIBE(DDatabaseServer)

static engine::PerRun<engine::Ref<DDatabaseServer>> theDatabaseServer;

const engine::Ref<DDatabaseServer>& DDatabaseServer::GetInstance() { return *theDatabaseServer; }
void DDatabaseServer::OnCreate() { *theDatabaseServer = this; }

bool DDatabaseServer::IsConfigured() { return !NetworkInfos::Servers().ProjectID.empty(); }

void DDatabaseServer::InitVariables(std::string localUserId, bool isNew, std::string outsideUserId) {
    LocalProjectUserID = std::move(localUserId);
    isNewUser = isNew;
    FirebaseUID = std::move(outsideUserId);
    BuildEnv = BuildInfo::BuildFlavor;
    BuildVersion = BuildInfo::BuildVersion;
}

std::string DDatabaseServer::GetCloudFunctionURL(WebServices service) {
    const ServerSettings& servers = NetworkInfos::Servers();
    return NetworkInfos::SafeUrl(engine::Format("{0}://{1}-{2}.{3}.{4}/{5}", servers.httpType, servers.region,
                                                servers.ProjectID, servers.domain, servers.domainExt,
                                                service));
}

void DDatabaseServer::CreateRequest(std::shared_ptr<DRequest> request) {
    request->AddHeaderField("x-game-os", "Android");  // the same on all systems
    requests.push_back(std::move(request));
}

void DDatabaseServer::OnFrame() {
    std::vector<std::shared_ptr<DRequest>> ended;
    for (const auto& request : requests) {
        if (request->State() == RequestState::None) request->SendRequest();
        request->Update();
        if (request->IsOver()) ended.push_back(request);
    }
    std::erase_if(requests, [](const auto& request) { return request->IsOver(); });
    // The handlers run last, because they may add requests to the list.
    for (const auto& request : ended) {
        const auto& handler = request->State() == RequestState::Finished ? request->OnResponse
                              : request->State() == RequestState::Error  ? request->OnError
                                                                         : request->OnHttpError;
        if (handler) engine::Contain(this, [&] { handler(*request); });
    }
}

}  // namespace Orvale
