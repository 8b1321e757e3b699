#pragma once

#include "engine/scene/component.h"

namespace Orvale {

class FirebaseRemoteConfig;

// Starts what observes the game from outside: analytics, crash reports and the remote values.
class FirebaseManager : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static inline engine::Ref<FirebaseManager> Instance;
    static bool IsReady() { return Instance && Instance->isReady; }

    void Init();  // once the save record is there

    engine::Ref<FirebaseRemoteConfig> remoteConfigController;

private:
    // ORVALE_EVENTS=FILE writes each event down as it happens, in builds that are not live.
    void OnCreate() override;
    void OnAvailable();

    bool isReady = false;
};

}  // namespace Orvale
