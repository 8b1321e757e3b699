#pragma once

#include <array>
#include <vector>

#include "config/tables/guns/config_upgrade_weapon.h"
#include "engine/ui/image.h"

namespace Orvale {

// The crosshair: a dot and eight marks, which the gun's spread pushes outwards.
class TargetPanel : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetTypeTarget(const UpgradeWeaponRecord& gun, bool forceType = false,
                       eTypeTarget targetType = eTypeTarget::FiveUp);
    void ChangeTypeTarget(eTypeTarget type);
    void UpdateAccuracy(float curMove);
    void UpdateAlpha(float alpha) { UpdateColorHitZb({1, 1, 1, alpha}); }
    void UpdateColorHitZb(const engine::Colour& colour);
    void DisableAll();
    void ActiveSpecialBorder(bool active);

    engine::Ref<engine::Image> Center, Up, Right, Down, Left, UpRight, DownRight, UpLeft, DownLeft;
    eTypeTarget currentTypeTarget = eTypeTarget::FiveUp;
    engine::Ref<engine::SceneObject> SpecialBorder;  // its children show the blaster's charge

private:
    static constexpr int kPieces = 9;

    void OnCreate() override;
    engine::Image& Piece(int pos) const;
    void ShowOrNot(int pos, bool show);

    std::vector<engine::Ref<engine::Picture>> listSprite;
    std::array<engine::Tween, kPieces> tweenAlpha;  // each piece's last move or fade
    float targetUpOgrinalPosition = 15;
    float targetUpRightOgrinalPosition = 15, targetUpRightOgrinalPositionX = 15;
};

}  // namespace Orvale
