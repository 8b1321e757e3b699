#include "liveops/raid_boss/revive_raidboss_ui.h"

#include <cmath>

#include "game/game_hub.h"
#include "game/helpers/numbers.h"
#include "liveops/raid_boss/raidboss_player_info.h"
#include "player/player_controller.h"

namespace Orvale {

DESCRIBE(RevivePlayerInfoUI, playerNameLb, pointLb, currentHP, maxHPWidth)
DESCRIBE(ReviveRaidbossUI, countdownLb, coutdowntSprite, titleLb, priceLb, playerElements, playerInfoPanel,
         countdownPanel, spawnBtnObj, backBtnObj)

// ---- A row

void RevivePlayerInfoUI::SetColor(bool isMain) {
    const engine::Colour colour = isMain ? engine::Colour::Hex(0x64ACC9) : engine::Colour::White();
    for (const auto& label : {playerNameLb, pointLb}) label->SetColour(colour);
}

void RevivePlayerInfoUI::UpdateHP(const PlayerController& player) {
    currentHP->Box().SetWidth(static_cast<float>(std::trunc(player.CurrentHpRate() * maxHPWidth)));
}

void RevivePlayerInfoUI::UpdatePoint(double points) {
    pointLb->SetText(DUtil::GetRaidbossPointFormat(points));
}

void RevivePlayerInfoUI::UpdateRank(int, int to) {
    constexpr float kTopRow = 90, kRowHeight = 60;  // pixels of the layout
    Object().SetLocalPosition({0, kTopRow - kRowHeight * static_cast<float>(to), 0});
}

// ---- The panel

void ReviveRaidbossUI::Show(bool isPause) {
    titleLb->SetText(isPause ? "PAUSE" : "WAITING FOR RESPAWN");
    // While the countdown shows, the list stands a little further to the right.
    playerInfoPanel->SetLocalPosition({isPause ? 75.0f : 180.0f, -22, 0});
    countdownPanel->SetActive(!isPause);
    spawnBtnObj->SetActive(!isPause);
    backBtnObj->SetActive(isPause);
    Object().SetActive(true);
    Clear();
    for (const auto& [id, info] : *RaidbossPlayerInfo::raidbossPlayerInfos) {
        RevivePlayerInfoUI& row = *playerElements.at(static_cast<std::size_t>(id));
        row.SetName(info->name);
        row.SetColor(/*isMain=*/id == 0);
        row.UpdateHP(*GameHub::instance()->players.at(static_cast<std::size_t>(id)));
        row.UpdatePoint(info->TotalPoint());
        row.UpdateRank(info->rank, std::max(info->rank, 0));  // kUnranked is below 0
        info->onPointChanged.Add(&row, &RevivePlayerInfoUI::UpdatePoint);
        info->onRankChanged.Add(&row, &RevivePlayerInfoUI::UpdateRank);
    }
}

void ReviveRaidbossUI::Clear() {
    for (const auto& [id, info] : *RaidbossPlayerInfo::raidbossPlayerInfos) {
        const auto row =
            id < std::ssize(playerElements) ? playerElements[static_cast<std::size_t>(id)] : nullptr;
        if (!row) continue;
        info->onPointChanged.Remove(row.Get(), &RevivePlayerInfoUI::UpdatePoint);
        info->onRankChanged.Remove(row.Get(), &RevivePlayerInfoUI::UpdateRank);
    }
}

void ReviveRaidbossUI::OnFrame() {
    const auto& players = GameHub::instance()->players;
    for (const auto& [id, info] : *RaidbossPlayerInfo::raidbossPlayerInfos) {
        const auto place = static_cast<std::size_t>(id);
        if (place >= players.size() || place >= playerElements.size() || !players[place]) continue;
        PlayerController& player = *players[place];
        // For the user, the HUD resets isChangeHP, so his row is always drawn anew.
        const bool isUser = id == 0;
        if (!isUser && !player.isChangeHP) continue;
        if (!isUser) player.isChangeHP = false;
        playerElements[place]->UpdateHP(player);
    }
}

void ReviveRaidbossUI::UpdateCountdown(std::string_view text, float shareLeft) {
    countdownLb->SetText(text);
    coutdowntSprite->SetAmount(shareLeft);
}

}  // namespace Orvale
