#include "ui/screens/result/last_fall.h"

#include "battle/film/fall_film.h"
#include "battle/gameplay.h"
#include "engine/animation/clip.h"
#include "engine/animation/clip_player.h"
#include "engine/core/random.h"
#include "engine/core/tween.h"
#include "engine/navigation/navigation_agent.h"
#include "engine/physics/physics.h"
#include "engine/render/foreground.h"
#include "engine/render/solids.h"
#include "engine/scene/bones.h"
#include "engine/scene/scene.h"
#include "engine/ui/model_view.h"
#include "game/d_system.h"
#include "game/helpers/d_define.h"
#include "guns/gun_controller.h"
#include "liveops/raid_boss/raid_boss_manager_qz2.h"
#include "meta/encyclopedia/zombie_portrait.h"
#include "player/player_controller.h"
#include "ui/screens/loading/load_in_battle.h"
#include "zombies/zombie_base.h"

namespace Orvale {

DESCRIBE(LastFall, casings)

namespace {

void LookAhead(PlayerController& player) {
    player.Object().LookAt(player.Position() + player.Object().Forward().Flat());
    player.SetPlayerRotation(player.Turn());
}

// Nobody kills a raid's boss. He has fallen back, and stands on the ground beside the result's numbers,
// whole, also one who flew.
void ShowSurvivor(ZombieBase& boss, PlayerController& player) {
    const bool isTilted = player.isDead();  // his view, which would cut off a head
    const float kAway = isTilted ? 15 : 11, kAside = isTilted ? 2 : 3;
    const engine::Vec3 way = player.Object().Forward().Flat().Normalized();
    engine::Vec3 place = player.Position() + way * kAway - engine::Cross(engine::Vec3::Up(), way) * kAside;
    const auto street = engine::Physics::Raycast(place, -engine::Vec3::Up(), 20, DDefine::WallLayerMask);
    place.y = street ? street->point.y : boss.Position().y;
    engine::Tween::KillAllOf(boss.Object());  // he may be on his way
    const auto agent = boss.Get<engine::NavigationAgent>();
    if (!agent || !agent->Warp(place)) boss.SetPosition(place);
    boss.Object().LookAt({player.Position().x, place.y, player.Position().z});
    LookAhead(player);
}

// By the body that it has; none for the many-headed snake.
const char* WayToFall(engine::SceneObject& enemy) {
    constexpr float kTall = 0.5f;  // of its back, in metres
    const auto has = [&](const char* bone) { return engine::FindBone(enemy, bone) != nullptr; };
    const auto kind = enemy.Get<ZombieBase>();
    const auto is = [&](ZombieModel model) { return kind && kind->zombieModel == model; };
    // A gown would not show how she sits, and the surgeon's tools would go through the ground.
    if (has("FootL")) {
        if (has("WingL") || has("GunMiddle") || is(ZombieModel::Singer)) return "FallBack";
        return engine::Random::Value() < 0.5f ? "FallSeated" : "FallKneeling";
    }
    if (has("Neck1")) return nullptr;
    if (is(ZombieModel::Piranhas)) return "FallApart";  // each by itself
    if (has("ForeLegL")) return "FallCurled";
    if (has("WingL")) {
        const engine::Vec3 head = engine::FindBone(enemy, "Head")->LocalPosition();
        return head.z > head.y ? "FallBird" : "FallWinged";  // a bat flies upright
    }
    const engine::SceneObject* const pelvis = has("Tail1") ? engine::FindBone(enemy, "Pelvis") : nullptr;
    if (!pelvis || pelvis->LocalTurn().Forward().y > 0.5f) return "FallOver";  // a worm stands upright
    return engine::FindBone(enemy, "Root")->LocalPosition().y > kTall ? "FallOnSide" : "FallOnBack";
}

engine::Ref<engine::Clip> Falling(const std::string& way) {
    return engine::Assets::Load<engine::Clip>("Animation/Result/" + way);
}

// Of the many-headed snake, each on its own neck.
void DropHeads(engine::SceneObject& snake) {
    for (const auto& head : snake.GetAllBelow<engine::Solids>()) {
        if (head->Bones().size() < 2 || &head->Skeleton() != &head->Object()) continue;
        const auto player = head->Object().GetOrAdd<engine::ClipPlayer>();
        player->SetRealTime(true);
        const char* const way =
            engine::Random::Value() < 0.5f ? "Animation/Boss/Snake/Die1" : "Animation/Boss/Snake/Die2";
        player->Play(player->Add(engine::Assets::Load<engine::Clip>(way)).name);
    }
}

}  // namespace

void LastFall::OnEnable() {
    engine::ModelView& figure = *Get<engine::ModelView>();
    const DSystem& game = *DSystem::instance();
    const auto film = FallFilm::Current();
    const ZombieRecord* const fallen = film ? film->Fallen() : nullptr;
    figure.SetEnabled(game.IsWin() && fallen &&
                      ZombiePortrait::Show(figure, *fallen, Gameplay::instance()->CurrBattleConfig()));
    casings->SetActive(figure.IsEnabled());
    if (const auto& boss = RaidBossManager_QZ2::instance()->CurrentRaidBoss;
        boss && game.missiontype() == MissionType::RaidBoss_QZ2)
        ShowSurvivor(*boss, *game.player);
    if (const auto hands = engine::FindFirst<engine::Foreground>(); hands && game.IsWin()) {
        game.player->gun->HideBrokenThor();  // which hangs in the world, not in his hands
        hands->Object().SetActive(false);
    }
    if (!figure.IsEnabled()) return;
    if (game.player->Object().Forward().y > 0) LookAhead(*game.player);  // he fell out of the air
    Fell(figure, LoadInBattle::PortraitOf(*fallen)->Content());
}

void LastFall::Fell(engine::ModelView& figure, engine::SceneObject& enemy) {
    if (const char* const way = WayToFall(enemy)) return figure.SetClip(Falling(way));
    figure.SetClip(nullptr);
    figure.SetDressing(DropHeads);
}

}  // namespace Orvale
