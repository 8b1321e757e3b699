#include "zombies/body/zombie_bone.h"

#include <algorithm>

#include "core/is_one_of.h"
#include "game/helpers/utils.h"

namespace Orvale {

namespace {

struct BoneRow {
    BonePartName point;
    BonePartName parent;
    std::string_view step;        // the path from the parent, as code and tables write it
    std::string_view inSkeleton;  // the name of the bone in the models
};

using enum BonePartName;
constexpr BoneRow kBoneRows[] = {
    {Root, Root, "Bip001", "Root"},
    {Pelvis, Root, "Bip001 Pelvis", "Pelvis"},
    {AbdominalLowCenter, Pelvis, "Bip001 Spine", "Spine"},
    {AbdominalCenter, AbdominalLowCenter, "Bip001 Spine1", "Spine"},
    {BackCenter, AbdominalCenter, "Bip001 Spine2", "Chest"},
    {StockCenter, BackCenter, "Bip001 Neck", "Neck"},
    {Head, StockCenter, "Bip001 Head", "Head"},
    {HeadTop, Head, "Bip001 HeadNub", "HeadTop"},
    {UpperArmLeft, StockCenter, "Bip001 L Clavicle/Bip001 L UpperArm", "UpperArmL"},
    {ForeArmLeft, UpperArmLeft, "Bip001 L Forearm", "ForearmL"},
    {LeftHand, ForeArmLeft, "Bip001 L Hand", "HandL"},
    {FingerthumbLeftHand, LeftHand, "Bip001 L Finger0/Bip001 L Finger01", "HandL"},
    {FingerthumbCenterLeftHand, FingerthumbLeftHand, "Bip001 L Finger02", "HandL"},
    {FingerthumbTopLeftHand, FingerthumbCenterLeftHand, "Bip001 L Finger0Nub", "HandL"},
    {PalmLeftHand, LeftHand, "Bip001 L Finger1", "HandL"},
    {PalmCenterLeftHand, PalmLeftHand, "Bip001 L Finger11", "HandL"},
    {PalmTopLeftHand, PalmCenterLeftHand, "Bip001 L Finger12", "HandL"},
    {ThighLeft, AbdominalLowCenter, "Bip001 L Thigh", "ThighL"},
    {KneeLeft, ThighLeft, "Bip001 L Calf", "ShinL"},
    {AnkleLeft, KneeLeft, "Bip001 L Foot", "FootL"},
    {ToeLeft, AnkleLeft, "Bip001 L Toe0", "FootL"},
    {ToeTopLeft, ToeLeft, "Bip001 L Toe0Nub", "FootL"},
    {UpperArmRight, StockCenter, "Bip001 R Clavicle/Bip001 R UpperArm", "UpperArmR"},
    {ForeArmRight, UpperArmRight, "Bip001 R Forearm", "ForearmR"},
    {RightHand, ForeArmRight, "Bip001 R Hand", "HandR"},
    {FingerthumbRightHand, RightHand, "Bip001 R Finger0/Bip001 R Finger01", "HandR"},
    {FingerthumbCenterRightHand, FingerthumbRightHand, "Bip001 R Finger02", "HandR"},
    {FingerthumbTopRightHand, FingerthumbCenterRightHand, "Bip001 R Finger0Nub", "HandR"},
    {PalmRightHand, RightHand, "Bip001 R Finger1", "HandR"},
    {PalmCenterRightHand, PalmRightHand, "Bip001 R Finger11", "HandR"},
    {PalmTopRightHand, PalmCenterRightHand, "Bip001 R Finger12", "HandR"},
    {ThighRight, AbdominalLowCenter, "Bip001 R Thigh", "ThighR"},
    {KneeRight, ThighRight, "Bip001 R Calf", "ShinR"},
    {AnkleRight, KneeRight, "Bip001 R Foot", "FootR"},
    {ToeRight, AnkleRight, "Bip001 R Toe0", "FootR"},
    {ToeTopRight, ToeRight, "Bip001 R Toe0Nub", "FootR"},
};

const BoneRow* RowOf(BonePartName point) {
    const auto row = std::ranges::find(kBoneRows, point, &BoneRow::point);
    return row == std::end(kBoneRows) ? nullptr : row;
}

std::string_view LastName(std::string_view path) { return path.substr(path.rfind('/') + 1); }

}  // namespace

std::string ZombieBone::GetNameByBonePartName(BonePartName name) {
    const BoneRow* row = RowOf(name);
    if (!row) return {};
    return (name == Root ? "" : GetNameByBonePartName(row->parent) + "/") + std::string(row->step);
}

std::string_view ZombieBone::NameInSkeleton(std::string_view path) {
    const std::string_view name = LastName(path);
    if (name == "Bip001 Footsteps") return "Footsteps";
    // These bones hold weapons and gear. The models hang them on the hands.
    if (IsOneOf<std::string_view>(name, {"Bone_ChefWeapon_L", "Dummy_Shield", "Dummy001_obj"}))
        return "HandL";
    if (IsOneOf<std::string_view>(name,
                                  {"Bone_ChefWeapon_R", "Bone010", "Dummy_Taser", "Dummy001", "Dummy002"}))
        return "HandR";
    for (const BoneRow& row : kBoneRows)
        if (LastName(row.step) == name) return row.inSkeleton;
    return name;
}

engine::Ref<engine::SceneObject> ZombieBone::Find(const engine::SceneObject& figure, std::string_view path) {
    return Utils::FindChildByName(&figure, NameInSkeleton(path));
}

engine::Ref<engine::SceneObject> ZombieBone::Find(const engine::SceneObject& figure, BonePartName name) {
    const BoneRow* row = RowOf(name);
    return row ? Utils::FindChildByName(&figure, row->inSkeleton) : nullptr;
}

}  // namespace Orvale
