#pragma once

#include <string_view>

#include "engine/animation/curve.h"
#include "engine/scene/spawn_pool.h"
#include "engine/ui/image.h"
#include "engine/ui/text_widget.h"

namespace Orvale {

// In the Outbreak event enemies drop tokens. Their number rises from where they fell, next to the token's
// picture.
class ShowTokenDrop : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(std::string_view text, const engine::Ref<engine::Picture>& sprite, engine::Vec3 position);
    void Despawn();

private:
    void OnLateFrame() override;

    engine::Ref<engine::Label> _text;
    engine::Ref<engine::Image> _icon;
    // Size, opacity and height of the number, from 0 when it appears to 1 when it vanishes.
    engine::Curve _scaleCurve, _alphaCurve, moveYVecCurve;
    float _timeHideMultiplier = 1;  // seconds for which the number shows
    float _moveYMultiplier = 1;     // how far the number rises, in units of the canvas
    float _scaleMultiplier = 1;     // a factor on the size
    float _counter = 0;             // seconds since the number appeared
    engine::Vec3 _root;             // where the tokens fell, in the world
};

// Shows these numbers, and keeps a pool of them.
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
