#pragma once

#include <map>
#include <string>

#include "engine/ui/canvas_particles.h"
#include "terms/anim_attack_type.h"
#include "terms/e_player_behit.h"

namespace Orvale {

// What a blow leaves on the screen for a moment, on the side that it came from.
class PlayerBehit : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void CreateBehitEffect(ePlayerBehit direction, AnimAttackType kind);
    float GetBehitDuration() const { return duration; }  // of the last effect
    void CreateCustomFx(engine::CanvasParticles& effect);
    void StopAll();

private:
    engine::Vec2 PlaceFor(ePlayerBehit direction, AnimAttackType kind) const;
    engine::Vec2 AtTheEdge(engine::Vec2 place) const;
    engine::Vec2 OnTheRim(engine::Vec2 direction) const;

    engine::Ref<engine::SceneObject> transBottom, transLeft, transRight, transTop, transCenter;
    engine::Ref<engine::SceneObject> effects;  // one child for each look, found by its name
    float ParSize = 1.2f;
    float rot1 = 0, rot2 = -90, rot3 = 180, rot4 = 90;  // left down, left up, right down, right up
    float duration = 0;
    std::map<AnimAttackType, float> nextSplash;  // a splash does not start again before this time
};

}  // namespace Orvale
