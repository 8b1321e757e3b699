#pragma once

#include <string>
#include <utility>
#include <vector>

#include "engine/animation/wrap_mode.h"
#include "engine/scene/component.h"

namespace engine {
class Animator;
class Clip;
class Controller;
}  // namespace engine

namespace Orvale {

class CameraWalkMotion;

// Moves the object between the player and his camera with clips: the view reels when he is hit, falls when he
// loses, bobs while he walks, and jerks with the shots of his gun.
class CameraAnim : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // States of the animator: how the view reels after a blow, or shakes for another reason. The animator has
    // further states, and lacks some of these. A missing state has no effect. Nothing uses phatTest.
    DESCRIBED_NESTED_ENUM(PosCamAnim, int, Center = 0, Left = 1, Right = 2, BossCenter = 3, BossLeft = 4,
                          BossRight = 5, BossDead = 6, GrenadesExplosion = 7, PlayerLose = 8, phatTest = 9,
                          Venom = 10, TrollHowl = 11, TrollAttack = 12, TrollPowAttack = 13, ButcherRun = 14,
                          PlayerMove = 15, Stand = 16, AttackRangedRight = 17, AttackRangedLeft = 18,
                          AttackRangedFront = 19, AttackRangedTopdown = 20, Roar = 21,
                          AttackMeleeTopdown = 22, AttackMeleeLeft = 23, AttackMeleeRight = 24,
                          SailorAppearCam = 25, Revive = 26, DrillHit = 27)

    // With `toCompletion`, the state plays to its end: until then, this function ignores calls without
    // `toCompletion`. With `smooth`, the old state fades into the new one.
    void PlayCamAnim(const std::string& state, bool smooth, bool toCompletion);
    void PlayCamAnim(PosCamAnim pos) {
        PlayCamAnim(engine::ToText(pos), /*smooth=*/false, /*toCompletion=*/true);
    }
    // Starts the state at this part of its clip, from 0 to 1, whatever is playing.
    void PlayCamAnim(const std::string& state, float normalizedTime);
    void PlayGunAnim(const std::string& state, float normalizedTime);  // jerks the view for a shot
    void Stop(bool smooth) { PlayCamAnim("Idle", smooth, /*toCompletion=*/false); }
    // Both functions set how fast the clips play: 1 is the usual speed.
    void UpdateSpeed(float speed);
    void SetAnimationSpeed(float speed) { UpdateSpeed(speed); }
    bool IsPlayingAnim() const { return !IsPlayingAnim("Idle"); }  // whether any clip moves the view
    bool IsPlayingAnim(const std::string& state) const;
    // Gives the state `name` the clip of the gun that the player has taken up.
    void UpdateGunCamAnim(const std::string& name, const engine::Ref<engine::Clip>& clip,
                          engine::WrapMode wrapMode);
    void UpdateGunCamAnim(const std::vector<std::pair<std::string, engine::Ref<engine::Clip>>>& clips);

    void PlayCamPlayerMove(float speed);  // the view bobs as while walking; `speed` in metres a second
    void StopCamPlayerMove();

private:
    void OnCreate() override;
    void OnFrame() override;

    engine::Ref<engine::Animator> _anim;
    engine::Ref<CameraWalkMotion> _camWalkMotion;
    // Walking speeds at which the animator's WalkParam is 0 and 1. The present clips ignore WalkParam,
    // because
    // `_camWalkMotion` makes the view bob.
    float minspeed = 2, maxspeed = 8;
    float stride = 0.25f;  // metres from one footstep to the next; 1.4 in the player's template

    engine::Ref<engine::Controller> _animatorOverrideController;
    std::vector<std::string> _listLoopAnim;  // the states whose clips repeat
    std::string _lastPlayState;
    std::string _playCompleteAnim;  // the state that must end before another starts, or empty
    bool isMoving = false;
    float movingSpd = 0;  // metres a second
    float counter = 0;    // seconds since the last footstep
};

}  // namespace Orvale
