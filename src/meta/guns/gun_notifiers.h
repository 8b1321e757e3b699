#pragma once

#include <string>

#include "ui/parts/notification_dot.h"

namespace Orvale {

struct SkinForSaleRecord;

// These classes decide when the gun shop's icon, its guns and its skins show a notification dot. The Outbreak
// is an event with guns and battles of its own. After its last battle there are no dots, because guns and
// skins have no more use there.

// The dot on the gun shop's icon on the map. It shows while there is a skin to claim, or a new gun or skin
// that the player hasn't looked at.
class WeaponShopNotifier : public Notifier {
public:
    using Notifier::Notifier;
    bool IsHaveNoti() override;
};

// The dot on a gun in the shop's list. It shows while the player can claim a skin of this gun.
class FreeGunNotifier : public Notifier {
public:
    using Notifier::Notifier;
    void Init(std::string gun) { PicName = std::move(gun); }
    bool IsHaveNoti() override;

    std::string PicName;  // the gun's name, such as "AK47"
};

// The dot on a skin. It shows while the player has earned the skin and can claim it.
class FreeSkinNotifier : public Notifier {
public:
    using Notifier::Notifier;
    void Init(std::string gun, int index) {
        PicName = std::move(gun);
        SkinIndex = index;
    }
    bool IsHaveNoti() override;
    // Whether the player has earned the skin, owns its gun and has not claimed the skin yet. False for null.
    static bool IsWaitingForClaim(SkinForSaleRecord* sale);

    std::string PicName;  // the gun's name
    int SkinIndex = 0;
};

// The dots for new guns and skins that the player hasn't looked at yet. There are two lists of them: the
// secondary list contains the skins whose gun the player lacks, together with the names of these guns. The
// dots for the secondary list are blue.
class GunAcquiredVisitNotifier : public Notifier {
public:
    using Notifier::Notifier;
    bool IsHaveNoti() override;
    static void MarkSeen(const std::string& look);  // "AK47" for a gun, "AK47_2" for a skin

    std::string Id;          // the gun or skin; ignored with `AllGun`
    bool AllSkin = false;    // shows the dot for the skins of the gun `Id`, too
    bool AllGun = false;     // shows the dot for any new gun or skin
    bool Secondary = false;  // looks into the secondary list
};

// The dot for the collections of skins. It shows while the player can claim the reward of a complete one.
class SkinCollectionNotifier : public Notifier {
public:
    using Notifier::Notifier;
    bool IsHaveNoti() override;
};

}  // namespace Orvale
