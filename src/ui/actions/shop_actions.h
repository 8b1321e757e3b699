#pragma once

#include "ui/actions/action_event.h"

// Actions for the screens of purchases, passes and spins. The game no longer has these screens, and some of
// them are in src/unused. Only MessageBoxPopupOpenEvent is still in use.
namespace Orvale {

struct MessageBoxPopupData;
struct SpinViewData;

DESCRIBED_ENUM(IAPAction, int, IAPSuccessful)  // IAP: a purchase with real money
using IAPActionEvent = ActionEvent<IAPAction>;

DESCRIBED_ENUM(DiamondDealerBuyAction, int, GetDiamondDealerPack, GetDiamondDealerFreePack)
using DiamondDealerActionEvent = ActionEvent<DiamondDealerBuyAction>;

// Nothing handles these actions any more, so they all do nothing.
DESCRIBED_ENUM(SeasonPassAction, int, OpenSeasonPassPack, PopupSeasonPassPack, OpenAllModuleChest,
               OpenModuleChest, OpenSeasonPassChest)
using SeasonPassActionEvent = ActionEvent<SeasonPassAction>;

enum class BattlePassAction : int;  // has no values: no screen handles such an action
using BattlePassActionEvent = ActionEvent<BattlePassAction>;

DESCRIBED_ENUM(SupplyDepotUIAction, int, SetVideoSpin, CheckVideoSpin, HandleVideoAdsOpen)
using SupplyDepotUIActionEvent = ActionEvent<SupplyDepotUIAction>;

// What the player does on the prize board of an older event. Try stands for a battle in which he tries a
// skin.
DESCRIBED_ENUM(SpinAction, int, Purchase, ShowInfo, Hide, Try, SpinDone, Reset)
struct SpinActionEvent {
    SpinActionEvent(std::string query, const SpinViewData& data)
        : QueryStr(std::move(query)),
          UIActionType(Query::GetQueryTypeEnum<SpinAction>(QueryStr)),
          Data(data) {}

    std::string QueryStr;  // the action with its parameters, see ActionEvent
    SpinAction UIActionType;
    const SpinViewData& Data;
};

// Opens MessageBoxPopup with this message.
struct MessageBoxPopupOpenEvent {
    const MessageBoxPopupData& Data;
};

}  // namespace Orvale
