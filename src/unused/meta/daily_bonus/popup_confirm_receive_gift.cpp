/*
 * Shows the amount, text and picture of the gift that the UI state holds, and then saves the game.
 * It hands out nothing itself.
 */
#include "unused/meta/daily_bonus/popup_confirm_receive_gift.h"

#include "config/config_manager.h"
#include "config/tables/rewards/config_daily_bonus.h"
#include "config/tables/shop/config_basic_game_pack.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "ui/gui_manager.h"
#include "ui/ui_state.h"

namespace Orvale {

DESCRIBE(PopupConfirmReceiveGift, _amount, _icon, _description, _closeBtn)

void PopupConfirmReceiveGift::OnSceneStart() {
    _closeBtn->SetClick([] { GUIManager::instance()->BackHandle(ViewLayerType::Topmost); });
}

void PopupConfirmReceiveGift::Render(UIState* state) {
    // Without a Reward nothing is drawn or saved, and the last contents stay.
    if (const DailyBonusConfig* gift = state->PopupConfirmReceiveGiftData.Reward) ShowGift(*gift);
}

void PopupConfirmReceiveGift::ShowGift(const DailyBonusConfig& gift) {
    constexpr int kCentredType = 2;
    _amount->SetAlign(gift.type == kCentredType ? engine::Align::Centre : engine::Align::Left);
    _amount->SetText(std::to_string(gift.num));
    const ConfigBasicGamePack& packs = *ConfigManager::instance()->configBasicGamePack();
    // An empty table is not searched.
    const PackConfig* pack = packs.isEmpty() ? nullptr : packs.GetConfigByTypeA(gift.type);
    // A type without a pack, or a pack whose idText is 0, clears the label, so the text of an
    // earlier gift does not stay.
    _description->SetText(pack && pack->idText != 0 ? DUtil::GetString(pack->idText) : "");
    _icon->SetPicture(gift.icon);
    // Runs on each Render that finds a gift, not only on the first.
    DSystem::instance()->SaveGame();
}

}  // namespace Orvale
