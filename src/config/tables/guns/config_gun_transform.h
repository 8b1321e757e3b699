#pragma once

#include <string>

#include "config/config_data_table.h"

namespace Orvale {

// Tables that tune how guns feel. They have a row for each gun, whose `gunId` is a GUNID. A row with the id 0
// is the default for guns without a row. Only ConfigGunTransform has such a row.
template <class T>
class ConfigByGun : public VAzaveziru::GConfigDataTable<T> {
public:
    T* GetConfigsById(int id) const {  // a single row, in spite of the name; null for a gun without a row
        return this->FindFirst([&](const T& record) { return record.gunId == id; });
    }
    T* GetDefaultConfig() const {
        constexpr int kDefaultRow = 0;
        return GetConfigsById(kDefaultRow);
    }

    using VAzaveziru::GConfigDataTable<T>::RebuildIndexField;
    void RebuildIndexField() { RebuildIndexField("gunId"); }

private:
    void OnDataLoaded() override { RebuildIndexField(); }
};

// Where a gun is held while the player aims down its sights ("ADS").
struct GunTransformRecord {
    DESCRIBED_RECORD()
    int gunId = 0;
    int ADSFov = 0;                                              // the camera's field of view, in degrees
    float adsPositionX = 0, adsPositionY = 0, adsPositionZ = 0;  // metres
    float adsRotationX = 0, adsRotationY = 0, adsRotationZ = 0;  // degrees
    int activeCrosshair = 0;   // 1: the HUD shows a crosshair while the player aims
    int IDSfxActiveADS = 0;    // the sound when the player begins to aim
    int IDSfxDeactiveADS = 0;  // nothing plays this sound
};
class ConfigGunTransform : public ConfigByGun<GunTransformRecord> {};

// How far a gun lags behind when the player turns.
struct GunRotationDelay {
    DESCRIBED_RECORD()
    int gunId = 0;
    std::string gunName;
    float weight = 0;  // how heavy the gun feels: a heavier gun lags further behind
};
class ConfigGunRotationDelay : public ConfigByGun<GunRotationDelay> {};

// How firing moves a gun, shakes the view and widens the crosshair. A gun either kicks with each shot, or
// trembles all the time that it fires.
struct GunReworkNewStatRecord {
    DESCRIBED_RECORD()
    int gunId = 0;
    std::string gunName;

    // ---- For guns that kick
    float rotationAccuracy = 0;  // how far a shot turns the gun, in degrees
    float positionAccuracy = 0;  // how far a shot pushes the gun back; 0.01 means about 2 centimetres
    float cameraShakeRate = 0;   // how far a shot shakes the view, in degrees
    int cameraShakeVibrato = 0;  // how often the view swings to and fro after a shot

    // ---- For guns that tremble
    float isShakeOverride = 0;         // 1: the gun trembles instead of kicking
    float shakeOverrideAmplitude = 0;  // metres
    float shakeOverrideFrequency = 0;  // a higher value makes gun and view tremble faster
    float GunShakeMultiple = 0;        // a factor for the gun's trembling, but not for that of the view

    // ---- For all guns
    int isIdle = 0;                     // 1: the gun sways a little while the player does nothing with it
    int isSmoothShootIdle = 0;          // 1: while the gun fires, the view trembles, but not the gun
    float crosshairMaxSize = 0;         // how wide the crosshair gets, as a factor on the spread of the shots
    float crosshairRecoverAmplify = 1;  // a higher value makes the crosshair shrink faster
    int shotsToMaxCrosshairSize = 1;    // the number of shots after which the crosshair is at its widest
};
class ConfigGunReworkNewStat : public ConfigByGun<GunReworkNewStatRecord> {};

}  // namespace Orvale
