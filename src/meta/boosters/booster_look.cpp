#include "meta/boosters/booster_look.h"

#include <map>

#include "game/helpers/decimals.h"

namespace Orvale {

const BoosterLook& BoosterLook::Of(BoosterType kind) {
    static const std::map<BoosterType, BoosterLook> kLooks{
        {BoosterType::Damage, {"Icons/Boosters/Damage", 102107, 102113}},
        {BoosterType::Ammo, {"Icons/Boosters/Ammo", 102106, 102114}},
        {BoosterType::Cash, {"Icons/Loot/CashPile", 102108, 102115}}};
    return kLooks.at(kind);
}

void BoosterLook::ShowBonus(engine::Label& label, float share) {
    label.SetText("+" + DUtil::PercentText(share * 100));
}

}  // namespace Orvale
