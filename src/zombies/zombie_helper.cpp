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
    constexpr engine::Vec3 kUpright{1, 2, 1}, kLong{1, 2, 2}, kTall{1, 9, 1};
    static const std::map<From, AppearInfo> kInfos{
        {From::ClimbUp, {kLong, Clip::ClimbUp, false}},
        {From::Falldown, {kTall, Clip::FallDown, false}},
        {From::Jump, {kUpright, Clip::JumpLeft, false}},
        {From::CreepOut, {kLong, Clip::CreepOut, false}},
        {From::Jump_Window_1, {kUpright, Clip::Jump_Window1, true}},
        {From::Jump_Window_2, {kUpright, Clip::Jump_Window2, true}},
        {From::Jump_Window_3, {kUpright, Clip::Jump_Window3, true}},
        {From::Jump_Window_4, {kUpright, Clip::Jump_Window4, true}},
        {From::Jump_Tube, {kUpright, Clip::Jump_Tube, true}},
        {From::Jump_Container, {kUpright, Clip::Jump_Container, true}},
        {From::Jump_Lancan, {kUpright, Clip::Jump_Lancan, true}},
        {From::JumpUp, {kLong, Clip::JumpUp, false}},
        {From::FallDown_Ragdoll, {kTall, Clip::FallDown_Ragdoll, false}},
        {From::Jump_Any_Height, {kUpright, Clip::JumpAnyHeight, true}},
        {From::Broken_Ceiling, {kUpright, Clip::FallDownNew, true}}};
    const auto info = kInfos.find(appType);
    return info == kInfos.end() ? AppearInfo{kUpright, Clip::None, false} : info->second;
}

engine::Vec3 ZombieHelper::FeetOf(ZombieBase& zombie) {
    const auto steps =
        zombie.Get<ZombieWalk>() ? ZombieBone::Find(zombie.Object(), "Bip001 Footsteps") : nullptr;
    return steps ? steps->Position() : zombie.Position();
}

std::pair<std::string, EquipmentType> ZombieHelper::GetEquipmentSourcePath(int equipId) {
    using enum EquipmentType;
    const std::string pumpkin(DDefine::Pumpkin_Equip_Path);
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
