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

// Lets the player look straight ahead, neither up nor down.
void LookAhead(PlayerController& player) {
    player.Object().LookAt(player.Position() + player.Object().Forward().Flat());
    player.SetPlayerRotation(player.Turn());
}

// Puts the boss of a raid where the player sees all of him, beside the numbers of the result. A boss who
// flies is put on the ground, too.
void ShowSurvivor(ZombieBase& boss, PlayerController& player) {
    // The view of a dead player is tilted. The boss then stands farther away, or his head would be cut off.
    const bool isTilted = player.isDead();
    const float ahead = isTilted ? 15 : 11, toLeft = isTilted ? 2 : 3;  // metres from the player
    constexpr float kHighestFlight = 20;                                // metres above the ground
    const engine::Vec3 forward = player.Object().Forward().Flat().Normalized();
    engine::Vec3 place =
        player.Position() + forward * ahead - engine::Cross(engine::Vec3::Up(), forward) * toLeft;
    const auto ground =
        engine::Physics::Raycast(place, -engine::Vec3::Up(), kHighestFlight, DDefine::WallLayerMask);
    place.y = ground ? ground->point.y : boss.Position().y;
    engine::Tween::KillAllOf(boss.Object());  // or a movement that is still running would take him away again
    const auto agent = boss.Get<engine::NavigationAgent>();
    if (!agent || !agent->Warp(place)) boss.SetPosition(place);
    boss.Object().LookAt({player.Position().x, place.y, player.Position().z});
    LookAhead(player);
}

// Chooses the clip of the fall by the enemy's bones:
// - Two legs (FootL): he falls back, sits down or kneels.
// - The many-headed snake (Neck1): nullptr, as DropHeads does the rest.
// - Many legs (ForeLegL), wings or a tail: animals have clips of their own.
const char* ClipOfFall(engine::SceneObject& enemy) {
    constexpr float kTall = 0.5f;  // metres from the ground to the back; lower animals roll onto their backs
    const auto has = [&](const char* bone) { return engine::FindBone(enemy, bone) != nullptr; };
    const auto kind = enemy.Get<ZombieBase>();
    const auto is = [&](ZombieModel model) { return kind && kind->zombieModel == model; };
    if (has("FootL")) {
        // Some can't sit or kneel: the singer's gown would hide it, and the surgeon's tools (GunMiddle) would
        // go through the ground.
        if (has("WingL") || has("GunMiddle") || is(ZombieModel::Singer)) return "FallBack";
        return engine::Random::Value() < 0.5f ? "FallSeated" : "FallKneeling";
    }
    if (has("Neck1")) return nullptr;
    if (is(ZombieModel::Piranhas)) return "FallApart";  // a swarm: each fish falls by itself
    if (has("ForeLegL")) return "FallCurled";
    if (has("WingL")) {
        // A bird's head is in front of its body, and a bat's head above it.
        const engine::Vec3 head = engine::FindBone(enemy, "Head")->LocalPosition();
        return head.z > head.y ? "FallBird" : "FallWinged";
    }
    const engine::SceneObject* const pelvis = has("Tail1") ? engine::FindBone(enemy, "Pelvis") : nullptr;
    const bool standsUpright = !pelvis || pelvis->LocalTurn().Forward().y > 0.5f;  // like a worm
    if (standsUpright) return "FallOver";
    return engine::FindBone(enemy, "Root")->LocalPosition().y > kTall ? "FallOnSide" : "FallOnBack";
}

// Each head of the many-headed snake dies by itself. Of the snake's models, only the heads have
// several bones and a skeleton of their own.
void DropHeads(engine::SceneObject& snake) {
    for (const auto& head : snake.GetAllBelow<engine::Solids>()) {
        const bool isHead = head->Bones().size() >= 2 && &head->Skeleton() == &head->Object();
        if (!isHead) continue;
        const auto player = head->Object().GetOrAdd<engine::ClipPlayer>();
        player->SetRealTime(true);  // the result doesn't depend on the speed of game time
        const char* const clip =
            engine::Random::Value() < 0.5f ? "Animation/Boss/Snake/Die1" : "Animation/Boss/Snake/Die2";
        player->Play(player->Add(engine::Assets::Load<engine::Clip>(clip)).name);
    }
}

}  // namespace

// After a win, the film at the end of the battle (FallFilm) knows who has fallen last.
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
    // The foreground is what the player holds in his hands. The lightning gun (Broken Thor) isn't part of it.
    if (const auto hands = engine::FindFirst<engine::Foreground>(); hands && game.IsWin()) {
        game.player->gun->HideBrokenThor();
        hands->Object().SetActive(false);
    }
    if (!figure.IsEnabled()) return;
    // If the last enemy flew, the player is still looking up.
    if (game.player->Object().Forward().y > 0) LookAhead(*game.player);
    Fell(figure, LoadInBattle::PortraitOf(*fallen)->Content());
}

void LastFall::Fell(engine::ModelView& figure, engine::SceneObject& enemy) {
    if (const char* const clip = ClipOfFall(enemy))
        return figure.SetClip(engine::Assets::Load<engine::Clip>("Animation/Result/" + std::string(clip)));
    figure.SetClip(nullptr);
    figure.SetDressing(DropHeads);
}

}  // namespace Orvale
