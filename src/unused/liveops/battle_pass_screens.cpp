/*
 * Fills, shows and closes battle pass screens. BattlePassX2Token does the most: Show sets its
 * texts, decides whether the info box opens, places the container and takes over the sub map
 * state, which Hide hands on to the battle pass. The upgrade popup shows whatever message its
 * caller passes.
 */
#include "unused/liveops/battle_pass_screens.h"

#include "engine/text/format.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "game/user_data.h"
#include "terms/sub_map_state.h"
#include "ui/host/older_gui_manager.h"
#include "unused/ui/host/manual_scale.h"

namespace Orvale {

DESCRIBE(BattlePass35, Container, PromoPackTemplate, btnBack, Hide)
DESCRIBE(BattlePassPopupSuccess, ReceiveRewards)
DESCRIBE(BattlePassX2Token, goInfo, Container, lbInfo, lbNote, ShowInfo, HideInfo, Hide)
DESCRIBE(UpgradeBattlePassPopup, lbMessage, Hide)

void BattlePass35::Hide() {
    GuiManager::instance()->HideHide(&Object());
    Object().SetActive(false);
}

void BattlePassX2Token::Show() {
    using enum SubMapState;
    const auto text = [](int id) { return DUtil::GetString(id); };
    const auto golden = [](int id) { return "<color=Gold>" + DUtil::GetString(id) + "</color>"; };
    DSystem& game = *DSystem::instance();
    // Any other state is left as it is; Hide in turn acts on the token state alone.
    if (game.subMapState() == MAP_STATE_NONE || game.subMapState() == MAP_STATE_BATTLE_PASS)
        game.SetSubMapState(MAP_STATE_BATTLE_PASS_X2_TOKEN);
    Object().SetActive(true);
    lbInfo->SetText("{0}\n{1}\n{2}\n\n{3}\n{4}\n\n{5}\n\n{6}", golden(5753), text(5754), text(5755),
                    golden(5756), golden(5757), text(5758), golden(5759));
    lbNote->SetText("{0}\n{1}\n{2}", text(5774), DUtil::ParseString(5775, "x3", 2),
                    DUtil::ParseString(5775, "x6", 3));
    // exchange returns the old flag and clears it in one step, so the info box opens by itself
    // once and later calls to Show close it.
    goInfo->SetActive(std::exchange(game.userData->firstTimeShowX2Token, false));
    const bool isNarrow = GuiManager::instance()->manualScale().isScale,
               isFirst = game.userData->multiTokenInBattle == 1;
    // With multiTokenInBattle at 1 a wide screen gets x = -260, otherwise -60; a narrow one gets
    // -220 or -50.
    Container->SetLocalPosition(
        {isNarrow ? (isFirst ? -220.0f : -50.0f) : (isFirst ? -260.0f : -60.0f), 35, 0});
}

void BattlePassX2Token::Hide() {
    DSystem& game = *DSystem::instance();
    if (game.subMapState() == SubMapState::MAP_STATE_BATTLE_PASS_X2_TOKEN)
        game.SetSubMapState(SubMapState::MAP_STATE_BATTLE_PASS);
    Object().SetActive(false);
}

void UpgradeBattlePassPopup::ShowPopup(std::string_view message) {
    lbMessage->SetText(message);
    Object().SetActive(true);
}

}  // namespace Orvale
