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

constexpr float kFlightThere = 0.5f, kStay = 2, kReturnFlight = 0.4f;  // seconds
constexpr float kBeforeHead = 7, kBelowHead = 1.2f;  // metres from the boss's head to the eye of the film
constexpr float kLongestLag = 1;                     // metres that the picture may be behind a quick head
constexpr float kLowest = 3;  // metres; even if the boss stoops, the eye stays above signs and cars

}  // namespace

engine::Ref<EntranceFilm> EntranceFilm::Current() {
    const auto flight = ViewFlight::Current();
    return flight ? flight->Get<EntranceFilm>() : nullptr;
}

bool EntranceFilm::IsRunning() {
    const auto film = Current();
    return film && film->boss;
}

// Whether the player can see the battle. In half of the missions the boss enters while the loading screen
// still covers everything.
bool EntranceFilm::IsPictureLit() {
    const auto& cover = TransitionManager::instance();
    return GameHub::instance()->isGameStarted && !CutSceneManager::isPlayingCutScene() &&
           !(cover && cover->IsBusy());
}

// Whether the film would take time from a raid. The countdown of a raid runs as soon as the player has his
// controls.
bool EntranceFilm::WouldCostTime() {
    return GameHub::instance()->missiontype() == MissionType::RaidBoss_QZ2 &&
           (RaidBossManager_QZ2::instance()->startCountDown ||
            MainUIEvent::Current()->ControllUI()->IsActiveSelf());
}

void EntranceFilm::Offer(ZombieBase& entering) {
    if (isShown || !IsPictureLit()) return;
    isShown = true;  // even if the next line drops the film: no later boss gets one
    if (entering.isDead() || WouldCostTime()) return;
    boss = entering;
    secondsLeft = kFlightThere + kStay;
    head = boss->HeadPosition();
    const Vec3 towardsPlayer = (GameHub::instance()->player->Position() - head).Flat().Normalized();
    toEye = towardsPlayer * kBeforeHead - Vec3::Up() * kBelowHead;
    ViewFlight::Current()->GoTo(
        [this] {
            // The picture follows the head gently: with a higher factor than 5 it would follow more closely.
            // The lag is limited, or a boss who flies in fast would come so near that his wings fill the
            // picture. On the way back there is no boss, and `head` rests.
            if (boss) {
                const Vec3 now = boss->HeadPosition();
                head = now + ClampLength(Lerp(head, now, 5 * Time::Delta()) - now, kLongestLag);
            }
            Vec3 eye = head + toEye;
            eye.y = std::max(eye.y, kLowest);
            return ViewFlight::Seat{eye, Rotation::Look(head - eye), ViewFlight::kFieldOfView};
        },
        kFlightThere);
    FilmTitle::Show(ZombiePortrait::NameOf(*boss->zombieConfig), FilmTitle::At::Foot);
}

void EntranceFilm::OnFrame() {
    const bool isPaused = Time::Delta() == 0;  // touches then belong to the pause's buttons
    if (!boss || isPaused) return;
    const bool isTouched = std::ranges::any_of(engine::Input::Touches(), &engine::Touch::Began);
    secondsLeft -= Time::Delta();
    if (secondsLeft <= 0 || isTouched || boss->isDead() || WouldCostTime()) End();
}

void EntranceFilm::End() {
    if (!boss) return;
    boss = nullptr;
    FilmTitle::Hide();
    ViewFlight::Current()->GoBack(WouldCostTime() ? 0 : kReturnFlight);
}

}  // namespace Orvale
