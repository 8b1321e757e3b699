#pragma once

#include "ui/actions/action_event.h"

// Orders for the screens of guns and gear.
namespace Orvale {

DESCRIBED_ENUM(WeaponShopUIAction, int, WeaponClick, WeaponUpgrade, SkinClick, RefreshWeaponInfo,
               RefreshWeaponItem, UpgradeEquipment, RefreshFragment, UpgradeRank)
using WeaponShopUIActionEvent = ActionEvent<WeaponShopUIAction>;

DESCRIBED_ENUM(GunSkinsUIAction, int, SkinClick)
using GunSkinsUIActionEvent = ActionEvent<GunSkinsUIAction>;

DESCRIBED_ENUM(GlovesUIAction, int, GloveClick, ResetGloveIndex)
using GlovesUIActionEvent = ActionEvent<GlovesUIAction>;

DESCRIBED_ENUM(DroneShopUIAction, int, DroneClick)
using DroneShopUIActionEvent = ActionEvent<DroneShopUIAction>;

DESCRIBED_ENUM(MedalSystemUIAction, int, ItemClick, RefreshCurrentMedal, RefrestMedal, PlayEffectMedal)
using MedalSystemUIActionEvent = ActionEvent<MedalSystemUIAction>;

DESCRIBED_ENUM(TechInventoryUIAction, int, ItemClick, FuseTech)
using TechInventoryUIActionEvent = ActionEvent<TechInventoryUIAction>;

DESCRIBED_ENUM(TechSlotUIAction, int, NewTechChange, ModuleBoxNotiChange, TechBoxNotiChange)
using TechSlotUIActionEvent = ActionEvent<TechSlotUIAction>;

DESCRIBED_ENUM(LegacyCollelctionUIAction, int, TabSelect, BuyPack, GetAllReward, ClaimQuest)
using LegacyCollectionUIActionEvent = ActionEvent<LegacyCollelctionUIAction>;

enum class AvatarUIAction : int;  // no screen takes any
using AvatarsUIActionEvent = ActionEvent<AvatarUIAction>;

}  // namespace Orvale
