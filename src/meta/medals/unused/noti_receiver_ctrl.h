#pragma once

#include "engine/core/enum_info.h"
#include "engine/scene/component.h"

namespace Orvale {

struct NotifierManager {
    DESCRIBED_NESTED_ENUM(ENotifierName, int, BuyGun, UpgradeGun, BuySkin, SkinFree, GunPower)
};

struct NotifierEvent {};

// Listens for a notifier while it lives, and makes nothing of what it hears.
class NotiReceiverCtrl : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnCreate() override;
    void OnDestroy() override;
    void OnNotifierEvent(const NotifierEvent&) {}

    NotifierManager::ENotifierName notifierName{};
};

}  // namespace Orvale
