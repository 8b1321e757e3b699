#pragma once

#include "ui/actions/action_event.h"

namespace Orvale {

struct SettingViewData;

DESCRIBED_ENUM(SettingAction, int, Cancel, Accept, Notification, SyncData, CustomerSupport, GiftCode,
               DeleteAccount, CopyId, GameService)

// What the player does on an older settings screen, which is in src/unused. GUIManager::_settingStore handles
// the event.
struct SettingViewActionEvent : ActionEvent<SettingAction> {
    SettingViewActionEvent(std::string query, const SettingViewData& data)
        : ActionEvent(std::move(query)), Data(data) {}

    const SettingViewData& Data;
};

}  // namespace Orvale
