#pragma once

#include "engine/ui/widgets.h"
#include "meta/skins/weapon_skin_stat.h"
#include "ui/parts/tool_tip_format.h"

namespace Orvale {

// The tool tip with the effects of a skin. It opens when the player presses a skin in a list of rewards.
class GunSkinToolTip : public ToolTipFormat {
    DESCRIBED(ToolTipFormat)
public:
    void Refresh(int gunId, int skinId);

private:
    // The buttons with a question mark.
    void OnBtnEquipEffectQuestionClick() { WeaponSkinStat::ExplainEquipEffect(); }
    void OnBtnOwnEffectQuestionClick() { WeaponSkinStat::ExplainOwnEffect(); }

    // `_skinBonusStatLbl` and `_skinBonusStatVal` show the bonus of cash. `_skinBonusLbl` and `_txtDmgBonus`
    // show the bonus of power.
    engine::Ref<engine::Label> _txtName, txtGun, _skinBonusStatLbl, _skinBonusStatVal, _skinBonusLbl,
        _txtDmgBonus, _txtDescription;
    engine::Ref<engine::Image> _imgSkin;
    engine::ListOf<WeaponSkinStat> ListWeaponSkinStat;
};

}  // namespace Orvale
