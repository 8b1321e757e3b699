#include "ui/screens/result/last_fall.h"

#include "engine/animation/clip.h"
#include "engine/core/per_run.h"
#include "engine/core/tween.h"
#include "engine/navigation/navigation_agent.h"
#include "engine/render/foreground.h"
#include "engine/scene/bones.h"
#include "engine/scene/scene.h"
#include "engine/ui/model_view.h"
#include "game/d_system.h"
#include "liveops/raid_boss/raid_boss_manager_qz2.h"
#include "meta/encyclopedia/zombie_portrait.h"
#include "player/player_controller.h"
#include "ui/screens/loading/load_in_battle.h"
#include "zombies/zombie_base.h"

namespace Orvale {

DESCRIBE(LastFall, casings)

namespace {

engine::PerRun<const ZombieRecord*> lastKilled;

// Nobody kills a raid's boss. He has fallen back, and stands whole beside the figures.
void ShowSurvivor(ZombieBase& boss, PlayerController& player) {
    constexpr float kAway = 11, kAside = 3;
    const engine::Vec3 way = player.Object().Forward().Flat().Normalized();
    engine::Vec3 place =
        player.Position() + way * kAway - engine::Cross(engine::Vec3::Up(), way) * kAside;
    place.y = boss.Position().y;
    engine::Tween::KillAllOf(boss.Object());  // he may be on his way
    const auto agent = boss.Get<engine::NavigationAgent>();
    if (!agent || !agent->Warp(place)) boss.SetPosition(place);
    boss.Object().LookAt({player.Position().x, place.y, player.Position().z});
    player.Object().LookAt(player.Position() + way);
    player.SetPlayerRotation(player.Turn());
}

}  // namespace

void LastFall::Note(const ZombieRecord& killed) { *lastKilled = &killed; }

void LastFall::OnEnable() {
    engine::ModelView& figure = *Get<engine::ModelView>();
    const DSystem& game = *DSystem::instance();
    const bool isAlive = game.missiontype() == MissionType::RaidBoss_QZ2 ||  // nobody kills a raid's boss,
                         game.missiontype() == MissionType::FarmMode;        // nor a car
    figure.SetEnabled(game.IsWin() && !isAlive && *lastKilled && ZombiePortrait::Show(figure, **lastKilled));
    casings->SetActive(figure.IsEnabled());
    if (const auto& boss = RaidBossManager_QZ2::instance()->CurrentRaidBoss;
        boss && game.missiontype() == MissionType::RaidBoss_QZ2)
        ShowSurvivor(*boss, *game.player);
    if (const auto hands = engine::FindFirst<engine::Foreground>(); hands && game.IsWin())
        hands->Object().SetActive(false);
    if (!figure.IsEnabled()) return;
    const engine::TemplateRef enemy = LoadInBattle::PortraitOf(**lastKilled);
    if (engine::FindBone(enemy->Content(), "ThighL"))
        figure.SetClip(engine::Assets::Load<engine::Clip>("Animation/Result/Fall"));
    else  // it has a body of its own, and tips over as a whole
        engine::Tween::TurnAngles(Object(), {0, 0, 60}, 8).Ease(engine::Ease::OutExpo);
}

}  // namespace Orvale
