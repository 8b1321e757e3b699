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

constexpr int kStrongerGunsText = 61415, kHijackText = 61416, kNobodyNearText = 27016;

engine::PerRun<const ZombieRecord*> killerOfPlayer;

// What a rule of the battle does, when it has killed the player.
int RuleThatKilled(const BattleConfig& battle) {
    if (*killerOfPlayer || !DSystem::instance()->player->isDead() ||
        Gameplay::instance()->specialMissionType != SpecialMissionType::OVER_NURTURED)
        return 0;
    return ConfigManager::instance()->configSpecialMission()->GetConfigById(battle.type)->desid;
}

// His loading page tells how to stop him.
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

int AdviceAfter(const BattleConfig& battle) {
    if (const int ofRule = RuleThatKilled(battle)) return ofRule;
    const MissionType type = DSystem::instance()->missiontype();
    if (const int ofBoss = ViewBoss::AdviceFor(battle)) return ofBoss;
    if (const int ofBlow = AdviceOnHeavyBlow()) return ofBlow;  // aim stops him, not power
    if (MissionInfoView::PowerInBattle() < RequiredPower(battle, type)) return kStrongerGunsText;
    return type == MissionType::FarmMode ? kHijackText : kNobodyNearText;
}

// The boss whom the advice is about, whoever of his escort struck last.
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

// A raid's boss stands there himself.
void Defeat::ShowKiller(const BattleConfig* battle) {
    const DSystem& game = *DSystem::instance();
    const ZombieRecord* const shown = ShownKiller(battle);
    killer->SetActive(shown && game.player->isDead() && game.missiontype() != MissionType::RaidBoss_QZ2 &&
                      ZombiePortrait::Show(*killer, *shown, battle));
    behindKiller->SetActive(killer->IsActive());
}

void Defeat::MoveOffers() {
    constexpr float kScale = 0.7f, kFoot = 24;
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
        offer.SetOffset({x, kFoot});
        offer.Object().SetLocalScale(engine::Vec3::One() * kScale);
    }
}

}  // namespace Orvale
