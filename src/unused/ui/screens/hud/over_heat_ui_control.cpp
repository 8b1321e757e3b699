/*
 * Shows a gun's heat as a coloured bar, with the damage lost to it. RefreshInGame and
 * GetPercentDamageIngame both read the heat through HeatOf and get the damage left from
 * DSystem::GetOverHeatLevel.
 */
#include "unused/ui/screens/hud/over_heat_ui_control.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/guns/config_upgrade_weapon.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "ui/parts/my_progress_bar.h"

namespace Orvale {

DESCRIBE(OverHeatUIControl, myProgress, lbPercentDecr, colorGreen, colorOrange, goCD, progressOH,
         progressOHEff, backBtnCoolDown, picSprite, timeLB, priceCD, nameItem, RefreshInGame,
         OnCoolDownGunClick)

void OverHeatUIControl::OnEnable() { ConfigManager::instance()->configUpgradeItem(); }  // loads it

engine::Colour OverHeatUIControl::ColourOf(LevelOverHeat level) const {
    const engine::Colour byLevel[] = {colorGreen, engine::Colour::Hex(0xFFEB04), colorOrange,
                                      engine::Colour::Hex(0xFF0000)};
    return byLevel[static_cast<int>(level)];
}

// A gun without an entry counts as cold, and find adds none to the map.
float OverHeatUIControl::HeatOf(int gunId) const {
    const auto heat = dicPercentProgress.find(gunId);
    return heat == dicPercentProgress.end() ? 0 : heat->second;
}

void OverHeatUIControl::RefreshInGame(int gunId) {
    myProgress->SetValue(std::min(HeatOf(gunId), 1.0f));
    float damageLeft = 100, heat = myProgress->Value() * 100;
    myProgress->target->SetColour(
        ColourOf(LevelOverHeat{DSystem::GetOverHeatLevel(gunId, damageLeft, heat)}));
    // With damageLeft at 70 the label reads -30% and the DMG text; at 100 it is empty.
    lbPercentDecr->SetText(
        damageLeft == 100 ? ""
                          : engine::Format("-{0}% {1}", 100 - damageLeft, DUtil::GetString("DMG", false)));
}

float OverHeatUIControl::GetPercentDamageIngame(int gunId) {
    float damageLeft = 100, heat = HeatOf(gunId) * 100;
    DSystem::GetOverHeatLevel(gunId, damageLeft, heat);
    // try_emplace keeps the first value stored for a gun: 0.7 stays 0.7 even when later heat would
    // give 0.5.
    return dicPercentDamage.try_emplace(gunId, damageLeft / 100).first->second;
}

}  // namespace Orvale
