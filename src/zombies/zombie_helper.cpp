#include "zombies/zombie_helper.h"

#include <map>
#include "config/config_manager.h"
#include "config/tables/gear/config_equipment.h"
#include "game/helpers/d_define.h"
#include "zombies/body/zombie_bone.h"
#include "zombies/classic/zombie_walk.h"

namespace Orvale {

ZombieHelper::AppearInfo ZombieHelper::GetZombieAppearInfo(AppearanceType appType) {
    using From = AppearanceType;
    using Clip = AnimAppearType;
    // Boxes in metres: `kLong` for bodies that come up lying, `kTall` for those who fall from above.
    constexpr engine::Vec3 kUpright{1, 2, 1}, kLong{1, 2, 2}, kTall{1, 9, 1};
    constexpr bool kBoxFollows = true, kBoxStays = false;
    static const std::map<From, AppearInfo> kInfos{
        {From::ClimbUp, {kLong, Clip::ClimbUp, kBoxStays}},
        {From::Falldown, {kTall, Clip::FallDown, kBoxStays}},
        {From::Jump, {kUpright, Clip::JumpLeft, kBoxStays}},
        {From::CreepOut, {kLong, Clip::CreepOut, kBoxStays}},
        {From::Jump_Window_1, {kUpright, Clip::Jump_Window1, kBoxFollows}},
        {From::Jump_Window_2, {kUpright, Clip::Jump_Window2, kBoxFollows}},
        {From::Jump_Window_3, {kUpright, Clip::Jump_Window3, kBoxFollows}},
        {From::Jump_Window_4, {kUpright, Clip::Jump_Window4, kBoxFollows}},
        {From::Jump_Tube, {kUpright, Clip::Jump_Tube, kBoxFollows}},
        {From::Jump_Container, {kUpright, Clip::Jump_Container, kBoxFollows}},
        {From::Jump_Lancan, {kUpright, Clip::Jump_Lancan, kBoxFollows}},
        {From::JumpUp, {kLong, Clip::JumpUp, kBoxStays}},
        {From::FallDown_Ragdoll, {kTall, Clip::FallDown_Ragdoll, kBoxStays}},
        {From::Jump_Any_Height, {kUpright, Clip::JumpAnyHeight, kBoxFollows}},
        {From::Broken_Ceiling, {kUpright, Clip::FallDownNew, kBoxFollows}}};
    const auto info = kInfos.find(appType);
    return info == kInfos.end() ? AppearInfo{kUpright, Clip::None, kBoxStays} : info->second;
}

engine::Vec3 ZombieHelper::FeetOf(ZombieBase& zombie) {
    const auto steps =
        zombie.Get<ZombieWalk>() ? ZombieBone::Find(zombie.Object(), "Bip001 Footsteps") : nullptr;
    return steps ? steps->Position() : zombie.Position();
}

std::pair<std::string, EquipmentType> ZombieHelper::GetEquipmentSourcePath(int equipId) {
    using enum EquipmentType;
    const std::string pumpkin(DDefine::Pumpkin_Equip_Path);
    // The headgear of events has no row in the table, so `equipId` is the type itself. Pumpkins and the hats
    // of Christmas have the same template.
    if (const EquipmentType type{equipId}; type == EventHalloweenPumpkin || type == EventNoelHat)
        return {pumpkin, type};
    const EquipmentItem* item = ConfigManager::instance()->configEquipment()->GetEquipmentItem(equipId);
    if (!item) return {"", None};
    const EquipmentType type{item->EquipmentType};
    const auto in = [&](std::string_view folder) {
        return std::pair(std::string(folder) + item->SourceName, type);
    };
    switch (type) {
        case NormalHat:
            return in(DDefine::Hat_Equip_Path);
        case MetalHat:
        case MetalShield:
        case ImmortalHat:
        case ImmortalShied:
            return in(DDefine::CDN_EQUIPMENTS_PATH);
        case WoodenShield:
            return in(DDefine::Shield_Equip_Path);
        case HandWeapon:
            return in(DDefine::Hand_Weapon_Equip_Path);
        case EnergyShield:
            return in(DDefine::Energy_Shield_Equip_Path);
        case Parasite:
            return in(DDefine::Hat_Equip_CDN_Path);
        case EventHalloweenPumpkin:
        case EventNoelHat:
            return {pumpkin, type};
        default:
            return {"", type};
    }
}

}  // namespace Orvale
