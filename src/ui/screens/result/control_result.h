#pragma once

#include "battle/battle_statistics.h"
#include "engine/scene/component.h"

namespace Orvale {

// The screen after a battle.
class ControlResult : public engine::Component, public BattleStatistics {
    DESCRIBED(engine::Component)
public:
    static inline engine::Ref<ControlResult> Instance;

    void OnClickSpeedUp();
    void OnCloseClick();
    void Close();

    engine::Ref<engine::SceneObject> groupExit;  // shows when the player may leave
};

}  // namespace Orvale
