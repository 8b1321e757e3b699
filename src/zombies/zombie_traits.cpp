#include "zombies/zombie_traits.h"

namespace Orvale {

DESCRIBE(ZombieTraits, burns, isFireproof, isRootable, hostsParasites, isRevivable, isAboveFire,
         feelsBlockedHits, isSawnApart, flies, isAloft, hangsHigh, isHuge, hasBelly, hasGreenBlood, bursts,
         isVehicle, chestMark, headMark, hoverHeight, hat)

}  // namespace Orvale
