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

// The whole limb or body to which a part belongs. Parts without a second piece, such as the head, are given
// back as they are.
constexpr ZombiePart Of(ZombiePart part) {
    for (const ZombiePart group : {Body, LeftArm, RightArm, LeftLeg, RightLeg})
        if (Has(group, part)) return group;
    return part;
}

}  // namespace Orvale::PartGroups
