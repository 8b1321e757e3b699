#pragma once

#include "engine/ui/box.h"

namespace Orvale {

// A gleam that sweeps over something, waits at the end, and sweeps again.
class ShinyLine : public engine::Component {
    DESCRIBED(engine::Component)
protected:
    float Phase(float timeOffset = 0) const;  // seconds since the sweep began
    float Swept(float phase) const { return phase < _moveTime ? phase / _moveTime : 1; }

private:
    float _delayStart = 0, _moveTime = 1, _interval = 1;
};

// On a canvas. All with the same times sweep together.
class ShinyLineEffect : public ShinyLine {
    DESCRIBED(ShinyLine)
private:
    void OnFrame() override { _line->SetOffset(Lerp(_startAnchorPos, _endAnchorPos, Swept(Phase()))); }

    engine::Ref<engine::Box> _line;
    engine::Vec2 _startAnchorPos, _endAnchorPos;
};

// In the world. It begins when it is switched on.
class ShinyLineEffect3D : public ShinyLine {
    DESCRIBED(ShinyLine)
private:
    void OnEnable() override;
    void OnFrame() override;

    engine::Ref<engine::SceneObject> _line;
    engine::Vec3 _startlocalPosition, _endlocalPosition;
    bool isStart = false;
    float timeOffset = 0;
};

}  // namespace Orvale
