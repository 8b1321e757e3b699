#pragma once

#include <optional>
#include <string_view>

#include "engine/animation/curve.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/text_widget.h"

namespace Orvale {

class IShowDmgTarget;
enum class DamageType : int;

// One number that appears at a hit, rises, fades and goes back to its pool. Blocked hits show a shield in
// place of the number.
class ShowDamage : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // The number follows `target`, `sideOffset` pixels beside it. Without a target it begins where its object
    // is, and so does the number of a boss, whose bar is at the top of the screen. `size` and `riseFactor`
    // are factors on the number's size and on how far it rises. With a `movingTarget`, an object of the HUD,
    // the number glides there instead; nothing uses this yet.
    void Init(std::string_view text, float size, DamageType kind, float riseFactor, IShowDmgTarget* target,
              float sideOffset, const engine::SceneObject* movingTarget = nullptr);
    void Despawn();
    void OnGamePause() { Despawn(); }
    void OnShowUI(bool isShow);  // true when the pause screen opens; the number then vanishes

private:
    void OnCreate() override;
    void OnLateFrame() override;
    void Show(float lived);     // `lived`: how much of the number's time is over, from 0 to 1
    void UpdateTextPosition();  // glides to the moving target

    engine::Ref<engine::Label> tmpText;
    engine::Ref<engine::SceneObject> _go_BlockDamage, headShotCaption;  // the shield, and the word "Headshot"
    engine::Ref<engine::CanvasGroup> fader;
    // Size, opacity and height of the number, from 0 when it appears to 1 when it vanishes.
    engine::Curve scaleCurve, alphaCurve, moveYVecCurve;
    // In units of the canvas: how far the number rises and drifts to the side, and where it begins above the
    // target.
    float MoveYMul = 5, MoveXMul = 1, offsetY = 30;
    float besideTarget = 0;  // the number begins this far beside the target, on the side to which it drifts
    float timeHide = 1;      // seconds for which a number shows, give or take a quarter
    // How a number glides to a moving target, and in how many seconds.
    engine::Curve _movingCurve = engine::Curve::Linear();
    float _movingTime = 0.5f;

    int seed = 0;                 // for the random values of this number
    float counter = 0, life = 1;  // seconds: since the number appeared, and until it vanishes
    float scale = 1;              // a factor on the size
    // In units of the canvas: how far the number rises, how far beside the target it begins, and how far it
    // then drifts to the side.
    float rise = 0, start = 0, drift = 0;
    float offsetX = 0;                 // the argument `sideOffset` of Init
    std::optional<engine::Vec3> root;  // the target's place in the world; empty without a target
    engine::Vec3 originPos;            // the place on the screen for a number without a target
    std::optional<engine::Vec3> _movingTargetPosition;
};

}  // namespace Orvale
