#pragma once

#include <functional>

#include "engine/ui/widgets.h"

namespace Orvale {

// Small pictures of guns, gloves and drones for various screens.

// A picture that may have to be downloaded. One sign shows during the download, and another one if it has
// failed.
class GearIcon : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Calls `onShown` when the picture shows. If Load is called again before that, only the last call counts.
    void Load(const std::string& sprite, const std::function<void()>& onShown = {});
    void HideError();  // hides both signs
    void ShowError();
    // Whether the picture is being downloaded, or the download has failed.
    bool IsMissing() const { return waitingObj->IsActiveSelf() || errorObj->IsActiveSelf(); }
    const std::string& SpriteName() const { return spriteName; }

    engine::Ref<engine::Image> icon;
    engine::Ref<engine::SceneObject> waitingObj, errorObj;

protected:
    void ShowBuiltIn(const std::string& sprite);  // a picture that needs no download

private:
    bool ShowIfAtHand();  // shows the picture if it is downloaded already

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

// Shows a level. Up to level 3 it shows three stars, of which `level` are golden. For all other levels, it
// shows one star and a number.
class StarRow : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show(int level, std::string_view numberPattern = "X{0}");  // {0} is the level

    std::vector<engine::Ref<engine::Image>> stars;
    engine::Ref<engine::Label> number;
};

// A gun with its name and its level.
class WeaponInfoCtrl : public GearIcon {
    DESCRIBED(GearIcon)
public:
    // Shows the gun with the skin `skinindex`. The name is that of the skin that the gun wears at present.
    void SetWeapon(int gunid, int level, int skinindex);
    bool IsGunIconAvailable() const { return !SpriteName().empty() && !IsMissing(); }

    engine::Ref<engine::Label> wpNameTxt;
    engine::Ref<StarRow> starRow;

protected:
    // The picture shows the skin `skinindex`, and the name is that of the skin `nameSkin`.
    void ShowGun(int gunid, int level, int skinindex, int nameSkin, std::string_view numberPattern);
};

// The panel of a gun in the shop. It pulses, and small cubes appear in it one after the other.
class GunInfoCtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ShowInfo();  // starts both animations

private:
    std::vector<engine::Ref<engine::SceneObject>> _cubes;
    engine::Tween tween;
};

}  // namespace Orvale
