#pragma once

#include "engine/scene/asset.h"
#include "engine/scene/component.h"

namespace Orvale {

// From mission `MissionBegin` on, a player who is far too weak for a mission meets enemies with more health.
// A player whose power is below the share `PowerValue_1` of the suggested power meets `BiasHealthMultiply_1`
// times the health, and so on. Remote config can replace these values.
class BiasHealthRemoteConfig : public engine::Asset {
    DESCRIBED(engine::Asset)
public:
    double GetBiasMultiply(double val) const;  // `val` is the player's share of the suggested power

    int MissionBegin = 2000;
    float PowerValue_1 = 0.2f, BiasHealthMultiply_1 = 5;
    float PowerValue_2 = 0.3f, BiasHealthMultiply_2 = 2.5f;
    float PowerValue_3 = 0.4f, BiasHealthMultiply_3 = 1.5f;
};

class BiasHealthController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static const engine::Ref<BiasHealthController>& Instance();  // the controller that was created last
    double GetBiasMultiply() const;  // the factor for the health of the next enemy

    engine::Ref<Orvale::BiasHealthRemoteConfig> BiasHealthRemoteConfig;

private:
    void OnCreate() override;
};

}  // namespace Orvale
