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

const PlayerController& ThePlayer() { return *DSystem::instance()->player; }

bool IsRidingArrow() {
    const auto bow = ThePlayer().gun->CurrentGun.As<StaticBowGun>();
    return bow && !bow->Ride().IsAtRest();
}

// Whoever takes the view for a film takes the controls, too.
bool IsFilmRunning() {
    const DSystem& system = *DSystem::instance();
    const auto hud = MainUIEvent::Current();
    return !system.isGameStarted || system.IsGameEnd() || ThePlayer().AlreadyDead() || !hud ||
           !hud->ControllUI()->IsActive() || CameraSlowMotion::IsRunning() || ViewFlight::IsAway() ||
           CutSceneManager::isPlayingCutScene() || IsRidingArrow();
}

// Its zone opens and closes slowly, a streak of kills adds to that, and a double has a zone of his own.
bool IsZoneThere() {
    return std::ranges::any_of(engine::FindAll<BaseSkill>(), [](const auto& skill) {
        return skill->DamageType() == DamageType::SpaceControl;
    });
}

}  // namespace

std::string PlayerWatch::WhereViewIs() {
    constexpr float kReach = 1.2f;  // of whoever leans forward, reels or takes aim
    if (IsFilmRunning()) return {};
    engine::Ref<engine::Camera> used;  // the last covers those before it
    for (const auto& camera : engine::Camera::AllActive())
        if (!camera->Target()) used = camera;
    if (!used) return "nowhere";
    if (used != ThePlayer().mainCamera) return "with " + used->Object().Path();
    const float far = Distance(engine::Elsewhere::Of(used->Object()).eye, ThePlayer().Position());
    return far > kReach ? engine::Format("{0:F1} m beside him", far) : "";
}

bool PlayerWatch::HoldsTriggerInVain() {
    const PlayerController& player = ThePlayer();
    const GunController& gun = *player.gun;
    const std::array now{gun.gunID, player.bulletController->curBullet(), *BattleStatistics::shotCount};
    const bool goesOn = std::exchange(before, now) != now;
    const bool hasBullets =
        !player.bulletController->HasNoBulletLeft() || DSystem::instance()->GetCurBulletGun(gun.gunID) > 0;
    return !goesOn && MainUIEvent::Current() && MainUIEvent::Current()->pressed && !IsFilmRunning() &&
           !player.UseMoving && !player.isLocked && hasBullets && !gun.IsBrokenThorOverheat();
}

void PlayerWatch::Look() {
    constexpr float kLongestAway = 2.5f;
    constexpr float kLongestSlowed = 5;  // what is meant lasts for up to 4, and longer within another
    constexpr float kLongestInVain = 6;  // a reload, and a change of gun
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
                                           engine::ToText(GUNID{ThePlayer().gun->gunID}),
                                           engine::ToText(ThePlayer().gun->handStatus)));
}

}  // namespace Orvale::test
