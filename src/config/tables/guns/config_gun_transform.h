#pragma once

#include <string>

#include "config/config_data_table.h"

namespace Orvale {

// Tables that tune how guns feel: a row for each gun. Row 0 is for guns without one.
template <class T>
class ConfigByGun : public VAzaveziru::GConfigDataTable<T> {
public:
    T* GetConfigsById(int id) const {
        return this->FindFirst([&](const T& record) { return record.gunId == id; });
    }
    T* GetDefaultConfig() const { return GetConfigsById(0); }

    using VAzaveziru::GConfigDataTable<T>::RebuildIndexField;
    void RebuildIndexField() { RebuildIndexField("gunId"); }

private:
    void OnDataLoaded() override { RebuildIndexField(); }
};

// Where a gun is held while the player aims through its sights.
struct GunTransformRecord {
    DESCRIBED_RECORD()
    int gunId = 0;
    int ADSFov = 0;  // the camera's field of view, in degrees
    float adsPositionX = 0, adsPositionY = 0, adsPositionZ = 0;
    float adsRotationX = 0, adsRotationY = 0, adsRotationZ = 0;
    int activeCrosshair = 0;
    int IDSfxActiveADS = 0, IDSfxDeactiveADS = 0;  // sounds
};
class ConfigGunTransform : public ConfigByGun<GunTransformRecord> {};

// How far a gun lags behind when the player turns.
struct GunRotationDelay {
    DESCRIBED_RECORD()
    int gunId = 0;
    std::string gunName;
    float weight = 0;
};
class ConfigGunRotationDelay : public ConfigByGun<GunRotationDelay> {};

// How firing a gun shakes the view and widens the crosshair.
struct GunReworkNewStatRecord {
    DESCRIBED_RECORD()
    int gunId = 0;
    std::string gunName;
    float rotationAccuracy = 0;
    float positionAccuracy = 0;
    float cameraShakeRate = 0;
    int cameraShakeVibrato = 0;
    float isShakeOverride = 0;
    float shakeOverrideAmplitude = 0;
    float shakeOverrideFrequency = 0;
    float GunShakeMultiple = 0;
    int isIdle = 0;
    int isSmoothShootIdle = 0;
    float crosshairMaxSize = 0;
    float crosshairRecoverAmplify = 1;
    int shotsToMaxCrosshairSize = 1;
};
class ConfigGunReworkNewStat : public ConfigByGun<GunReworkNewStatRecord> {};

}  // namespace Orvale
