#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/scene/component.h"
#include "net/d_request.h"

namespace Orvale {

// The cloud functions, by their names in the address. The game uses only users, inbox and mailgroup.
DESCRIBED_ENUM(WebServices, int, users = 0, inbox = 1, giftcodes = 2, webservices = 3, mailgroup = 4)

// Sends requests to the cloud functions: small programs on a server that keep the players' mails. Their
// address comes from NetworkInfos::Servers(). inbox_connector.h has a function for each request.
class DDatabaseServer : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static const engine::Ref<DDatabaseServer>& GetInstance();
    static bool IsConfigured();  // whether there is an address; otherwise callers must send nothing

    // Notes who the player is. `localUserId` becomes LocalProjectUserID, and `outsideUserId` FirebaseUID.
    void InitVariables(std::string localUserId, bool isNew, std::string outsideUserId);
    void SetFirebaseToken(std::string token) { FireBaseTokenID = std::move(token); }

    static std::string GetCloudFunctionURL(WebServices service);
    // In spite of its name, takes a finished request, and sends it in the next frame. One of the request's
    // handlers is called when it has ended. If several requests end in one frame, their handlers run in the
    // order of CreateRequest.
    void CreateRequest(std::shared_ptr<DRequest> request);

    std::string FirebaseUID;         // the player's id at the cloud functions
    std::string LocalProjectUserID;  // the player's id in this install
    std::string FireBaseTokenID;     // proves who the player is; empty at the moment, because nothing sets it
    std::string BuildEnv, BuildVersion;  // the flavour and the version of this build
    bool isNewUser = false;              // nothing reads this

private:
    void OnCreate() override;
    void OnFrame() override;

    std::vector<std::shared_ptr<DRequest>> requests;
};

}  // namespace Orvale
