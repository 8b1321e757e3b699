// What the user sees when he is hit: the camera reels, and wounds or splashes cover the screen for a while.
// Which of them come depends on the kind of enemy and on his blow.

#include "core/is_one_of.h"
#include "engine/animation/animator.h"
#include "engine/core/random.h"
#include "player/camera_anim.h"
#include "player/player_controller.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/hud/main_ui_event.h"
#include "ui/screens/hud/overlays/battle_overlay_controllers.h"
#include "ui/screens/hud/overlays/player_behit.h"
#include "ui/screens/hud/turn_hint.h"
#include "zombies/bosses/chief/zombie_chief2023.h"
#include "zombies/bosses/queen/zombie_queen2024.h"
#include "zombies/bosses/sailor/zombie_sailor2022.h"
#include "zombies/classic/zombie_state_manager.h"
#include "zombies/ob_throw_by_zombie.h"
#include "zombies/zombie_normal_new.h"

namespace Orvale {

using namespace engine;

namespace {

using Reel = CameraAnim::PosCamAnim;
constexpr float kSplashSeconds = 5;

// Shows the wound that a blow leaves, at this side of the screen. `None` is the wound of a plain blow.
void MarkScreen(ePlayerBehit side, AnimAttackType blow) {
    if (const auto& overlay = GuiManager::instance()->playerBehitController->playerBehit)
        overlay->CreateBehitEffect(side, blow);
}

// The attacker's present blow, which decides how the wound looks.
AnimAttackType BlowOf(ZombieBase& attacker) {
    // A walker who has lost a hand strikes with the bone that is left. `zombieBoneAttackType` is then one of
    // four blows, from 0 for left down to 3 for right up. AnimAttackType lists them in the same order.
    if (const auto walker = Ref(attacker).As<ZombieNormalNew>())
        if (const int boneBlow = Index(walker->zombieBoneAttackType); boneBlow >= 0 && boneBlow <= 3)
            return AnimAttackType{Index(AnimAttackType::LeftBoneDown) + boneBlow};
    // Only the classic kinds have a state manager. It knows which blow they have chosen.
    if (attacker.stateManager && attacker.stateManager->attackType != AnimAttackType::None)
        return attacker.stateManager->attackType;
    return attacker.GetAttackType();
}

// The side of the screen that the Sailor's last blow marks. He faces the player, so a blow with his left hand
// comes from the player's right.
ePlayerBehit SideOf(const ZombieSailor2022& sailor) {
    using enum ZombieSailor2022::ActionState;
    const auto blow = sailor.LastAttack();
    if (IsOneOf(blow, {AttackRangedLeft, AttackMeleeLeft, AttackMeleeFrontLeft})) return ePlayerBehit::Right;
    if (IsOneOf(blow, {AttackRangedRight, AttackMeleeRight, AttackMeleeFrontRight}))
        return ePlayerBehit::Left;
    return ePlayerBehit::Center;
}

// All of the Chief's blows leave an electric wound. After his lightning and the blows with the charged baton,
// each shot of the player also jerks the view, until the wound has vanished: see PlayerController::Fire.
void Electrify(PlayerController& player, ZombieChief2023::ActionState blow) {
    using enum ZombieChief2023::ActionState;
    MarkScreen(ePlayerBehit::Center,
               blow == RangedAttack ? AnimAttackType::Lighting : AnimAttackType::BatonElectric);
    const auto& overlay = GuiManager::instance()->playerBehitController->playerBehit;
    if (overlay && IsOneOf(blow, {RangedAttack, MeleeAttackLeftAdvanced, MeleeAttackRightAdvanced}))
        player.chiefLightingStunTime = overlay->GetBehitDuration();
}

}  // namespace

void PlayerController::ShowHurtReaction(ZombieBase& attacker, OBThrowByZombie* objThrow) {
    using enum ZombieModel;
    using Side = ePlayerBehit;
    MainUIEvent& hud = *MainUIEvent::Current();
    hud.Get<TurnHint>()->NoteBite(attacker);
    const bool isLeft = Object().ToLocal(attacker.Position()).x < 0, crawls = attacker.isCrawl();
    const Side side = isLeft ? Side::Left : Side::Right;
    const AnimAttackType blow = BlowOf(attacker);
    // The camera reels, and a wound covers one side of the screen.
    const auto reel = [&](Reel how, Side where) {
        cameraAnim->PlayCamAnim(how);
        MarkScreen(where, blow);
    };
    // These enemies cover the screen with a splash. One who crawls leaves an ordinary wound instead.
    const auto splash = [&](void (MainUIEvent::*show)(float)) {
        if (crawls)
            MarkScreen(Side::Bottom, blow);
        else
            (hud.*show)(kSplashSeconds);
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
        case EliteSpitter:                              return MarkScreen(Side::Center, blow);
        case Sailor2022:                                return MarkScreen(SideOf(static_cast<ZombieSailor2022&>(attacker)), blow);
        case Chief2023:
            reel(Reel::Center, Side::Center);
            return Electrify(*this, static_cast<ZombieChief2023&>(attacker).LastAttack());
        case Queen2024:  // a blow with both hands marks one side at random
            if (!static_cast<ZombieQueen2024&>(attacker).AttackBothHand()) break;
            return MarkScreen(Random::Range(0, 2) ? Side::Left : Side::Right, blow);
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

    // All other enemies, and Queen2024 when she strikes with one hand.
    if (blow == AnimAttackType::RightHandStick)  // a blow with a stick
        cameraAnim->PlayCamAnim(isLeft ? Reel::BossLeft : Reel::BossRight);
    if (crawls) MarkScreen(Side::Bottom, blow);  // a crawler leaves two wounds: this one, and the next
    if (blow == AnimAttackType::WaitressClaw || blow == AnimAttackType::RushAttack)
        reel(Reel::BossCenter, Side::Center);
    else
        MarkScreen(side, blow);
}

// Thrown things and blasts have no attacker. Only the kind of enemy who has sent them is known: `myModel`.
void PlayerController::ShowHurtReaction(ZombieModel myModel) {
    using enum ZombieModel;
    MainUIEvent& hud = *MainUIEvent::Current();
    // clang-format off
    switch (myModel) {
        case Crocodile:                            return hud.BehitVenom2();  // blurs the view; BehitVenom splashes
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
