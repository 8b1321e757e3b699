#pragma once

#include "engine/scene/component.h"

namespace Orvale {

class FirebaseRemoteConfig;

// Starts analytics, the crash reports and the remote config.
class FirebaseManager : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static inline engine::Ref<FirebaseManager> Instance;
    static bool IsReady() { return Instance && Instance->isReady; }

    void Init();  // needs the player's save

    engine::Ref<FirebaseRemoteConfig> remoteConfigController;

private:
    // If the environment variable ORVALE_EVENTS names a file, each event adds a line to it. Live builds
    // ignore the variable.
    void OnCreate() override;
    void OnAvailable();

    bool isReady = false;
};

}  // namespace Orvale
