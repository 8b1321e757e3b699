#pragma once

#include <vector>

#include "engine/core/tween.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/box.h"

namespace Orvale {

class GunController;

// On a kill-cam's bullet that does more than fly.
class LastShotBullet : public engine::Component {
    DESCRIBED(engine::Component)
public:
    virtual void Init(GunController& gunController) = 0;
};

// Pellets that spread into a cone along z, and tumble.
class LastShotBulletShotGun final : public LastShotBullet {
    DESCRIBED(LastShotBullet)
public:
    void Init(GunController& gunController) override;

private:
    void OnFrame() override;
    engine::Vec3 FindRoom() const;  // the apex when there is none

    std::vector<engine::Ref<engine::SceneObject>> ListBullets, ListRotate;
    float coneAngle = 45, coneHeight = 0.5f, minRadius = 0.1f;
    int maxTryPerPoint = 50;
    float spinSpeed = 10, timeMove = 1;  // by real time

    std::vector<engine::Vec3> ListDesLocalPos;
    float counter = 0;
};

// Beside the first bullet, one from each of some other barrels.
class LastShotBulletVulcan final : public LastShotBullet {
    DESCRIBED(LastShotBullet)
public:
    void Init(GunController& gunController) override;

private:
    std::vector<engine::Ref<engine::SceneObject>> ListBullets;
};

// The two bars that make the screen as wide as a film.
class LastShotUI : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ShowHide(bool isShow, float timeAnim);
    float HeightVal() const;  // of each, in pixels

private:
    engine::Ref<engine::Box> Top, Bot;
    float RatioBaseOnHeight = 2.35f, MinRatioBaseOnHeight = 2.2f;
    engine::Tween slide;
};

// Spins by the square of its speed's length: degrees in a real second, or else in a frame.
class MyAutoRotate : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnFrame() override;

    engine::Vec3 RotateSpeed;
    bool IsIgnoreTimeScale = false;
};

}  // namespace Orvale
