#include "ui/screens/hud/target_panel.h"

#include "core/event_manager.h"
#include "game/events/battle_events.h"
#include "game/game_hub.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"

namespace Orvale {

using engine::Vec2, engine::Vec3;

DESCRIBE(TargetPanel, listSprite, Center, Up, Right, Down, Left, UpRight, DownRight, UpLeft, DownLeft,
         SpecialBorder, targetUpOgrinalPosition, targetUpRightOgrinalPosition, targetUpRightOgrinalPositionX)

namespace {

struct CrosshairPiece {
    engine::Ref<engine::Image> TargetPanel::*image;
    Vec2 side;  // the direction in which the mark lies, as seen from the dot

    bool IsDiagonal() const { return side.x != 0 && side.y != 0; }
};
constexpr CrosshairPiece kCrosshair[] = {
    {&TargetPanel::Center, {0, 0}},     {&TargetPanel::Up, {0, 1}},      {&TargetPanel::Right, {1, 0}},
    {&TargetPanel::Down, {0, -1}},      {&TargetPanel::Left, {-1, 0}},   {&TargetPanel::UpRight, {1, 1}},
    {&TargetPanel::DownRight, {1, -1}}, {&TargetPanel::UpLeft, {-1, 1}}, {&TargetPanel::DownLeft, {-1, -1}},
};

// Which pieces a crosshair has: the dot, the four marks above, below and beside it, and the four diagonal
// marks.
struct CrosshairKind {
    bool hasDot = false, hasStraight = false, hasDiagonal = false;
};
// In the order of eTypeTarget.
constexpr CrosshairKind kCrosshairKinds[] = {{true, true, false},  {true, false, true}, {false, true, false},
                                             {false, false, true}, {false, true, true}, {true, true, true},
                                             {true, false, false}};

constexpr std::uint8_t kKeepSprite = 255;  // a gun with this value does not change the picture
constexpr float kChangeSeconds = 0.5f;     // the pieces move, appear and vanish within this time

// The scope of the sniper rifle has a dot of its own, so the crosshair shows none.
bool HoldsSniperRifle() {
    const auto& system = GameHub::instance();
    return system && system->player && system->player->gun->Is(GUNID::Sniper_AWM);
}

}  // namespace

// The dot is hidden until the first gun has chosen its crosshair. With the sniper rifle,
// SetTypeTarget hides the dot.
void TargetPanel::OnCreate() {
    if (!HoldsSniperRifle()) Center->SetActive(false);
}

engine::Image& TargetPanel::Piece(int pos) const { return *(this->*kCrosshair[pos].image); }

void TargetPanel::SetTypeTarget(const UpgradeWeaponRecord& gun, bool forceType, eTypeTarget targetType) {
    DisableAll();
    for (int pos = 0; pos < kPieces; ++pos) {
        const std::uint8_t sprite = pos == 0                       ? gun.spriteCenter
                                    : kCrosshair[pos].IsDiagonal() ? gun.spriteUpRight
                                                                   : gun.spriteUp;
        if (sprite != kKeepSprite) Piece(pos).SetPicture(listSprite.at(sprite));
        if (pos == 0) continue;
        // All marks slide to the distance of the straight ones. UpdateAccuracy corrects the diagonal marks.
        tweenAlpha[pos].Complete();
        tweenAlpha[pos] = Piece(pos)
                              .Box()
                              .SlideTo(kCrosshair[pos].side * gun.upLocalY, kChangeSeconds)
                              .Ease(engine::Ease::Linear);
    }
    targetUpOgrinalPosition = gun.upLocalY;
    targetUpRightOgrinalPosition = gun.upRightLocalY;
    const GUNID id{gun.idItem};
    // The crosshair of these two guns is wider than it is high.
    targetUpRightOgrinalPositionX = id == GUNID::MultiRayLaser ? 70
                                    : id == GUNID::ChainSaw    ? 40
                                                               : gun.upRightLocalY;
    ChangeTypeTarget(forceType ? targetType : gun.typeTarget);
}

void TargetPanel::ChangeTypeTarget(eTypeTarget type) {
    const auto index = static_cast<std::size_t>(type);
    const CrosshairKind kind = index < std::size(kCrosshairKinds) ? kCrosshairKinds[index] : CrosshairKind{};
    for (int pos = 0; pos < kPieces; ++pos)
        ShowOrNot(pos, pos == 0                       ? kind.hasDot
                       : kCrosshair[pos].IsDiagonal() ? kind.hasDiagonal
                                                      : kind.hasStraight);
    currentTypeTarget = type;
    GameHub::Events().HandleEvent(OnTargetPanelSetupDoneEvent{});
}

void TargetPanel::ShowOrNot(int pos, bool show) {
    engine::Image& piece = Piece(pos);
    if (show && pos == 0 && HoldsSniperRifle()) return;
    if (!show && !piece.IsActive()) return;
    tweenAlpha[pos].Complete();
    if (show) piece.SetActive(true);
    tweenAlpha[pos] = piece.FadeTo(show ? 1 : 0, kChangeSeconds).Ease(engine::Ease::Linear);
    if (!show) tweenAlpha[pos].OnEnd([&piece] { piece.SetActive(false); });
}

void TargetPanel::UpdateAccuracy(float curMove) {
    const Vec2 straight{targetUpOgrinalPosition, targetUpOgrinalPosition};
    const Vec2 diagonal{targetUpRightOgrinalPositionX, targetUpRightOgrinalPosition};
    for (int pos = 1; pos < kPieces; ++pos) {
        const Vec2 withoutSpread = kCrosshair[pos].IsDiagonal() ? diagonal : straight;
        Piece(pos).Box().SetOffset(kCrosshair[pos].side * (withoutSpread + Vec2{curMove, curMove}));
    }
}

void TargetPanel::UpdateColorHitZb(const engine::Colour& colour) {
    for (int pos = 0; pos < kPieces; ++pos) Piece(pos).SetColour(colour);
}

void TargetPanel::DisableAll() {
    for (int pos = 0; pos < kPieces; ++pos) Piece(pos).SetActive(false);
    ActiveSpecialBorder(false);
}

void TargetPanel::ActiveSpecialBorder(bool active) {
    if (SpecialBorder) SpecialBorder->SetActive(active);
}

}  // namespace Orvale
