#pragma once

#include "engine/ui/widgets.h"

namespace Orvale {

// What the power is made of. The shares don't add up to it, because their pools multiply.
class WeaponViewBonusStats : public engine::Component {
    DESCRIBED(engine::Component)
public:
    bool isShowing() const { return go_InfoPanel->IsActiveSelf(); }
    void OnClickShowBonusStats() { isShowing() ? Hide() : Show(); }
    void Show();
    void Hide() { go_InfoPanel->SetActive(false); }
    void SetupInfo();

private:
    engine::Ref<engine::SceneObject> go_InfoPanel;
    engine::Ref<engine::Label> txt_BasePower_Value, txt_RankBonus_Value, txt_GunBonus_Value,
        txt_SkinBonus_Value, txt_SkinCollectionBonus_Value, txt_CardBonus_Value, txt_BoostBonus_Value,
        txt_CardAffectBonus_Value;
};

}  // namespace Orvale
