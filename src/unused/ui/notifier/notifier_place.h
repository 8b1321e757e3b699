/*
 * Models notifier places as a tree in which each place owns its items and child places by value.
 * An item pairs a name with its value and its key in the store, and an empty value is what the
 * IfShowNoti questions look for.
 */
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/enum_info.h"

namespace Orvale {

DESCRIBED_ENUM(ENotifierPlace, int, GunIcon, GunTab, GunUpgrade, GunBuyGold, SkinBtn, SkinTab, SkinBuy,
               SkinFree, SkinFreeIntro, MissionGunUpgrade, GunBuyCash, Unknow)
DESCRIBED_ENUM(ENotifierType, int, ShowAtSinglePlace, ShowAtMultiPlace)
DESCRIBED_ENUM(ENotifierName, int, BuyGun, UpgradeGun, BuySkin, SkinFree, GunPower)

struct NotifierItemData {
    std::string name, value;  // unseen while the value is empty
    std::string pref;         // its key in the settings store
};

struct NotifierPlace {
    bool IfShowNoti() const;
    bool IfShowNoti(std::string_view name) const;
    // Matches part of an item's name: "abc" also finds "abc12=2".
    bool IfShowNotiContain(std::string_view name) const;
    bool InitDataIfNotExist(const std::string& name, const std::string& value);  // a stored value comes first
    void UpdateData(const std::string& name, const std::string& value);
    // False when the place has no such item; the store is then left alone.
    bool RemoveExistData(const std::string& name);

    std::vector<NotifierItemData> _itemsData;
    // The questions look into these too, but the methods that change data touch only the place's
    // own items.
    std::vector<NotifierPlace> _childPlace;
    ENotifierPlace _notifierPlace = ENotifierPlace::GunIcon;
};

}  // namespace Orvale
