#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "config/config_data_table.h"
#include "engine/math/rotation.h"

namespace Orvale {

// How a gun looks, moves and sounds in the player's hands: `h` is for the hands, `g` for the gun; then come
// position, rotation in degrees, and scale.
struct GunConfigRecord {
    DESCRIBED_RECORD()
    static constexpr std::string_view kComment = "//";

    int id = 0;
    std::string modelName;
    std::string handIdle, handShootStart, handShootIdle, handShootEnd, handReload;
    std::string fxShotHighProfile, fxShotMediumProfile, fxShotLowProfile;  // by the device's power
    std::string handChangeGunUp, handChangeGunDown, handShootLeft, handShootRight, handShootUltimate;
    float hpX = 0, hpY = 0, hpZ = 0;
    float hrX = 0, hrY = 0, hrZ = 0;
    float hsX = 0, hsY = 0, hsZ = 0;
    std::string gunIdle, gunShootStart, gunShootIdle, gunShootEnd, gunReload;
    std::string gunChangeGunUp, gunChangeGunDown, gunShootLeft, gunShootRight, gunShootUltimate;
    float gpX = 0, gpY = 0, gpZ = 0;
    float grX = 0, grY = 0, grZ = 0;
    float gsX = 0, gsY = 0, gsZ = 0;
    int soundShootStart = 0, soundShoot = 0, soundShootEnd = 0, soundReload = 0, soundLoad = 0;
    std::string FlashEffect;
    float bulletSpeed = 0;
    std::uint8_t FlashEffectColor = 0;
    std::string AnimCamShotStart, AnimCamShot, AnimCamShotEnd;

    engine::Vec3 hlocalPosition, hlocalScale;
    engine::Rotation hlocalRotation;
    engine::Vec3 glocalPosition, glocalScale;
    engine::Rotation glocalRotation;

    void ParseData();
};

class ConfigWeaponAnim : public VAzaveziru::GConfigDataTable<GunConfigRecord> {
public:
    ConfigWeaponAnim() : GConfigDataTable("GunConfig") {}

    GunConfigRecord* GetConfigGunByID(int id) const { return FindRecordByIndex("id", id); }
    std::vector<GunConfigRecord*> GetListRecord() const { return records; }

private:
    void OnDataLoaded() override;
};

// The same for guns that are seen with the whole body of who holds them.
struct GunFullModelAnimationRecord {
    DESCRIBED_RECORD()
    static constexpr std::string_view kComment = "//";

    int id = 0;
    std::string picName;
    float hpX = 0, hpY = 0, hpZ = 0;
    float hrX = 0, hrY = 0, hrZ = 0;
    float hsX = 0, hsY = 0, hsZ = 0;
    float spinePosX = 0, spinePosY = 0, spinePosZ = 0;
    float spineRotX = 0, spineRotY = 0, spineRotZ = 0;
    float spineCopyRotX = 0, spineCopyRotY = 0, spineCopyRotZ = 0;
    std::string animIdle, animShootStart, animShootIdle, animShootEnd, animReload;
    std::string animThrowGrenadeStart, animThrowGrenadeIdle, animThrowGrenadeEnd;
    std::string animGunUp, animGunDown, animPlayerDead;

    engine::Vec3 hlocalPosition, hlocalScale;
    engine::Rotation hlocalRotation;
    engine::Vec3 spineLocalPos;
    engine::Rotation spineLocalRotation, spineCopyLocalRotation;

    void ParseData();
};

class ConfigGunFullModelAnim : public VAzaveziru::GConfigDataTable<GunFullModelAnimationRecord> {
public:
    ConfigGunFullModelAnim() : GConfigDataTable("GunConfig") {}

    GunFullModelAnimationRecord* GetConfigGunByID(int id) const { return FindRecordByIndex("id", id); }

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
