#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/scene/component.h"
#include "net/d_request.h"

namespace Orvale {

DESCRIBED_ENUM(WebServices, int, users = 0, inbox = 1, giftcodes = 2, webservices = 3, mailgroup = 4)

// The cloud functions that keep mails: where they are, who the player is there, and the requests on their
// way. Where they are stands in NetworkInfos::Servers().
class DDatabaseServer : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static const engine::Ref<DDatabaseServer>& GetInstance();
    static bool IsConfigured();  // else nothing is asked

    void InitVariables(std::string localUserId, bool isNew, std::string outsideUserId);
    void SetFirebaseToken(std::string token) { FireBaseTokenID = std::move(token); }

    static std::string GetCloudFunctionURL(WebServices service);
    // Each is heard once, in the order in which they were made.
    void CreateRequest(std::shared_ptr<DRequest> request);

    std::string FirebaseUID, LocalProjectUserID, FireBaseTokenID, BuildEnv, BuildVersion;
    bool isNewUser = false;

private:
    void OnCreate() override;
    void OnFrame() override;

    std::vector<std::shared_ptr<DRequest>> requests;
};

}  // namespace Orvale
