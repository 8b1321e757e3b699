#pragma once

#include <array>
#include <vector>

#include "config/tables/guns/config_upgrade_weapon.h"
#include "engine/ui/image.h"

namespace Orvale {

// The crosshair: a dot with up to eight marks around it. Each gun shows some of these pieces (eTypeTarget).
// The more the gun spreads, the further the marks are from the dot.
class TargetPanel : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Shows the gun's crosshair. With `forceType`, the pieces are those of `targetType`, and not of the gun.
    void SetTypeTarget(const UpgradeWeaponRecord& gun, bool forceType = false,
                       eTypeTarget targetType = eTypeTarget::FiveUp);
    void ChangeTypeTarget(eTypeTarget type);  // only chooses the pieces, and keeps their pictures
    void UpdateAccuracy(float curMove);  // moves the marks outwards by so many pixels; inwards if below 0
    void UpdateAlpha(float alpha) { UpdateColorHitZb({1, 1, 1, alpha}); }
    void UpdateColorHitZb(const engine::Colour& colour);  // colours all pieces
    void DisableAll();
    void ActiveSpecialBorder(bool active);

    engine::Ref<engine::Image> Center, Up, Right, Down, Left, UpRight, DownRight, UpLeft, DownLeft;
    eTypeTarget currentTypeTarget = eTypeTarget::FiveUp;
    // The border around the crosshair of the blaster. The parts of the border show the gun's charge.
    engine::Ref<engine::SceneObject> SpecialBorder;

private:
    static constexpr int kPieces = 9;  // number 0 is the dot

    void OnCreate() override;
    // `pos` is the piece's place in the table `kCrosshair` of the source file.
    engine::Image& Piece(int pos) const;
    void ShowOrNot(int pos, bool show);  // fades the piece in or out

    // The pictures of the pieces. The tables of guns name each picture by its index in this list.
    std::vector<engine::Ref<engine::Picture>> listSprite;
    std::array<engine::Tween, kPieces> tweenAlpha;  // each piece's last move or fade
    // Pixels from the dot to the marks while the gun does not spread. The first is for the four straight
    // marks. The others are for the diagonal marks: how far these are above or below the dot, and beside it.
    float targetUpOgrinalPosition = 15;
    float targetUpRightOgrinalPosition = 15, targetUpRightOgrinalPositionX = 15;
};

}  // namespace Orvale
