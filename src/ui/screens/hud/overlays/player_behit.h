#pragma once

#include <map>
#include <string>

#include "engine/ui/canvas_particles.h"
#include "terms/anim_attack_type.h"
#include "terms/e_player_behit.h"

namespace Orvale {

// The marks of enemies' attacks on the player's screen, such as claws, bites and splashes of blood. A mark
// shows for a moment on the side from which the attack came.
class PlayerBehit : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Shows the mark for this kind of attack. `direction` is the side from which the attack came.
    void CreateBehitEffect(ePlayerBehit direction, AnimAttackType kind);
    float GetBehitDuration() const { return duration; }    // the seconds for which the last mark shows
    void CreateCustomFx(engine::CanvasParticles& effect);  // shows a copy of `effect`; nothing calls this
    void StopAll();

private:
    engine::Vec2 PlaceFor(ePlayerBehit direction, AnimAttackType kind) const;
    engine::Vec2 AtTheEdge(engine::Vec2 place) const;     // moves a mark out of the middle of the screen
    engine::Vec2 OnTheRim(engine::Vec2 direction) const;  // a point on the border of the screen

    // The places for marks on each side.
    engine::Ref<engine::SceneObject> transBottom, transLeft, transRight, transTop, transCenter;
    engine::Ref<engine::SceneObject> effects;  // holds one child for each look, such as "Claw"
    float ParSize = 1.2f;                      // a factor on the size of marks
    // Degrees by which a mark is turned for a blow with, in this order: the left hand downwards, the left
    // hand upwards, the right hand downwards, the right hand upwards.
    float rot1 = 0, rot2 = -90, rot3 = 180, rot4 = 90;
    float duration = 0;                          // see GetBehitDuration
    std::map<AnimAttackType, float> nextSplash;  // the game time before which this splash does not show again
};

}  // namespace Orvale
