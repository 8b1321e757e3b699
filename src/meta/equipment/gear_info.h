#pragma once

#include <functional>

#include "engine/ui/widgets.h"

namespace Orvale {

// Small pictures of the player's gear on other screens.

// A picture that may have to be downloaded, with a mark while it comes and one when it doesn't.
class GearIcon : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // `onShown` runs unless another picture was asked for meanwhile.
    void Load(const std::string& sprite, const std::function<void()>& onShown = {});
    void HideError();
    void ShowError();
    bool IsMissing() const { return waitingObj->IsActiveSelf() || errorObj->IsActiveSelf(); }
    const std::string& SpriteName() const { return spriteName; }

    engine::Ref<engine::Image> icon;
    engine::Ref<engine::SceneObject> waitingObj, errorObj;

protected:
    void ShowBuiltIn(const std::string& sprite);

private:
    bool ShowIfAtHand();

    std::string spriteName;
};

class DroneInfoCtrl : public GearIcon {
    DESCRIBED(GearIcon)
public:
    void SetupDefault() { ShowBuiltIn("droneIcon"); }
    void Show(int droneId, const std::function<void()>& onSuccess);
};

class GloveInfoCtrl : public GearIcon {
    DESCRIBED(GearIcon)
public:
    void SetupDefault() { ShowBuiltIn("HandDefault"); }
    void Show(int handSkinId);
};

// A level as up to three stars, or as one with a number.
class StarRow : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show(int level, std::string_view numberPattern = "X{0}");

    std::vector<engine::Ref<engine::Image>> stars;
    engine::Ref<engine::Label> number;
};

// A gun with its name and its level.
class WeaponInfoCtrl : public GearIcon {
    DESCRIBED(GearIcon)
public:
    void SetWeapon(int gunid, int level, int skinindex);
    bool IsGunIconAvailable() const { return !SpriteName().empty() && !IsMissing(); }

    engine::Ref<engine::Label> wpNameTxt;
    engine::Ref<StarRow> starRow;

protected:
    void ShowGun(int gunid, int level, int skinindex, int nameSkin, std::string_view numberPattern);
};

// A gun's own panel in the shop, which pulses while its cubes pop in.
class GunInfoCtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ShowInfo();

private:
    std::vector<engine::Ref<engine::SceneObject>> _cubes;
    engine::Tween tween;
};

}  // namespace Orvale
