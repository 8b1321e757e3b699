#include "debug/bot/player_auto_play.h"

#include "battle/fast_collider.h"
#include "core/build_info.h"
#include "engine/physics/collider.h"
#include "game/d_system.h"
#include "game/game_hub.h"
#include "guns/gun_controller.h"
#include "player/bot_controller.h"
#include "ui/screens/hud/main_ui_event.h"
#include "zombies/zombie_base.h"

namespace Orvale {

PlayerAutoPlay::PlayerAutoPlay(const AutoPlayProfile& profile) : profile(profile) {}
PlayerAutoPlay::PlayerAutoPlay(PlayerController& ally, engine::SceneObject& spine)
    : ally(ally), spine(spine) {}
PlayerAutoPlay::~PlayerAutoPlay() = default;

PlayerAutoPlay& PlayerAutoPlay::Of(const PlayerController& player) {
    const auto ally = player.Get<BotController>();
    return ally ? *ally->brain : DSystem::instance()->autoPlay();
}

void PlayerAutoPlay::SetAutoPlayBattle(bool on) {
    const bool hasPlayed = std::exchange(playsBattles, on && BuildInfo::AllowsCheats());
    const bool stopsNow = hasPlayed && !playsBattles;
    // If the bot left the fire button pressed, the gun would go on firing, and the player couldn't change it.
    if (stopsNow && MainUIEvent::Current() && GameHub::instance()->player) PressFire(/*isPressed=*/false);
}

void PlayerAutoPlay::SetAutoProcessMission(bool on) {
    stepsScreens = on && BuildInfo::AllowsCheats();
    CheckNewAction();
}

void PlayerAutoPlay::Init() {
    lerpDuration = profile.TimeToTarget;
    amplitude = 0;
}

void PlayerAutoPlay::Reset() {
    ZombiesPriorityToShoot.clear();
    PointsZombieUsedToAppear.clear();
    PointsOriginZombieUsedToAppear.clear();
    SetCurrentTarget({});
    lastTarget = checkedTarget = nullptr;
    stone = nullptr;
    errorSeed.reset();
}

PlayerController& PlayerAutoPlay::playerController() const {
    return ally ? *ally : *GameHub::instance()->player;
}
GunController& PlayerAutoPlay::gunController() const { return *playerController().gun; }
engine::Vec3 PlayerAutoPlay::Eye() const { return ally ? spine->Position() : playerController().Position(); }
float PlayerAutoPlay::AngleTo(Vec3 point) const {
    return engine::Angle(playerController().Object().Forward(), point - Eye());
}

engine::Vec3 PlayerAutoPlay::CentreOf(const Part& part) { return part->fastCollider->GetWorldCenter(); }
engine::Vec3 PlayerAutoPlay::CentreOf(const engine::SceneObject& thrown) {
    return thrown.GetBelow<FastCollider>()->GetWorldCenter();
}

std::optional<engine::Vec3> PlayerAutoPlay::AimPoint() const {
    if (CurrentPartToAim) return CentreOf(CurrentPartToAim);
    if (CurrentColliderToAim) return CurrentColliderToAim->Object().ToWorld(CurrentColliderToAim->Centre());
    return std::nullopt;
}

}  // namespace Orvale
