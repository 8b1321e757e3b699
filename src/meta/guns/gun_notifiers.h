#pragma once

#include <string>

#include "ui/parts/notification_dot.h"

namespace Orvale {

struct SkinForSaleRecord;

// When the shop's dots show.

// On the map: a free skin of a gun that he owns, or something new that he hasn't looked at.
class WeaponShopNotifier : public Notifier {
public:
    using Notifier::Notifier;
    bool IsHaveNoti() override;
};

class FreeGunNotifier : public Notifier {
public:
    using Notifier::Notifier;
    void Init(std::string gun) { PicName = std::move(gun); }
    bool IsHaveNoti() override;

    std::string PicName;
};

class FreeSkinNotifier : public Notifier {
public:
    using Notifier::Notifier;
    void Init(std::string gun, int index) { PicName = std::move(gun), SkinIndex = index; }
    bool IsHaveNoti() override;
    static bool IsWaitingForClaim(SkinForSaleRecord* sale);  // only an owned gun's can be claimed

    std::string PicName;
    int SkinIndex = 0;
};

class GunAcquiredVisitNotifier : public Notifier {
public:
    using Notifier::Notifier;
    bool IsHaveNoti() override;
    static void MarkSeen(const std::string& look);

    std::string Id;  // "AK47" or "AK47_2"
    bool AllSkin = false, AllGun = false;
    bool Secondary = false;  // skins whose gun he lacks
};

class SkinCollectionNotifier : public Notifier {
public:
    using Notifier::Notifier;
    bool IsHaveNoti() override;
};

}  // namespace Orvale
