#include "zombies/behaviours/zombie_normal_new_jump.h"

#include "engine/animation/animator.h"
#include "zombies/d_anim_param.h"
#include "zombies/zombie_normal_new.h"

namespace Orvale {

DESCRIBE(ZombieNormalNewJump)

void ZombieNormalNewJump::SetData(ZombieNormalNew& zombie, float timeStartJump, float timeEndJump,
                                  engine::Vec3 endPosition, const engine::Rotation& endQuaternion,
                                  float jumpSpeed) {
    this->zombie = zombie;
    this->timeStartJump = timeStartJump;
    this->timeEndJump = timeEndJump;
    this->endPosition = endPosition;
    this->endQuaternion = endQuaternion;
    this->jumpSpeed = jumpSpeed;
    myState = MyState::Start;
    JumpEndStep = EndStep::None;
    SetEnabled(true);
}

void ZombieNormalNewJump::OnLateFrame() {
    if (myState == MyState::None) return;
    const float progress = zombie->animator->State().progress;
    zombie->SetFloat(DAnimParam::JumpSpeed, myState == MyState::Jump ? jumpSpeed : 1);
    if (myState == MyState::Start) {  // the enemy still crouches
        zombie->SetTurn(cacheQuaternion);
        if (zombie->animator->IsFading() || progress < timeStartJump) return;
        cachePos = zombie->Position();
        zombie->EnableShadow(false);
        myState = MyState::Jump;
    } else if (myState == MyState::Jump) {
        const float share = progress >= timeEndJump
                                ? 1
                                : engine::Clamp01((progress - timeStartJump) / (timeEndJump - timeStartJump));
        zombie->Object().SetPlace(Lerp(cachePos, endPosition, share),
                                  Lerp(cacheQuaternion, endQuaternion, share));
        if (share >= 1) myState = MyState::End;
    } else {
        zombie->EnableShadow(true);
        SetEnabled(false);
    }
}

}  // namespace Orvale
