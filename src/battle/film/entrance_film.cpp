#include "battle/film/entrance_film.h"

#include <algorithm>

#include "battle/cut_scenes/cut_scene_manager.h"
#include "battle/film/film_title.h"
#include "battle/film/view_flight.h"
#include "config/tables/enemies/config_zombie.h"
#include "engine/core/time.h"
#include "engine/input/input.h"
#include "game/game_hub.h"
#include "liveops/raid_boss/raid_boss_manager_qz2.h"
#include "loading/transition_manager.h"
#include "meta/encyclopedia/zombie_portrait.h"
#include "player/player_controller.h"
#include "ui/screens/hud/main_ui_event.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using engine::Rotation, engine::Time, engine::Vec3;

DESCRIBE(EntranceFilm, isShown, End)

namespace {

constexpr float kThere = 0.5f, kBeforeHim = 2, kHome = 0.4f;   // seconds
constexpr float kBeforeHead = 7, kBelowHead = 1.2f, kLag = 1;  // metres
constexpr float kLowest = 3;  // above signs and cars, also before one who stoops

}  // namespace

engine::Ref<EntranceFilm> EntranceFilm::Current() {
    const auto flight = ViewFlight::Current();
    return flight ? flight->Get<EntranceFilm>() : nullptr;
}

bool EntranceFilm::IsRunning() {
    const auto film = Current();
    return film && film->boss;
}

// In half of the missions he comes on while the load still covers the screen.
bool EntranceFilm::IsPictureLit() {
    const auto& cover = TransitionManager::instance();
    return GameHub::instance()->isGameStarted && !CutSceneManager::isPlayingCutScene() &&
           !(cover && cover->IsBusy());
}

// A raid's clock runs as soon as the player has his controls.
bool EntranceFilm::WouldCostTime() {
    return GameHub::instance()->missiontype() == MissionType::RaidBoss_QZ2 &&
           (RaidBossManager_QZ2::instance()->startCountDown ||
            MainUIEvent::Current()->ControllUI()->IsActiveSelf());
}

void EntranceFilm::Offer(ZombieBase& entering) {
    if (isShown || !IsPictureLit()) return;
    isShown = true;
    if (entering.isDead() || WouldCostTime()) return;
    boss = entering;
    left = kThere + kBeforeHim;
    head = boss->HeadPosition();
    way = (GameHub::instance()->player->Position() - head).Flat().Normalized() * kBeforeHead -
          Vec3::Up() * kBelowHead;
    ViewFlight::Current()->GoTo(
        [this] {
            if (boss) {  // gently, but who flies in fast doesn't fill the picture with his wings
                const Vec3 now = boss->HeadPosition();
                head = now + ClampLength(Lerp(head, now, 5 * Time::Delta()) - now, kLag);
            }
            Vec3 eye = head + way;
            eye.y = std::max(eye.y, kLowest);
            return ViewFlight::Seat{eye, Rotation::Look(head - eye), ViewFlight::kFieldOfView};
        },
        kThere);
    FilmTitle::Show(ZombiePortrait::NameOf(*boss->zombieConfig), FilmTitle::At::Foot);
}

void EntranceFilm::OnFrame() {
    if (!boss || Time::Delta() == 0) return;  // the pause has touches of its own
    const bool isTouched = std::ranges::any_of(engine::Input::Touches(), &engine::Touch::Began);
    if ((left -= Time::Delta()) <= 0 || isTouched || boss->isDead() || WouldCostTime()) End();
}

void EntranceFilm::End() {
    if (!std::exchange(boss, nullptr)) return;
    FilmTitle::Hide();
    ViewFlight::Current()->GoBack(WouldCostTime() ? 0 : kHome);
}

}  // namespace Orvale
