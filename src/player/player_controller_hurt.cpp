// What the player sees when he is hit: how the camera reels and what stays on the screen, by who struck him.

#include "engine/animation/animator.h"
#include "player/camera_anim.h"
#include "player/player_controller.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/hud/main_ui_event.h"
#include "ui/screens/hud/overlays/battle_overlay_controllers.h"
#include "ui/screens/hud/overlays/player_behit.h"
#include "zombies/classic/zombie_state_manager.h"
#include "zombies/ob_throw_by_zombie.h"
#include "zombies/zombie_normal_new.h"

namespace Orvale {

using namespace engine;

namespace {

using Reel = CameraAnim::PosCamAnim;
constexpr float kSplashSeconds = 5;

void MarkScreen(ePlayerBehit side, AnimAttackType blow) {
    if (const auto& overlay = GuiManager::instance()->playerBehitController->playerBehit)
        overlay->CreateBehitEffect(side, blow);
}

AnimAttackType BlowOf(ZombieBase& attacker) {
    // One that has lost a hand strikes with the stump.
    if (const auto walker = Ref(attacker).As<ZombieNormalNew>())
        if (const int stump = Index(walker->zombieBoneAttackType); stump >= 0 && stump <= 3)
            return AnimAttackType{Index(AnimAttackType::LeftBoneDown) + stump};
    // The classic kinds choose their blow when they begin it.
    if (attacker.stateManager && attacker.stateManager->attackType != AnimAttackType::None)
        return attacker.stateManager->attackType;
    return attacker.GetAttackType();
}

}  // namespace

void PlayerController::ShowHurtReaction(ZombieBase& attacker, OBThrowByZombie* objThrow) {
    using enum ZombieModel;
    using Side = ePlayerBehit;
    MainUIEvent& hud = *MainUIEvent::Current();
    const bool isLeft = Object().ToLocal(attacker.Position()).x < 0, crawls = attacker.isCrawl();
    const Side side = isLeft ? Side::Left : Side::Right;
    const AnimAttackType blow = BlowOf(attacker);
    const auto reel = [&](Reel how, Side where) {
        cameraAnim->PlayCamAnim(how);
        MarkScreen(where, blow);
    };
    const auto splash = [&](void (MainUIEvent::*show)(float)) {
        crawls ? MarkScreen(Side::Bottom, blow) : (hud.*show)(kSplashSeconds);
    };

    // clang-format off
    switch (attacker.GetZombieType()) {
        case ParasiteNew: case Scarab: case Beetle:     return hud.BehitParasite(kSplashSeconds);
        case Leech: case Spider: case Gecko:            return hud.BehitGecko(kSplashSeconds);
        case Worm:                                      return hud.BehitWorm(kSplashSeconds);
        case Toad: case MadGenius:                      return hud.BehitToad();
        case HazmatInfernoNew:                          return hud.BehitHazmatInferno(objThrow);
        case RipperNormal: case RipperElite:
        case RipperBoss: case RipperBoss2023:           return hud.BehitRipper(&attacker);
        case Boomer:                                    return splash(&MainUIEvent::BehitVenom);
        case Scientist:                                 return splash(&MainUIEvent::BehitScientist);
        case Spitter:                                   return splash(&MainUIEvent::BehitSpitter);
        case CrawlCeiling: case FlyHead: case TwoHeads: return MarkScreen(Side::Top, blow);
        case Crocodile: case Deer: case Snail:          return MarkScreen(Side::Bottom, blow);
        case EliteSpitter: case Sailor2022:             return MarkScreen(Side::Center, blow);
        case Chief2023:                                 return reel(Reel::Center, Side::Center);
        case Brute:                                     return reel(Reel::TrollPowAttack, side);
        case Piranhas: case Shark:                      return reel(Reel::Center, side);
        case Rocky: case Rocky2022: case RockyRaidboss:
        case Queen: case GiantSnake: case Sailor:
            return reel(isLeft ? Reel::Left : Reel::Right, crawls ? Side::Bottom : side);
        case Dog:
            return MarkScreen(attacker.GetAnimator() && attacker.GetAnimator()->GetBool("IsInSpecialAttack") ? Side::Center : Side::Bottom, blow);
        case Troll: case Butcher:
            if (blow == AnimAttackType::RightHandDown) cameraAnim->PlayCamAnim(Reel::TrollPowAttack);
            if (blow == AnimAttackType::RightHandUp || blow == AnimAttackType::Knife1)
                cameraAnim->PlayCamAnim(Reel::TrollAttack);
            return MarkScreen(Side::Top, AnimAttackType::None);
        default: break;
    }
    // clang-format on

    if (blow == AnimAttackType::RightHandStick)
        cameraAnim->PlayCamAnim(isLeft ? Reel::BossLeft : Reel::BossRight);
    if (crawls) MarkScreen(Side::Bottom, blow);
    if (blow == AnimAttackType::WaitressClaw || blow == AnimAttackType::RushAttack)
        reel(Reel::BossCenter, Side::Center);
    else
        MarkScreen(side, blow);
}

// Thrown things and blasts.
void PlayerController::ShowHurtReaction(ZombieModel myModel) {
    using enum ZombieModel;
    MainUIEvent& hud = *MainUIEvent::Current();
    // clang-format off
    switch (myModel) {
        case Crocodile:                            return hud.BehitVenom2();
        case Boomer: case Butcher: case Scientist: return hud.BehitVenom(kSplashSeconds);
        case Toad:                                 return hud.BehitToad();
        case Spitter:                              return hud.BehitSpitter(kSplashSeconds);
        case Rocky: case Troll: case Queen: case GiantSnake: case Sailor: case RipperBoss: case RipperBoss2023:
        case Queen2024:
            cameraAnim->PlayCamAnim(Reel::BossCenter);
            [[fallthrough]];
        case Homeless: case ParasiteNew: case FatMommy: case Hedgehog: case Plumber: case CrawlCeiling:
        case FlyHead: case Nurse: case Devil: case HomelessJump: case HomelessFastAppear: case Patient:
        case BossSurgeon: case NormalMale: case NormalFemale: case Hazmat: case Beggar: case Worker:
        case Screamer: case RipperNormal: case RipperElite: case HazmatBurn: case EliteSpitter:
            return MarkScreen(ePlayerBehit::Top, AnimAttackType::None);
        default: return;
    }
    // clang-format on
}

}  // namespace Orvale
