#pragma once

#include "ui/actions/action_event.h"

// Actions for the screens of guns and gear. The game no longer has all of these screens: those of gloves,
// drones, medals, techs (additions that make a gun better) and legacy collections are in src/unused.
namespace Orvale {

// UpgradeEquipment checks the price of the gun's next level and plays the effect. WeaponUpgrade then buys the
// level. RefreshWeaponInfo redraws the selected gun, and RefreshWeaponItem the list of guns.
DESCRIBED_ENUM(WeaponShopUIAction, int, WeaponClick, WeaponUpgrade, SkinClick, RefreshWeaponInfo,
               RefreshWeaponItem, UpgradeEquipment, RefreshFragment, UpgradeRank)
using WeaponShopUIActionEvent = ActionEvent<WeaponShopUIAction>;

DESCRIBED_ENUM(GunSkinsUIAction, int, SkinClick)
using GunSkinsUIActionEvent = ActionEvent<GunSkinsUIAction>;

DESCRIBED_ENUM(GlovesUIAction, int, GloveClick, ResetGloveIndex)
using GlovesUIActionEvent = ActionEvent<GlovesUIAction>;

DESCRIBED_ENUM(DroneShopUIAction, int, DroneClick)
using DroneShopUIActionEvent = ActionEvent<DroneShopUIAction>;

// RefreshCurrentMedal redraws the selected medal, and RefrestMedal the medal with a certain index.
DESCRIBED_ENUM(MedalSystemUIAction, int, ItemClick, RefreshCurrentMedal, RefrestMedal, PlayEffectMedal)
using MedalSystemUIActionEvent = ActionEvent<MedalSystemUIAction>;

DESCRIBED_ENUM(TechInventoryUIAction, int, ItemClick, FuseTech)
using TechInventoryUIActionEvent = ActionEvent<TechInventoryUIAction>;

DESCRIBED_ENUM(TechSlotUIAction, int, NewTechChange, ModuleBoxNotiChange, TechBoxNotiChange)
using TechSlotUIActionEvent = ActionEvent<TechSlotUIAction>;

DESCRIBED_ENUM(LegacyCollelctionUIAction, int, TabSelect, BuyPack, GetAllReward, ClaimQuest)
using LegacyCollectionUIActionEvent = ActionEvent<LegacyCollelctionUIAction>;

enum class AvatarUIAction : int;  // has no values: no screen handles such an action
using AvatarsUIActionEvent = ActionEvent<AvatarUIAction>;

}  // namespace Orvale
