#include "zombies/bosses/soaking_armour.h"

#include <algorithm>

namespace Orvale {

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
