#pragma once

#include <optional>
#include <string_view>

#include "engine/animation/curve.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/text_widget.h"

namespace Orvale {

class IShowDmgTarget;
enum class DamageType : int;

// One number that pops up at a hit, rises, fades and goes back to its pool.
class ShowDamage : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // It starts where it stands, or above the target. `sideOffset` is in pixels. With a moving target,
    // which lies on the screen, it glides there and does not rise.
    void Init(std::string_view text, float size, DamageType kind, float riseFactor, IShowDmgTarget* target,
              float sideOffset, const engine::SceneObject* movingTarget = nullptr);
    void Despawn();
    void OnGamePause() { Despawn(); }
    void OnShowUI(bool isShow);

private:
    void OnCreate() override;
    void OnLateFrame() override;
    void Show(float lived);
    void UpdateTextPosition();

    engine::Ref<engine::Label> tmpText;
    engine::Ref<engine::SceneObject> _go_BlockDamage, headShotCaption;
    engine::Ref<engine::CanvasGroup> fader;
    engine::Curve scaleCurve, alphaCurve, moveYVecCurve;  // over its life
    float MoveYMul = 5, MoveXMul = 1, offsetY = 30;
    float besideTarget = 0;  // it starts so far to the side to which it drifts
    float timeHide = 1;
    engine::Curve _movingCurve = engine::Curve::Linear();
    float _movingTime = 0.5f;

    int seed = 0;
    float counter = 0, life = 1, scale = 1, rise = 0, start = 0, drift = 0, offsetX = 0;
    std::optional<engine::Vec3> root;  // in the world
    engine::Vec3 originPos;            // on the screen, without one
    std::optional<engine::Vec3> _movingTargetPosition;
};

}  // namespace Orvale
