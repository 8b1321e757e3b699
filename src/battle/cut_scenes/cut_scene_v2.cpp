#include "battle/cut_scenes/cut_scene_v2.h"

#include "core/paths/d_route.h"
#include "effects/timeline_info.h"
#include "engine/render/camera.h"
#include "game/game_hub.h"
#include "player/player_controller.h"

namespace Orvale {

DESCRIBE(CutSceneItemV2, player, ZombieActions, Path)
DESCRIBE(CutSceneV2, cutsceneitemv2)

namespace {

void ShowPlayersView(bool isShown) {
    PlayerController& player = *GameHub::instance()->player;
    player.Object().SetLocalScale(isShown ? engine::Vec3::One() : engine::Vec3{});
    player.mainCamera->SetEnabled(isShown);
}

}  // namespace

void CutSceneItemV2::Init() {
    for (const auto& route : Path) route->CalculateSegments();
    ZombieInCutscene = ZombieCutscene::Spawn(ZombieActions);
    for (const auto& actor : ZombieInCutscene) actor->Action();
    player->Play();
}

void CutSceneItemV2::DestroyZombies() {
    for (const auto& actor : ZombieInCutscene) actor->Object().SetActive(false);
}

void CutSceneItemV2::OnFrame() {
    constexpr double kBeforeEnd = 0.1;  // seconds by which the scene ends before its timeline
    if (player->currTime >= player->maxLength - kBeforeEnd) CutSceneManager::instance()->CutSceneDone();
}

void CutSceneV2::StartCutScene() {
    if (!cutsceneitemv2) return;
    CutSceneManager::isPlayingCutScene() = true;
    ShowPlayersView(false);
    cutsceneitemv2->Object().SetActive(true);
    cutsceneitemv2->Init();
}

void CutSceneV2::Done() {
    cutsceneitemv2->Object().SetActive(false);
    cutsceneitemv2->DestroyZombies();
    ShowPlayersView(true);
    GameHub::instance()->player->StartRotate();  // from now on, the view follows his input
    SkipForTutorial();
}

}  // namespace Orvale
