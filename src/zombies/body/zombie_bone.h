#pragma once

#include <string>
#include <string_view>

#include "engine/core/enum_info.h"
#include "engine/scene/scene_object.h"

namespace Orvale {

// Bones of an upright body. StockCenter is the neck.
DESCRIBED_ENUM(BonePartName, int, AbdominalCenter = 0, BackCenter = 1, StockCenter = 2, HeadTop = 3, Head = 4,
               UpperArmRight = 5, UpperArmLeft = 6, ForeArmRight = 7, ForeArmLeft = 8,
               FingerthumbRightHand = 9, FingerthumbLeftHand = 10, FingerthumbCenterRightHand = 11,
               FingerthumbCenterLeftHand = 12, FingerthumbTopRightHand = 13, FingerthumbTopLeftHand = 14,
               PalmRightHand = 15, PalmLeftHand = 16, PalmCenterRightHand = 17, PalmCenterLeftHand = 18,
               PalmTopRightHand = 19, PalmTopLeftHand = 20, RightHand = 21, LeftHand = 22, ThighRight = 23,
               ThighLeft = 24, KneeRight = 25, KneeLeft = 26, AnkleRight = 27, AnkleLeft = 28, ToeRight = 29,
               ToeLeft = 30, ToeTopRight = 31, ToeTopLeft = 32, Root = 33, Pelvis = 34,
               AbdominalLowCenter = 35)

// Translates the names of bones. Code and tables use paths such as "Bip001/Bip001 Pelvis", but the models
// have other names, for example "Pelvis". They also have fewer bones: a hand without fingers, and a foot
// without toes. The path of a finger therefore leads to the hand.
class ZombieBone {
public:
    static std::string GetNameByBonePartName(BonePartName name);  // the path; empty for an unknown value
    // The bone's name in the models. For an unknown path it is the last name in the path.
    static std::string_view NameInSkeleton(std::string_view path);

    // Finds the bone in the figure, even if it is inactive. Absent if the figure has no such bone.
    static engine::Ref<engine::SceneObject> Find(const engine::SceneObject& figure, std::string_view path);
    static engine::Ref<engine::SceneObject> Find(const engine::SceneObject& figure, BonePartName name);
};

}  // namespace Orvale
