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

constexpr double kMostForClip = 80;  // health that a whole clip costs under the cursed bond

bool IsCursedBond(const PlayerController& player) {
    return player.IsMain() && Gameplay::instance()->specialMissionType == SpecialMissionType::THE_CURSED_BOND;
}

}  // namespace

void BulletController::Init(UpgradeWeaponRecord& record, int skinIndex, bool first) {
    clipSize =
        GunInBattle::Clip(record, skinIndex, gun->buffAmmo ? BoosterManager::GetValue(BoosterType::Ammo) : 0);
    if (IsEmptyBullets() && first)
        SetBullets(DSystem::instance()->ReloadAmmo(curBullet(), clipSize, gunID()));
    if (IsEmptyBullets() && !player->IsMain()) ResetBullets();
}

// ---- The counts

int BulletController::gunID() const { return gun->gunID; }
int BulletController::curBullet() const { return CountOf(dicCurBullet, gunID()); }
int BulletController::curBulletLeft() const { return CountOf(dicCurBulletLeftGun, gunID()); }

void BulletController::SetCurBullet(int count) {
    // A reload fills a clip again; the first filling of a gun is none.
    const bool isReload = dicCurBullet.contains(gunID()) && !IsFullBullets();
    dicCurBullet[gunID()] = dicFilled[gunID()] = count;
    isChangeBulletNum = true;
    if (isReload && count == clipSize && IsCursedBond(*player)) player->SetCurHP(player->maxHP());
}

void BulletController::SetCurBulletLeft(int count) {
    dicCurBulletLeftGun[gunID()] = count;
    isChangeBulletNum = true;
}

void BulletController::SetBullets(int amount) {
    SetCurBullet(amount);
    if (gun->isDoubleGun()) SetCurBulletLeft(amount);
}

// Cards may have put more in than fits.
bool BulletController::IsFullBullets() const {
    return curBullet() >= clipSize && (!gun->isDoubleGun() || curBulletLeft() >= clipSize);
}

bool BulletController::HasNoBulletLeft() const { return IsEmptyBullets() && !gun->Is(GunType::BrokenThor); }

void BulletController::DescreaseBullet() {
    if (IsEmptyBullets()) return;
    if (!gun->Is(GunType::BrokenThor)) {
        const bool firesBoth = gun->isDoubleGun() && (gun->isTweenShooting || gun->isUltimateShooting);
        if (firesBoth || gun->isRightGunShooting) --dicCurBullet[gunID()];
        if (firesBoth || !gun->isRightGunShooting) --dicCurBulletLeftGun[gunID()];
        isChangeBulletNum = true;
        if (IsCursedBond(*player)) player->ApplyTheCursedBondEffect(HealthForShot());
    }
    if (curSpecialBullet > 0 && --curSpecialBullet == 0) specialBullet.Reset();
    if (player->IsMain()) ++(*BattleStatistics::dicBulShtCo)[gunID()];
}

// The more bullets were in the clip after its last reload, the less each costs.
double BulletController::HealthForShot() const {
    const int clip = std::max(clipSize, CountOf(dicFilled, gunID())) * (gun->isDoubleGun() ? 2 : 1);
    return std::min(decreaseHPByBullet, kMostForClip / clip);
}

void BulletController::ReAddBullet() {
    for (const auto& [id, count] : dicCurBullet) DSystem::instance()->AddBulletGun(id, count);
}

void BulletController::ReCalculateClipSize(UpgradeWeaponRecord& record, int skinIndex) {
    const int more = gun->cardEquipment->GetClipSizeIncreasement(record, skinIndex);
    if (more == 0) return;
    SetCurBullet(curBullet() + more);
    if (gun->isDoubleGun()) SetCurBulletLeft(curBulletLeft() + more);
}

// ---- Special bullets are lent for the battle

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
    if (specialBulletTime > 0 && (specialBulletTime -= Time::Delta()) <= 0) specialBullet.Reset();
}

}  // namespace Orvale
