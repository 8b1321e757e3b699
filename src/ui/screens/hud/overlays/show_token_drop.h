#pragma once

#include <string_view>

#include "engine/animation/curve.h"
#include "engine/scene/spawn_pool.h"
#include "engine/ui/image.h"
#include "engine/ui/text_widget.h"

namespace Orvale {

// An amount of an event's tokens that rises from where they fell.
class ShowTokenDrop : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(std::string_view text, const engine::Ref<engine::Picture>& sprite, engine::Vec3 position);
    void Despawn();

private:
    void OnLateFrame() override;

    engine::Ref<engine::Label> _text;
    engine::Ref<engine::Image> _icon;
    engine::Curve _scaleCurve, _alphaCurve, moveYVecCurve;
    float _timeHideMultiplier = 1, _moveYMultiplier = 1, _scaleMultiplier = 1;
    float _counter = 0;
    engine::Vec3 _root;  // in the world
};

class ShowTokenDropController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ShowTokenDrop(int amount, const engine::Ref<engine::Picture>& sprite, engine::Vec3 position);
    void Despawn(engine::SceneObject& shown) { pool->GiveBack(shown); }
    void DespawnAll() { pool->GiveBackAll(); }

private:
    void OnSceneStart() override;

    engine::Ref<engine::SpawnPool> pool;
    engine::TemplateRef drop;
};

}  // namespace Orvale
