#pragma once

#include "engine/ui/widgets.h"
#include "meta/skins/weapon_skin_stat.h"
#include "ui/parts/tool_tip_format.h"

namespace Orvale {

// A skin that is pressed in a list of rewards.
class GunSkinToolTip : public ToolTipFormat {
    DESCRIBED(ToolTipFormat)
public:
    void Refresh(int gunId, int skinId);

private:
    void OnBtnEquipEffectQuestionClick() { WeaponSkinStat::ExplainEquipEffect(); }
    void OnBtnOwnEffectQuestionClick() { WeaponSkinStat::ExplainOwnEffect(); }

    engine::Ref<engine::Label> _txtName, txtGun, _skinBonusStatLbl, _skinBonusStatVal, _skinBonusLbl,
        _txtDmgBonus, _txtDescription;
    engine::Ref<engine::Image> _imgSkin;
    engine::ListOf<WeaponSkinStat> ListWeaponSkinStat;
};

}  // namespace Orvale
