#include "zombies/bosses/soaking_armour.h"

#include <algorithm>

#include "player/player_controller.h"
#include "terms/damage_type.h"
#include "terms/mission_type.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/hud/ingame_notification.h"
#include "zombies/zombie_base.h"

namespace Orvale {

bool ApplyPainRules(ZombieBase& boss, const PartHit& hit) {
    if (boss.isDead() || !hit.player) return false;
    GuiManager& host = *GuiManager::instance();
    // In the special mission INTOXICATED, a wounded player fires faster. An icon shows this.
    if (hit.specialMissionType == SpecialMissionType::INTOXICATED && hit.player->CurrentHpRate() < 1)
        host.ingameNofication->ShowIntoxicatedIcon(boss);
    if (hit.specialMissionType != SpecialMissionType::PLEASURE_FROM_PAIN || hit.beHitPart == ZombiePart::Head)
        return false;
    // In the special mission PLEASURE_FROM_PAIN, only hits on the head hurt. All others heal.
    boss.SetCurTotalHP(std::min(boss.CurTotalHP() + hit.damage, boss.totalHP));
    host.ShowDamage(hit.damage, DamageType::Normal, boss.HeadPosition(), /*toxic=*/false, /*recover=*/true,
                    &boss);
    host.ingameNofication->ShowPleasureIcon(boss);
    return true;
}

void SoakingArmour::Fill(double points) {
    armor = currentArmor = points;
    reducedamage = 0;
    state = eBossState::HaveArmor;
}

double SoakingArmour::Soak(double damage) {
    if (state != eBossState::HaveArmor) return damage;
    reducedamage += damage;
    return damage - std::min(damage, currentArmor);
}

bool SoakingArmour::Update(float seconds, double regained) {
    switch (state) {
        case eBossState::HaveArmor:
            if (reducedamage > 0) {
                // At least half of the full armour runs out in a second, so a small hit takes effect quickly.
                const double worn = (reducedamage + armor * 0.5) * seconds;
                currentArmor -= worn;
                reducedamage -= worn;
            }
            if (currentArmor > 0) return false;
            currentArmor = reducedamage = 0;
            state = eBossState::NoneArmor;
            return false;
        case eBossState::NoneArmor:
            state = regained > 0 ? eBossState::RegenArmor : eBossState::None;
            return true;
        case eBossState::RegenArmor:
            currentArmor = std::min(currentArmor + regained * seconds, armor);
            if (currentArmor >= armor) state = eBossState::HaveArmor;
            return false;
        case eBossState::None:
            return false;
    }
    return false;
}

}  // namespace Orvale
