#include "ui/screens/result/defeat.h"

#include "battle/gameplay.h"
#include "config/config_manager.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/battles/config_special_mission.h"
#include "config/tables/enemies/config_zombie.h"
#include "config/tables/loading/config_before_loading.h"
#include "engine/core/per_run.h"
#include "engine/ui/model_view.h"
#include "game/d_system.h"
#include "meta/encyclopedia/zombie_portrait.h"
#include "player/player_controller.h"
#include "terms/shared_text.h"
#include "ui/screens/loading/view_boss.h"
#include "ui/screens/mission/battle_needs.h"
#include "ui/screens/mission/mission_info_view.h"
#include "zombies/zombie_base.h"

namespace Orvale {

DESCRIBE(Defeat, killer, behindKiller, txtAdvice, btnGoOn, wonContinue, adOffer, vipOffer, piggyOffer)

namespace {

// General advice: upgrade the guns; in a hijack, switch guns instead of reloading; let nobody come near.
constexpr int kStrongerGunsText = 61415, kHijackText = 61416, kNobodyNearText = 27016;

engine::PerRun<const ZombieRecord*> killerOfPlayer;  // nullptr if no enemy has killed him

// The next functions look for advice. Each one returns the id of a text, or 0 if its advice doesn't fit.

// In a mission with the rule OVER_NURTURED, the player's health grows until he dies. If that has happened,
// the advice is the explanation of the rule.
int RuleThatKilled(const BattleConfig& battle) {
    if (*killerOfPlayer || !DSystem::instance()->player->isDead() ||
        Gameplay::instance()->specialMissionType != SpecialMissionType::OVER_NURTURED)
        return 0;
    return ConfigManager::instance()->configSpecialMission()->GetConfigById(battle.type)->desid;
}

// Some enemies begin with one very hard blow, which the player can prevent by shooting at the right place.
// The enemy's loading page tells where that is.
int AdviceOnHeavyBlow() {
    const ZombieRecord* const killer = *killerOfPlayer;
    if (!killer || !killer->StrikesHardOnce()) return 0;
    for (const auto* page : *ConfigManager::instance()->ConfigBeforeLoading()) {
        const auto* shown = ConfigManager::instance()->configZombie()->GetZombieRecord(page->ZombieID);
        if (shown && shown->zombieType == killer->zombieType && shown->level == killer->level)
            return page->GetWeakPoint1KeyResourceString();
    }
    return 0;
}

// The first advice that fits. A heavy blow comes before missing power, because good aim prevents the blow and
// power doesn't.
int AdviceAfter(const BattleConfig& battle) {
    if (const int aboutRule = RuleThatKilled(battle)) return aboutRule;
    const MissionType type = DSystem::instance()->missiontype();
    if (const int aboutBoss = ViewBoss::AdviceFor(battle)) return aboutBoss;
    if (const int aboutBlow = AdviceOnHeavyBlow()) return aboutBlow;
    if (MissionInfoView::PowerInBattle() < RequiredPower(battle, type)) return kStrongerGunsText;
    return type == MissionType::FarmMode ? kHijackText : kNobodyNearText;
}

// If the advice is about a boss, the picture shows him, too, even if an enemy of his escort has killed the
// player.
const ZombieRecord* ShownKiller(const BattleConfig* battle) {
    const bool isAboutBoss = battle && ViewBoss::AdviceFor(*battle);
    const ZombieRecord* boss =
        isAboutBoss ? DSystem::instance()->GetConfigZombie()->GetZombieRecord(battle->bossID) : nullptr;
    return boss ? boss : *killerOfPlayer;
}

}  // namespace

void Defeat::NoteKiller(const ZombieBase* attacker) {
    killerOfPlayer = attacker ? attacker->zombieConfig : nullptr;
}

void Defeat::Show(const BattleConfig* battle) {
    Object().SetActive(true);
    wonContinue->SetActive(false);
    btnGoOn->SetActive(true);
    txtAdvice->SetTextId(battle ? AdviceAfter(*battle) : kNobodyNearText);
    ShowKiller(battle);
    MoveOffers();
}

void Defeat::SayLoading() { btnGoOn->SetTextId(SharedText::kLoadingResult); }

// A raid needs no picture, because its boss still stands behind the result (LastFall).
void Defeat::ShowKiller(const BattleConfig* battle) {
    const DSystem& game = *DSystem::instance();
    const ZombieRecord* const shown = ShownKiller(battle);
    // The player is still alive if he has lost for another reason.
    killer->SetActive(shown && game.player->isDead() && game.missiontype() != MissionType::RaidBoss_QZ2 &&
                      ZombiePortrait::Show(*killer, *shown, battle));
    behindKiller->SetActive(killer->IsActive());
}

void Defeat::MoveOffers() {
    constexpr float kScale = 0.7f;
    constexpr float kAboveBottom = 24;  // pixels of a screen with 1080 lines, as is `x`
    const struct {
        engine::Box& offer;
        engine::Align edge;
        float x;
    } places[] = {{*piggyOffer, engine::Align::BottomLeft, 72},
                  {*vipOffer, engine::Align::Bottom, -90},
                  {*adOffer, engine::Align::BottomRight, -72}};
    for (const auto& [offer, edge, x] : places) {
        offer.SetAnchor(edge);
        offer.SetPivot(engine::PlaceOf(edge));
        offer.SetOffset({x, kAboveBottom});
        offer.Object().SetLocalScale(engine::Vec3::One() * kScale);
    }
}

}  // namespace Orvale
