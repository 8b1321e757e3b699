#include "player/bot_controller.h"

#include "debug/bot/player_auto_play.h"
#include "effects/effect_pool_manager.h"
#include "engine/render/particle_system.h"
#include "game/d_system.h"
#include "guns/gun_controller.h"
#include "player/firing_data.h"
#include "tutorial/d_tutorial_manager.h"

namespace Orvale {

using engine::Vec3;

DESCRIBE(BotController, RotateSpine, SpineCopy, RotateTarget, ShieldFx, RecainFx, hpObject)

BotController::BotController() = default;
BotController::~BotController() = default;

void BotController::OnCreate() { brain = std::make_unique<PlayerAutoPlay>(*this, *RotateSpine); }

void BotController::Init() {
    PlayerController::Init();
    indexShowHPBar = 0;
    listHpShow.clear();
    if (lightningShow) lightningShow->Clear();
    SetActiveShieldFx(false);
}

void BotController::SetActiveShieldFx(bool isActive) {
    if (ShieldFx) ShieldFx->SetActive(isActive);
    if (RecainFx) RecainFx->SetActive(isActive);
}

// ---- Frame by frame

void BotController::OnFrame() {
    if (isPaused) return;
    PlayerController::OnFrame();
    if (indexShowHPBar >= listHpShow.size()) return;
    const PosShowHP& bar = listHpShow[indexShowHPBar];
    ++indexShowHPBar;
    EffectPoolManager::instance()->ShowHPBarZB(*hpObject, bar.value, bar.hpType);
}

void BotController::PlayerStateNormal() {
    if (!*DTutorialManager::isSlowMotion) brain->UpdateAutoInBattle();
}

// Turns his body to where he aims. The clips have already moved the bones when this function runs.
void BotController::OnLateFrame() {
    if (currentPlayerState == ePlayerState::Dead) return;
    RotateTarget->SetTurn(SpineCopy->Turn());
    RotateSpine->SetPosition(gun->gunModel->Position());
}

void BotController::RotateObjectToAimDir(engine::SceneObject& gameObj) const {
    gameObj.LookAt(gameObj.Position() + RotateSpine->Forward().Flat());
}

// ---- Hits, death and new life

// The armour of a computer player always counts, so `isIgnoreArmor` is not passed on. `objThrow` is not
// passed on either, because it only decides what the user sees when he is hit himself.
void BotController::BeHit(double dame, ZombieModel myModel, ZombieBase* attacker, bool /*isIgnoreArmor*/,
                          OBThrowByZombie* /*objThrow*/) {
    const bool wasDead = isDead();
    PlayerController::BeHit(dame, myModel, attacker);
    if (!wasDead) listHpShow.push_back({static_cast<float>(CurrentHpRate())});
}

void BotController::PlayerDead() {
    PlayerController::PlayerDead();
    RotateSpine->SetLocalTurn({});  // the bot looks straight ahead again
    gun->SetStatusAndPlayAni(TwoHandStatus::PlayerDead);
}

void BotController::Respawn(bool shield) {
    PlayerController::Respawn(shield);
    firingData->SetEnd();  // the bot may fire at once
    RotateSpine->SetLocalTurn({});
    gun->DoIdle();
    if (shield) SetActiveShieldFx(true);
}

}  // namespace Orvale
