#pragma once

#include <string>
#include <string_view>

#include "engine/core/enum_info.h"
#include "engine/scene/scene_object.h"

namespace Orvale {

// Points of an upright body.
DESCRIBED_ENUM(BonePartName, int, AbdominalCenter = 0, BackCenter = 1, StockCenter = 2, HeadTop = 3, Head = 4,
               UpperArmRight = 5, UpperArmLeft = 6, ForeArmRight = 7, ForeArmLeft = 8,
               FingerthumbRightHand = 9, FingerthumbLeftHand = 10, FingerthumbCenterRightHand = 11,
               FingerthumbCenterLeftHand = 12, FingerthumbTopRightHand = 13, FingerthumbTopLeftHand = 14,
               PalmRightHand = 15, PalmLeftHand = 16, PalmCenterRightHand = 17, PalmCenterLeftHand = 18,
               PalmTopRightHand = 19, PalmTopLeftHand = 20, RightHand = 21, LeftHand = 22, ThighRight = 23,
               ThighLeft = 24, KneeRight = 25, KneeLeft = 26, AnkleRight = 27, AnkleLeft = 28, ToeRight = 29,
               ToeLeft = 30, ToeTopRight = 31, ToeTopLeft = 32, Root = 33, Pelvis = 34,
               AbdominalLowCenter = 35)

// Code and tables name bones by paths like "Bip001/Bip001 Pelvis". This alone knows what the skeleton calls
// them. It has fewer bones: the hand stands for its fingers, the foot for its toes.
class ZombieBone {
public:
    static std::string GetNameByBonePartName(BonePartName name);    // its path; empty for no such point
    static std::string_view NameInSkeleton(std::string_view path);  // a name that is no such path stays

    // Anywhere below the figure, also when switched off. Absent when it has none.
    static engine::Ref<engine::SceneObject> Find(const engine::SceneObject& figure, std::string_view path);
    static engine::Ref<engine::SceneObject> Find(const engine::SceneObject& figure, BonePartName name);
};

}  // namespace Orvale
