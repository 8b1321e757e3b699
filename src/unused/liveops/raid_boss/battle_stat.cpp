/*
 * Fills the result table of a squad raid. ControlPlayerBattleStat asks RaidBossController for the
 * ranked players and gives one to each row, which formats the points itself. RaidbossEndBattleUI
 * fits that table to the manual scale when it is on.
 */
#include "unused/liveops/raid_boss/battle_stat.h"

#include "game/helpers/numbers.h"
#include "liveops/raid_boss/raid_boss_controller.h"
#include "ui/host/older_gui_manager.h"
#include "unused/ui/host/manual_scale.h"

namespace Orvale {

DESCRIBE(PlayerBattleStatElement, nameTxt, dmgToBossTxt, dmgToZombieTxt, zombieKillTxt, totalPointTxt)
DESCRIBE(ControlPlayerBattleStat, elements)
DESCRIBE(RaidbossEndBattleUI, glowObject, titleWin, titleFailed, titleLose, raidbossGachaBtn, raidbossStat)
DESCRIBE(PlayerNameUI)

void PlayerBattleStatElement::Show(const RaidbossPlayerInfo& player) {
    nameTxt->SetText(player.name);
    const auto show = [](engine::Label& label, double points) {
        label.SetText(DUtil::GetRaidbossPointFormat(points));
    };
    show(*dmgToBossTxt, player.bossDam);
    show(*dmgToZombieTxt, player.servantDam);
    show(*zombieKillTxt, player.killPoint);
    show(*totalPointTxt, player.TotalPoint());
}

void ControlPlayerBattleStat::Show() {
    const auto ranking = RaidBossController::GetRankedPlayers(true);
    // Rows past the end of the ranking are hidden: with four rows and two players, rows 0 and 1
    // are filled and 2 and 3 go. Players beyond the last row are left out.
    for (std::size_t place = 0; place < elements.size(); ++place) {
        elements[place]->SetActive(place < ranking.size());
        if (place < ranking.size()) elements[place]->Show(*ranking[place]);
    }
}

void RaidbossEndBattleUI::Init() {
    if (!GuiManager::instance()->manualScale().isScale) return;
    raidbossStat->Object().SetLocalScale(engine::Vec3::One() * 0.8f);
    raidbossStat->Object().SetLocalPosition({-325, 137, 0});
}

}  // namespace Orvale
