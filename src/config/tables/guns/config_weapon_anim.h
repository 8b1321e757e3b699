#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "config/config_data_table.h"
#include "engine/math/rotation.h"

namespace Orvale {

// How a gun looks, moves and sounds in the player's hands. Clips are named by their files, and "None" means
// that there is no clip. Guns that fire without a pause have three clips for it: a start, a part that repeats
// ("Idle") and an end. All others have only the start. The clips "Left", "Right" and "Ultimate" are for the
// Magnum, which is a pair of revolvers.
struct GunConfigRecord {
    DESCRIBED_RECORD()
    static constexpr std::string_view kComment = "//";  // lines of the file that begin so are left out

    int id = 0;             // a GUNID
    std::string modelName;  // the template of the gun, such as "Guns/AK47/AK47"
    // The clips in the `hand` columns move the player's hands, and those in the `gun` columns the gun itself.
    std::string handIdle, handShootStart, handShootIdle, handShootEnd, handReload;
    // The effect of a shot. Slow devices show the last, all others the first. Nothing reads the second.
    std::string fxShotHighProfile, fxShotMediumProfile, fxShotLowProfile;
    std::string handChangeGunUp, handChangeGunDown, handShootLeft, handShootRight, handShootUltimate;
    // Position, rotation in degrees, and scale of the hands.
    float hpX = 0, hpY = 0, hpZ = 0;
    float hrX = 0, hrY = 0, hrZ = 0;
    float hsX = 0, hsY = 0, hsZ = 0;
    std::string gunIdle, gunShootStart, gunShootIdle, gunShootEnd, gunReload;
    std::string gunChangeGunUp, gunChangeGunDown, gunShootLeft, gunShootRight, gunShootUltimate;
    // Position, rotation in degrees, and scale of the gun.
    float gpX = 0, gpY = 0, gpZ = 0;
    float grX = 0, grY = 0, grZ = 0;
    float gsX = 0, gsY = 0, gsZ = 0;
    // Ids of sounds; -1 for none. `soundLoad` plays when the player changes to the gun.
    int soundShootStart = 0, soundShoot = 0, soundShootEnd = 0, soundReload = 0, soundLoad = 0;
    std::string FlashEffect;            // the flash at the muzzle: "ef1", "ef2" and so on, or "none"
    float bulletSpeed = 0;              // metres a second; the bullets' trails fly as fast as this
    std::uint8_t FlashEffectColor = 0;  // which of the flash's colours is used, from 0
    std::string AnimCamShotStart, AnimCamShot, AnimCamShotEnd;  // how the camera moves while the gun fires

    // ---- No columns: ParseData takes these from the columns above.
    engine::Vec3 hlocalPosition, hlocalScale;
    engine::Rotation hlocalRotation;
    engine::Vec3 glocalPosition, glocalScale;
    engine::Rotation glocalRotation;

    void ParseData();
};

class ConfigWeaponAnim : public VAzaveziru::GConfigDataTable<GunConfigRecord> {
public:
    // The constructor's argument only appears in error messages.
    ConfigWeaponAnim() : GConfigDataTable("GunConfig") {}

    GunConfigRecord* GetConfigGunByID(int id) const { return FindRecordByIndex("id", id); }
    std::vector<GunConfigRecord*> GetListRecord() const { return records; }

private:
    void OnDataLoaded() override;
};

// The same for a gun that somebody else holds, such as a partner in the squad raid. The player sees the whole
// body of this person, so the clips move the body. The `h` columns place the gun, and not the hands.
struct GunFullModelAnimationRecord {
    DESCRIBED_RECORD()
    static constexpr std::string_view kComment = "//";

    int id = 0;
    std::string picName;  // the gun's name, such as "AK47"
    float hpX = 0, hpY = 0, hpZ = 0;
    float hrX = 0, hrY = 0, hrZ = 0;
    float hsX = 0, hsY = 0, hsZ = 0;
    // The place of the body's spine. Nothing uses it, nor what ParseData makes of these nine columns.
    float spinePosX = 0, spinePosY = 0, spinePosZ = 0;
    float spineRotX = 0, spineRotY = 0, spineRotZ = 0;
    float spineCopyRotX = 0, spineCopyRotY = 0, spineCopyRotZ = 0;
    std::string animIdle, animShootStart, animShootIdle, animShootEnd, animReload;
    std::string animThrowGrenadeStart, animThrowGrenadeIdle, animThrowGrenadeEnd;
    std::string animGunUp, animGunDown, animPlayerDead;

    // ---- No columns: ParseData takes these from the columns above.
    engine::Vec3 hlocalPosition, hlocalScale;
    engine::Rotation hlocalRotation;
    engine::Vec3 spineLocalPos;
    engine::Rotation spineLocalRotation, spineCopyLocalRotation;

    void ParseData();
};

class ConfigGunFullModelAnim : public VAzaveziru::GConfigDataTable<GunFullModelAnimationRecord> {
public:
    // The name for error messages is the same as that of ConfigWeaponAnim.
    ConfigGunFullModelAnim() : GConfigDataTable("GunConfig") {}

    GunFullModelAnimationRecord* GetConfigGunByID(int id) const { return FindRecordByIndex("id", id); }

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
