#include "guns/bullet_controller.h"

#include <algorithm>

#include "battle/battle_statistics.h"
#include "battle/gameplay.h"
#include "engine/core/time.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "guns/card_equipment_behavior.h"
#include "guns/gun_controller.h"
#include "guns/gun_in_battle.h"
#include "meta/boosters/booster_manager.h"
#include "player/player_controller.h"

namespace Orvale {

using namespace engine;

DESCRIBE(BulletController, player, gun, curSpecialBullet, specialBulletTime, specialBulletMaxTime,
         decreaseHPByBullet, curBullet)

namespace {

int CountOf(const std::map<int, int>& clips, int gun) {
    const auto found = clips.find(gun);
    return found == clips.end() ? 0 : found->second;
}

// In the special mission THE_CURSED_BOND each shot costs health, and a reload heals the player fully. A whole
// clip costs at most this much health, so that a gun with a large clip does not bring him close to death.
constexpr double kMostForClip = 80;

bool IsCursedBond(const PlayerController& player) {
    return player.IsMain() && Gameplay::instance()->specialMissionType == SpecialMissionType::THE_CURSED_BOND;
}

}  // namespace

void BulletController::Init(UpgradeWeaponRecord& record, int skinIndex, bool first) {
    const float boost = gun->buffAmmo ? BoosterManager::GetValue(BoosterType::Ammo) : 0;
    clipSize = GunInBattle::Clip(record, skinIndex, boost);
    if (IsEmptyBullets() && first)
        SetBullets(DSystem::instance()->ReloadAmmo(curBullet(), clipSize, gunID()));
    // Only the main player can take up an empty gun.
    if (IsEmptyBullets() && !player->IsMain()) ResetBullets();
}

// ---- The counts

int BulletController::gunID() const { return gun->gunID; }
int BulletController::curBullet() const { return CountOf(dicCurBullet, gunID()); }
int BulletController::curBulletLeft() const { return CountOf(dicCurBulletLeftGun, gunID()); }

void BulletController::SetCurBullet(int count) {
    // The first filling of a gun is no reload, and does not heal the player.
    const bool wasUsed = dicCurBullet.contains(gunID()) && !IsFullBullets();
    const bool isReload = wasUsed && count == clipSize;
    dicCurBullet[gunID()] = count;
    dicFilled[gunID()] = count;
    isChangeBulletNum = true;
    if (isReload && IsCursedBond(*player)) player->SetCurHP(player->maxHP());
}

void BulletController::SetCurBulletLeft(int count) {
    dicCurBulletLeftGun[gunID()] = count;
    isChangeBulletNum = true;
}

void BulletController::SetBullets(int amount) {
    SetCurBullet(amount);
    if (gun->isDoubleGun()) SetCurBulletLeft(amount);
}

// Cards can put more bullets into a clip than `clipSize`, so a clip is full from `clipSize` on.
bool BulletController::IsFullBullets() const {
    return curBullet() >= clipSize && (!gun->isDoubleGun() || curBulletLeft() >= clipSize);
}

bool BulletController::HasNoBulletLeft() const { return IsEmptyBullets() && !gun->Is(GunType::BrokenThor); }

void BulletController::DescreaseBullet() {
    if (IsEmptyBullets()) return;
    if (!gun->Is(GunType::BrokenThor)) {  // the lightning gun needs no bullets, but its shots are counted
        // With two revolvers: whether both fire at once, or the volley of the last two bullets begins.
        const bool firesBoth = gun->isDoubleGun() && (gun->isTweenShooting || gun->isUltimateShooting);
        if (firesBoth || gun->isRightGunShooting) --dicCurBullet[gunID()];
        if (firesBoth || !gun->isRightGunShooting) --dicCurBulletLeftGun[gunID()];
        isChangeBulletNum = true;
        if (IsCursedBond(*player)) player->ApplyTheCursedBondEffect(HealthForShot());
    }
    if (curSpecialBullet > 0) {
        --curSpecialBullet;
        if (curSpecialBullet == 0) specialBullet.Reset();
    }
    if (player->IsMain()) ++(*BattleStatistics::dicBulShtCo)[gunID()];  // the shots with each gun
}

double BulletController::HealthForShot() const {
    const int clips = gun->isDoubleGun() ? 2 : 1;
    const int bullets = std::max(clipSize, CountOf(dicFilled, gunID())) * clips;
    return std::min(decreaseHPByBullet, kMostForClip / bullets);
}

void BulletController::ReAddBullet() {
    for (const auto& [id, count] : dicCurBullet) DSystem::instance()->AddBulletGun(id, count);
}

// Adds bullets, and leaves the size of the clip as it is.
void BulletController::ReCalculateClipSize(UpgradeWeaponRecord& record, int skinIndex) {
    const int more = gun->cardEquipment->GetClipSizeIncreasement(record, skinIndex);
    if (more == 0) return;
    SetCurBullet(curBullet() + more);
    if (gun->isDoubleGun()) SetCurBulletLeft(curBulletLeft() + more);
}

// ---- Special bullets, such as ice or fire. They are in the gun's reserve only while the player holds the
// gun: taking the gun up adds them, and putting it away removes them again.

void BulletController::AddSpecialBullet() {
    if (curSpecialBullet <= 0) return;
    DSystem::instance()->AddBulletGun(gunID(), curSpecialBullet);
    DSystem::instance()->userData->SaveSpecialBullet(gunID(), curSpecialBullet);
}

void BulletController::RemoveSpecialBullet() {
    if (curSpecialBullet <= 0) return;
    DSystem::instance()->RemoveSpecialBullet(gunID(), curSpecialBullet,
                                             [this](int count) { SetCurBullet(count); });
    DSystem::instance()->userData->RemoveSpecialBullet();
}

void BulletController::UpdateSpecialBulletTime() {
    if (specialBulletTime <= 0) return;
    specialBulletTime -= Time::Delta();
    if (specialBulletTime <= 0) specialBullet.Reset();
}

}  // namespace Orvale
