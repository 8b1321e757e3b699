#include "meta/boosters/booster_look.h"

#include <map>

#include "game/helpers/decimals.h"

namespace Orvale {

const BoosterLook& BoosterLook::Of(BoosterType kind) {
    static const std::map<BoosterType, BoosterLook> kLooks{
        {BoosterType::Damage, {.picture = "Icons/Boosters/Damage", .name = 102107, .levelUpText = 102113}},
        {BoosterType::Ammo, {.picture = "Icons/Boosters/Ammo", .name = 102106, .levelUpText = 102114}},
        {BoosterType::Cash, {.picture = "Icons/Loot/CashPile", .name = 102108, .levelUpText = 102115}}};
    return kLooks.at(kind);
}

void BoosterLook::ShowBonus(engine::Label& label, float share) {
    label.SetText("+" + DUtil::PercentText(share * 100));
}

}  // namespace Orvale
