#include "skills/companions/hologram_skill.h"

#include <algorithm>

#include "core/event_manager.h"
#include "effects/dissolving.h"
#include "effects/effect_pool_manager.h"
#include "engine/core/time.h"
#include "engine/physics/physics.h"
#include "engine/render/figure.h"
#include "engine/ui/button.h"
#include "game/events/gun_events.h"
#include "game/game_hub.h"
#include "game/helpers/d_define.h"
#include "guns/gun_controller.h"
#include "player/bot_controller.h"
#include "skills/frame/skill_launch.h"
#include "skills/frame/skill_manager.h"
#include "terms/damage_type.h"
#include "terms/e_popup.h"
#include "ui/screens/hud/main_ui_event.h"
#include "ui/screens/hud/widgets/skill_button_ui.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

DESCRIBE(HologramSkill, bot, device, projectorEffect, deviceLocalOriginPos, Activate, Reset)

namespace {
constexpr float kFades = 0.6f;                 // seconds
constexpr float kInvisible = 1, kVisible = 0;  // for Dissolve

// Lets all enemies choose anew whom they attack. As long as there is a double, all but the mission's boss
// attack him.
void LetEnemiesChoose() {
    for (const auto& enemy : Targets::All()) {
        enemy->FindAndGoToTarget();
        enemy->PlayerPositionChanged();  // the enemy goes to another place from which he can attack
    }
}
}  // namespace

void HologramSkill::Init(PlayerController& player, float seconds, float pause, bool nova) {
    owner = player;
    activeTime = seconds;
    cooldown = pause;
    hasNova = nova;
    bot->isHologram = true;
    bot->hologramOwner = player;
    bot->Init();
    TurnOffBot();
    GameHub::Events().AddEventHandler<&HologramSkill::OnGunInitComplete>(this);
}

void HologramSkill::OnDestroy() {
    GameHub::Events().RemoveEventHandler<&HologramSkill::OnGunInitComplete>(this);
    Reset();
}

// ---- The button in the HUD

// Only the player on this device has a button. It may appear later than this object, so OnFrame asks again.
void HologramSkill::FindButton() {
    const auto hud = owner->IsMain() ? MainUIEvent::Current() : nullptr;
    constexpr bool kWithInactive = true;
    skillButton = hud ? hud->Object().GetBelow<SkillButtonUI>(kWithInactive) : nullptr;
    if (!skillButton) return;
    skillButton->SetActive(true);
    skillButton->Reset();
    skillButton->Object().GetBelow<Button>()->clicked.Add(this, &HologramSkill::Activate);
}

// The inner ring of the button shows the time that the double has left, and the outer ring the cooldown.
void HologramSkill::OnFrame() {
    // IsGameEnd has to come first. After the battle, the player is destroyed before his double, and `owner`
    // is empty then.
    if (GameHub::instance()->IsGameEnd() || owner->isDead()) return Reset();
    if (!skillButton) FindButton();
    if (currentActiveTime > 0) {
        currentActiveTime -= Time::Delta();
        if (!skillButton) return;
        skillButton->SetInnerRing(std::max(currentActiveTime / activeTime, 0.0f));
        skillButton->SetTime(static_cast<int>(currentActiveTime));
    } else if (currentCooldown > 0 && !isActivated) {
        currentCooldown -= Time::Delta();
        if (!skillButton) return;
        skillButton->SetOutterRing(std::max(1 - currentCooldown / cooldown, 0.0f));
        skillButton->SetTime(static_cast<int>(currentCooldown));
        if (currentCooldown <= 0) skillButton->Reset();
    }
}

// ---- One use

void HologramSkill::Activate() {
    if (currentCooldown > 0 || GameHub::instance()->IsGameEnd() || owner->isDead()) return;
    currentCooldown = cooldown;
    currentActiveTime = activeTime;
    if (skillButton) {
        skillButton->SetEffectActive(false);  // ends the glow of a skill that is ready
        // Shows the name of the skill.
        MainUIEvent::Current()->ShotPopupByDamageType(DamageType::Normal, ePopup::Hologram);
    }
    use = StartRoutine(SendOut());
}

