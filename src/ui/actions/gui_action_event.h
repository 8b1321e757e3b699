#pragma once

#include "ui/actions/query.h"

namespace Orvale {

DESCRIBED_ENUM(UIAction, int, ShowView, QuickPlay, Loading, LoadingDone, ShowHUD, ShowPopup, ShowLoadingTip,
               HideLoading, NewMail, UpdateWMData, UpdateUserData, Back, ChangeEquipment, SuggestBuyIAP,
               OpenWeaponSkinView, OpenOrRefreshWeaponSkinView, OpenGloveView, OpenConfirmDailyPopup,
               CloseLast, OpenPiggyBank, OpenProgressionPackPopup, LevelUp, RefreshView, CloseAllHistory)

// Tells GUIManager, the screen manager, to do something. Send it through GameDirector::Events(). Afterwards
// all screens redraw themselves. GUIManager::Reduce shows what the actions do. Those that it leaves out do
// nothing.
struct GUIActionEvent {
    explicit GUIActionEvent(std::string query)
        : QueryStr(std::move(query)), UIActionType(Query::GetQueryTypeEnum<UIAction>(QueryStr)) {}
    explicit GUIActionEvent(UIAction action, const std::vector<std::string>& parameters = {})
        : QueryStr(Query::Create(action, parameters)), UIActionType(action) {}

    std::string QueryStr;
    UIAction UIActionType;
};

}  // namespace Orvale
