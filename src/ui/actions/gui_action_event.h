#pragma once

#include "ui/actions/query.h"

namespace Orvale {

DESCRIBED_ENUM(UIAction, int, ShowView, QuickPlay, Loading, LoadingDone, ShowHUD, ShowPopup, ShowLoadingTip,
               HideLoading, NewMail, UpdateWMData, UpdateUserData, Back, ChangeEquipment, SuggestBuyIAP,
               OpenWeaponSkinView, OpenOrRefreshWeaponSkinView, OpenGloveView, OpenConfirmDailyPopup,
               CloseLast, OpenPiggyBank, OpenProgressionPackPopup, LevelUp, RefreshView, CloseAllHistory)

// An order for the screen manager, posted on GameDirector::Events(). After each, all screens draw anew.
struct GUIActionEvent {
    explicit GUIActionEvent(std::string query)
        : QueryStr(std::move(query)), UIActionType(Query::GetQueryTypeEnum<UIAction>(QueryStr)) {}
    explicit GUIActionEvent(UIAction action, const std::vector<std::string>& parameters = {})
        : QueryStr(Query::Create(action, parameters)), UIActionType(action) {}

    std::string QueryStr;
    UIAction UIActionType;
};

}  // namespace Orvale
