#pragma once

#include "engine/ui/widgets.h"
#include "unused/config/tables/progress/config_medal.h"

namespace Orvale {

// The details of the selected medal.
class MedalDetailCrtl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ShowMedalInfo(const MedalRecord& medal);
    void ShowTiersOfMedal() {}
    void PlayTitleEffect();

    bool isShowEffect = false;  // the screen takes no tap meanwhile

private:
    void OnDisable() override { isShowEffect = false; }
    engine::Routine<> CheckActiveEffect();

    engine::Ref<engine::Label> _lbName;
    engine::Tween titleEffect;
};

}  // namespace Orvale
