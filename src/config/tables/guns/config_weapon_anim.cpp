/*
 * Describes the columns of two animation tables, one for the gun in the player's own hands and one
 * for a gun that somebody else holds, and combines their separate number columns into vectors and
 * rotations. Loading indexes each table by `id`, which its GetConfigGunByID searches, and then has
 * the records parsed. The derived fields are copies, so a later change to a column reaches them
 * only through another ParseData.
 */
#include "config/tables/guns/config_weapon_anim.h"

namespace Orvale {

DESCRIBE(GunConfigRecord, id, modelName, handIdle, handShootStart, handShootIdle, handShootEnd, handReload,
         fxShotHighProfile, fxShotMediumProfile, fxShotLowProfile, handChangeGunUp, handChangeGunDown,
         handShootLeft, handShootRight, handShootUltimate, hpX, hpY, hpZ, hrX, hrY, hrZ, hsX, hsY, hsZ,
         gunIdle, gunShootStart, gunShootIdle, gunShootEnd, gunReload, gunChangeGunUp, gunChangeGunDown,
         gunShootLeft, gunShootRight, gunShootUltimate, gpX, gpY, gpZ, grX, grY, grZ, gsX, gsY, gsZ,
         soundShootStart, soundShoot, soundShootEnd, soundReload, soundLoad, FlashEffect, bulletSpeed,
         FlashEffectColor, AnimCamShotStart, AnimCamShot, AnimCamShotEnd)
DESCRIBE(GunFullModelAnimationRecord, id, picName, hpX, hpY, hpZ, hrX, hrY, hrZ, hsX, hsY, hsZ, spinePosX,
         spinePosY, spinePosZ, spineRotX, spineRotY, spineRotZ, spineCopyRotX, spineCopyRotY, spineCopyRotZ,
         animIdle, animShootStart, animShootIdle, animShootEnd, animReload, animThrowGrenadeStart,
         animThrowGrenadeIdle, animThrowGrenadeEnd, animGunUp, animGunDown, animPlayerDead)
CONFIG_TABLE(ConfigWeaponAnim)
CONFIG_TABLE(ConfigGunFullModelAnim)

using engine::Rotation;

void GunConfigRecord::ParseData() {
    hlocalPosition = {hpX, hpY, hpZ};
    // Euler makes one rotation of three angles in degrees: (0, 90, 0) is a quarter turn about the
    // y axis.
    hlocalRotation = Rotation::Euler(hrX, hrY, hrZ);
    hlocalScale = {hsX, hsY, hsZ};
    glocalPosition = {gpX, gpY, gpZ};
    glocalRotation = Rotation::Euler(grX, grY, grZ);
    glocalScale = {gsX, gsY, gsZ};
}

void GunFullModelAnimationRecord::ParseData() {
    hlocalPosition = {hpX, hpY, hpZ};
    hlocalRotation = Rotation::Euler(hrX, hrY, hrZ);
    hlocalScale = {hsX, hsY, hsZ};
    spineLocalPos = {spinePosX, spinePosY, spinePosZ};
    spineLocalRotation = Rotation::Euler(spineRotX, spineRotY, spineRotZ);
    spineCopyLocalRotation = Rotation::Euler(spineCopyRotX, spineCopyRotY, spineCopyRotZ);
}

void ConfigWeaponAnim::OnDataLoaded() {
    RebuildIndexField("id");
    ParseRecords();
}

void ConfigGunFullModelAnim::OnDataLoaded() {
    // This must be the same column name that GetConfigGunByID passes to FindRecordByIndex.
    RebuildIndexField("id");
    ParseRecords();
}

}  // namespace Orvale
