#pragma once

#include "ui/actions/action_event.h"

// Orders for the screens of purchases, passes and spins.
namespace Orvale {

struct MessageBoxPopupData;
struct SpinViewData;

DESCRIBED_ENUM(IAPAction, int, IAPSuccessful)
using IAPActionEvent = ActionEvent<IAPAction>;

DESCRIBED_ENUM(DiamondDealerBuyAction, int, GetDiamondDealerPack, GetDiamondDealerFreePack)
using DiamondDealerActionEvent = ActionEvent<DiamondDealerBuyAction>;

DESCRIBED_ENUM(SeasonPassAction, int, OpenSeasonPassPack, PopupSeasonPassPack, OpenAllModuleChest,
               OpenModuleChest, OpenSeasonPassChest)
using SeasonPassActionEvent = ActionEvent<SeasonPassAction>;

enum class BattlePassAction : int;  // no screen takes any
using BattlePassActionEvent = ActionEvent<BattlePassAction>;

DESCRIBED_ENUM(SupplyDepotUIAction, int, SetVideoSpin, CheckVideoSpin, HandleVideoAdsOpen)
using SupplyDepotUIActionEvent = ActionEvent<SupplyDepotUIAction>;

DESCRIBED_ENUM(SpinAction, int, Purchase, ShowInfo, Hide, Try, SpinDone, Reset)
struct SpinActionEvent {
    SpinActionEvent(std::string query, const SpinViewData& data)
        : QueryStr(std::move(query)),
          UIActionType(Query::GetQueryTypeEnum<SpinAction>(QueryStr)),
          Data(data) {}

    std::string QueryStr;
    SpinAction UIActionType;
    const SpinViewData& Data;
};

struct MessageBoxPopupOpenEvent {
    const MessageBoxPopupData& Data;
};

}  // namespace Orvale
