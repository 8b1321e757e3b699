#pragma once

#include "engine/ui/widgets.h"

namespace Orvale {

// A panel of the gun shop that lists what the player's power consists of: the power from gun level and rank,
// and how much guns, skins, cards and the booster add. These percentages can't be added up: PowerCalculate
// multiplies them.
class WeaponViewBonusStats : public engine::Component {
    DESCRIBED(engine::Component)
public:
    bool isShowing() const { return go_InfoPanel->IsActiveSelf(); }
    void OnClickShowBonusStats() {
        if (isShowing())
            Hide();
        else
            Show();
    }
    void Show();
    void Hide() { go_InfoPanel->SetActive(false); }
    void SetupInfo();  // fills in the numbers

private:
    engine::Ref<engine::SceneObject> go_InfoPanel;
    // `txt_CardBonus_Value` shows what the levels of the cards add to the power, and
    // `txt_CardAffectBonus_Value` an estimate of what the cards do in a battle.
    engine::Ref<engine::Label> txt_BasePower_Value, txt_RankBonus_Value, txt_GunBonus_Value,
        txt_SkinBonus_Value, txt_SkinCollectionBonus_Value, txt_CardBonus_Value, txt_BoostBonus_Value,
        txt_CardAffectBonus_Value;
};

}  // namespace Orvale
