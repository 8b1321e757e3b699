#pragma once

#include "engine/scene/asset.h"
#include "engine/scene/component.h"

namespace Orvale {

// From one mission on, a player who is far too weak meets tougher enemies: in three steps, by his power as a
// share of what the mission suggests.
class BiasHealthRemoteConfig : public engine::Asset {
    DESCRIBED(engine::Asset)
public:
    double GetBiasMultiply(double val) const;

    int MissionBegin = 2000;
    float PowerValue_1 = 0.2f, BiasHealthMultiply_1 = 5;
    float PowerValue_2 = 0.3f, BiasHealthMultiply_2 = 2.5f;
    float PowerValue_3 = 0.4f, BiasHealthMultiply_3 = 1.5f;
};

class BiasHealthController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static const engine::Ref<BiasHealthController>& Instance();  // the last one made
    double GetBiasMultiply() const;                              // for the next enemy's health

    engine::Ref<Orvale::BiasHealthRemoteConfig> BiasHealthRemoteConfig;

private:
    void OnCreate() override;
};

}  // namespace Orvale
