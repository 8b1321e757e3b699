#pragma once

#include "terms/zombie_part.h"

// Sets of body parts: whole limbs, both arms, both legs.
namespace Orvale::PartGroups {

inline constexpr ZombiePart Body = ZombiePart::BodyUpper | ZombiePart::BodyBelow;
inline constexpr ZombiePart LeftArm = ZombiePart::LeftArmUpper | ZombiePart::LeftArmBelow;
inline constexpr ZombiePart RightArm = ZombiePart::RightArmUpper | ZombiePart::RightArmBelow;
inline constexpr ZombiePart LeftLeg = ZombiePart::LeftLegUpper | ZombiePart::LeftLegBelow;
inline constexpr ZombiePart RightLeg = ZombiePart::RightLegUpper | ZombiePart::RightLegBelow;
inline constexpr ZombiePart Arms = LeftArm | RightArm, Legs = LeftLeg | RightLeg;
inline constexpr ZombiePart HeadAndItsGear = ZombiePart::Head | ZombiePart::Hat | ZombiePart::Pumpkin;

// Both pieces of a limb or of the body; any other part is alone.
constexpr ZombiePart Of(ZombiePart part) {
    for (const ZombiePart group : {Body, LeftArm, RightArm, LeftLeg, RightLeg})
        if (Has(group, part)) return group;
    return part;
}

}  // namespace Orvale::PartGroups
