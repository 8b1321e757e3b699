#include "tests/support/player_watch.h"

#include <algorithm>
#include <utility>

#include "battle/battle_statistics.h"
#include "battle/camera_slow_motion.h"
#include "battle/cut_scenes/cut_scene_manager.h"
#include "battle/film/view_flight.h"
#include "engine/core/time.h"
#include "engine/render/camera.h"
#include "engine/render/elsewhere.h"
#include "engine/scene/scene.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "guns/bullet_controller.h"
#include "guns/gun_controller.h"
#include "guns/static_bow/static_bow_gun.h"
#include "player/player_controller.h"
#include "skills/frame/base_skill.h"
#include "ui/screens/hud/main_ui_event.h"

namespace Orvale::test {

namespace {

const PlayerController& CurrentPlayer() { return *DSystem::instance()->player; }

// The static bow can let the camera fly with its arrow.
bool IsRidingArrow() {
    const auto bow = CurrentPlayer().gun->CurrentGun.As<StaticBowGun>();
    return bow && !bow->Ride().IsAtRest();
}

// Whether something else than the player moves the camera. Films hide the player's controls, so most films
// are found that way.
bool IsFilmRunning() {
    const DSystem& system = *DSystem::instance();
    const auto hud = MainUIEvent::Current();
    return !system.isGameStarted || system.IsGameEnd() || CurrentPlayer().AlreadyDead() || !hud ||
           !hud->ControllUI()->IsActive() || CameraSlowMotion::IsRunning() || ViewFlight::IsAway() ||
           CutSceneManager::isPlayingCutScene() || IsRidingArrow();
}

// Whether the skill is there that slows down time in a zone. Its slow motion may last longer than others: the
// zone opens and closes slowly, a streak of kills makes it last longer, and a double of the player brings a
// zone of his own.
bool IsZoneThere() {
    return std::ranges::any_of(engine::FindAll<BaseSkill>(), [](const auto& skill) {
        return skill->DamageType() == DamageType::SpaceControl;
    });
}

}  // namespace

std::string PlayerWatch::WhereViewIs() {
    constexpr float kReach = 1.2f;  // metres by which the camera moves when the player staggers or takes aim
    if (IsFilmRunning()) return {};
    engine::Ref<engine::Camera> shown;
    for (const auto& camera : engine::Camera::AllActive())
        if (!camera->Target()) shown = camera;  // the last camera without a target draws over all others
    if (!shown) return "nowhere";
    if (shown != CurrentPlayer().mainCamera) return "with " + shown->Object().Path();
    const float distance = Distance(engine::Elsewhere::Of(shown->Object()).eye, CurrentPlayer().Position());
    return distance > kReach ? engine::Format("{0:F1} m beside him", distance) : "";
}

bool PlayerWatch::HoldsTriggerInVain() {
    const PlayerController& player = CurrentPlayer();
    const GunController& gun = *player.gun;
    const std::array now{gun.gunID, player.bulletController->curBullet(), *BattleStatistics::shotCount};
    const bool hasChanged = before != now;  // the gun has fired, is being loaded, or is another one
    before = now;
    const bool hasBullets =
        !player.bulletController->HasNoBulletLeft() || DSystem::instance()->GetCurBulletGun(gun.gunID) > 0;
    const bool isPulled = MainUIEvent::Current() && MainUIEvent::Current()->pressed;
    const bool mayFire = !player.UseMoving && !player.isLocked && hasBullets && !gun.IsBrokenThorOverheat();
    return isPulled && mayFire && !hasChanged && !IsFilmRunning();
}

void PlayerWatch::Look() {
    // All three are in seconds.
    constexpr float kLongestAway = 2.5f;
    constexpr float kLongestSlowed = 5;  // two slow motions that overlap can last longer than 4 seconds
    constexpr float kLongestInVain = 6;  // enough for a reload and a change of guns
    const auto seconds = engine::Time::Delta();
    const std::string where = WhereViewIs();
    away = where.empty() ? 0 : away + seconds;
    if (away > kLongestAway) throw engine::Error("the player's view is " + where);
    const bool isSlow =
        engine::Time::Scale() > 0 && engine::Time::Scale() < 1 && !IsFilmRunning() && !IsZoneThere();
    slowed = isSlow ? slowed + engine::Time::UnscaledDelta() : 0;
    if (slowed > kLongestSlowed) throw engine::Error("time runs slowly, and there is nothing to see");
    heldInVain = HoldsTriggerInVain() ? heldInVain + seconds : 0;
    if (heldInVain > kLongestInVain)
        throw engine::Error(engine::Format("{0} does not fire, though its trigger is held (hands: {1})",
                                           engine::ToText(GUNID{CurrentPlayer().gun->gunID}),
                                           engine::ToText(CurrentPlayer().gun->handStatus)));
}

}  // namespace Orvale::test