// The device flies ahead, stops before a wall, and drops to the ground. There the double appears. He stays
// until his time is over or an enemy has killed him.
Routine<> HologramSkill::SendOut() {
    constexpr float kSpeed = 10;                                // metres a second
    constexpr float kFar = 5, kBeforeWall = 0.65f, kDeep = 30;  // metres
    constexpr float kAboveGround = 0.1f, kArrives = 0.01f;      // metres
    const Vec3 start = owner->Position() + owner->Turn() * deviceLocalOriginPos;
    const Vec3 ahead = owner->Object().Forward().Flat().Normalized();
    const auto wall = Physics::Raycast(start, ahead, kFar, DDefine::WallLayerMask);
    const Vec3 end = start + ahead * (wall ? wall->distance - kBeforeWall : kFar);
    const auto ground = Physics::Raycast(end, -Vec3::Up(), kDeep, DDefine::WallLayerMask);
    const Vec3 landing = ground ? ground->point + Vec3::Up() * kAboveGround : end;
    device->SetPosition(start);
    device->SetActive(true);
    for (const Vec3 goal : {end, landing})
        while (Distance(device->Position(), goal) > kArrives) {
            device->SetPosition(MoveTowards(device->Position(), goal, kSpeed * Time::Delta()));
            co_await NextFrame();
        }

    TurnOnBot(landing);
    co_await Until([this] { return bot->isDead() || currentActiveTime <= 0; });
    const bool wasKilled = currentActiveTime > 0;  // otherwise his time is over
    if (wasKilled && hasNova) StartRoutine(Nova(bot->Position()));
    currentActiveTime = 0;
    Dissolve(bot->Object(), kInvisible, kFades);
    co_await Seconds(kFades);
    TurnOffBot();
}

void HologramSkill::TurnOnBot(Vec3 place) {
    isActivated = true;
    bot->Object().SetActive(true);
    bot->Object().SetPlace(place, Rotation::Look(owner->Object().Forward().Flat()));
    bot->isPaused = false;
    TakeUpGun();
    bot->Respawn(/*shield=*/false);  // without a shield, enemies can hurt him at once
    projectorEffect->SetActive(true);
    if (const auto figure = bot->Object().GetBelow<Figure>()) figure->Begin("Hologram");
    Dissolve(bot->Object(), kInvisible, /*seconds=*/0);
    Dissolve(bot->Object(), kVisible, kFades);
    PlayerController::holograms->push_back(bot);
    LetEnemiesChoose();
}

void HologramSkill::TakeUpGun() {
    bot->gun->StopShoting();
    bot->gun->Init(owner->gun->curGunIndex, /*first=*/true);  // as for the first time in a battle
    bot->gun->EnableShoting();
    bot->gun->CheckShowBrokenThor();  // the beam of the gun Broken Thor has to be switched on separately
}

// The player has changed his gun, so the double changes his, too.
void HologramSkill::OnGunInitComplete(const OnGunInitCompleteEvent& event) {
    if (event.Gun == owner->gun && isActivated && !bot->isDead()) TakeUpGun();
}

void HologramSkill::TurnOffBot() {
    isActivated = false;
    projectorEffect->SetActive(false);
    device->SetActive(false);
    if (skillButton) skillButton->SetInnerRing(0);
    bot->isPaused = true;
    bot->gun->StopShoting();
    bot->gun->HideBrokenThor();
    bot->skillMng->PutAway();
    bot->Object().SetActive(false);
    if (std::erase(*PlayerController::holograms, bot) > 0) LetEnemiesChoose();
}

// A blast of frost, one second after the double's death. It deals little damage, but freezes the enemies
// around the place.
Routine<> HologramSkill::Nova(Vec3 place) {
    constexpr float kDelay = 1, kFrozenFor = 5;  // seconds
    constexpr float kRadius = 5;                 // metres
    co_await Seconds(kDelay);
    EffectPoolManager::instance()->SpawnEffAt("Effects/EF_Gas_0001", place);
    SkillLaunch frost;
    frost.player = owner;
    frost.damage = owner->gun->damage;
    for (const auto& enemy : Targets::InBall(place, kRadius)) {
        frost.Hit(*enemy, /*factor=*/1, {.from = place});
        frost.Hold(*enemy, {.kind = Hold::Freeze, .seconds = kFrozenFor, .look = "Frozen"});
    }
}

void HologramSkill::Reset() {
    use.Stop();
    currentActiveTime = 0;
    if (bot && (isActivated || device->IsActive())) TurnOffBot();
}

}  // namespace Orvale
