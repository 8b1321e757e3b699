// Behaviours for the states in which an enemy enters the battle, or hides and comes out again. The fall
// through a ceiling and the jump from a roof have three states each: OnBegin… up there, OnUpdate… in the air
// and OnEnd… on the ground. The enemy's spawn point says how high (`AppearHeight`) and how far away he
// starts.
#include <algorithm>

#include "core/util/easing.h"
#include "effects/effect_pool_manager.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/physics/physics.h"
#include "zombies/behaviours/on_appear.h"

namespace Orvale {

using engine::Random, engine::Time, engine::Vec3;

namespace {

// The seconds that a free fall from this height takes.
float FallTime(float height) { return std::sqrt(2 * std::abs(height) / -engine::Physics::Gravity().y); }

// The steps of two entrances. By these numbers the animator goes from one clip to the next.
constexpr engine::NameHash kBrokenCeilingStep{"BrokenCeilingStep"}, kJumpAnyHeightStep{"JumpAnyHeightStep"};
constexpr int kHangs = 0, kFalls = 1, kHasFallen = 2;  // values of kBrokenCeilingStep
constexpr int kRunsUp = 0, kLeaps = 1, kHasLeapt = 2;  // values of kJumpAnyHeightStep
// Metres above the ceiling. The fall begins here, higher than the place to which the enemy has sunk before.
constexpr float kFallStart = 1.5f;

}  // namespace

// ---- Entrances in which the clip alone moves the enemy

DESCRIBE(OnAppear, breaks)

void OnAppear::Begin() {
    zombie->SetBool(DAnimParam::InBlockStep, true);
    myState = MyState::Waiting;
    if (breaks) EffectPoolManager::instance()->SpawnEff(breaks)->SetPosition(zombie->Position());
}

// If others stand where the enemy has come in, he steps aside before the clip ends.
void OnAppear::Move(float progress) {
    constexpr float kStepsAsideFrom = 0.7f, kStepsAsideUntil = 0.9f;  // parts of the clip
    if (!zombie->GetBool(DAnimParam::IsOnNavMesh)) return;
    if (myState == MyState::Waiting && progress >= kStepsAsideFrom) {
        zombie->DetectPositionAvailable();
        myState = MyState::Updating;
    } else if (myState == MyState::Updating) {
        zombie->UpdatePositionAvailable();
        if (progress < kStepsAsideUntil) return;
        zombie->ResetCheckPositionAvailable();
        myState = MyState::Done;
    }
}

void OnAppear::Exit() {
    zombie->ClearBools({DAnimParam::IsBehit, DAnimParam::IsBehitSkill});
    EndAppearing();
}

// ---- Through a broken ceiling: the enemy sinks into the hole, hangs there for a moment, falls and lands

class OnBeginAppearFallDown : public Appearing {
    DESCRIBED(engine::StateBehaviour)
    enum class Step { Sinks, Hangs, Falls };
    static constexpr float kSinkFrom = 2, kSinkTo = 0.4f;  // metres above the ceiling
    static constexpr float kSinkSpeed = 2;                 // metres a second
    static constexpr float kLongestHang = 0.25f;           // seconds

    void Begin() override {
        hangTimeLeft = Random::Range(0.0f, kLongestHang);
        ceiling = zombie->Position() + Vec3::Up() * zombie->AppearHeight;
        step = zombie->SkipFalldownStep0 ? Step::Hangs : Step::Sinks;
        PlaceAbove(step == Step::Hangs ? kFallStart : kSinkFrom);
        zombie->SetInteger(kBrokenCeilingStep, kHangs);
        zombie->SetBool(DAnimParam::InBlockStep, true);
    }
    void Move(float) override {
        if (step == Step::Sinks) {
            const float height = zombie->Position().y - ceiling.y - kSinkSpeed * Time::Delta();
            PlaceAbove(std::max(height, kSinkTo));
            if (height <= kSinkTo) step = Step::Hangs;
        } else if (step == Step::Hangs) {
            hangTimeLeft -= Time::Delta();
            if (hangTimeLeft > 0) return;
            PlaceAbove(kFallStart);
            step = Step::Falls;
            zombie->SetInteger(kBrokenCeilingStep, kFalls);
        }
    }
    void PlaceAbove(float height) { zombie->SetPosition(ceiling + Vec3::Up() * height); }

    Vec3 ceiling;
    Step step = Step::Sinks;
    float hangTimeLeft = 0;  // seconds
};
DESCRIBE(OnBeginAppearFallDown)

class OnUpdateAppearFallDown : public Appearing {
    DESCRIBED(engine::StateBehaviour)
    void Begin() override {
        const float height = zombie->AppearHeight + kFallStart;
        fallTime = Random::Range(1.0f, 1.2f) * FallTime(height);  // so that enemies don't fall side by side
        start = zombie->Position();
        ground = start - Vec3::Up() * height;
        zombie->SetFloat(DAnimParam::AnimFallingSpeed, durationOfAnim / fallTime);
    }
    void Move(float) override {
        zombie->SetPosition(Lerp(start, ground, _currentTime / fallTime));
        if (_currentTime >= fallTime) zombie->SetInteger(kBrokenCeilingStep, kHasFallen);
    }
    void Exit() override { zombie->SetFloat(DAnimParam::AnimFallingSpeed, 1); }

    float durationOfAnim = 0.533f, fallTime = 0;  // seconds: of the clip at its usual speed, and of the fall
    Vec3 start, ground;
};
DESCRIBE(OnUpdateAppearFallDown, durationOfAnim)

class OnEndAppearFallDown : public Appearing {
    DESCRIBED(engine::StateBehaviour)
    void Exit() override {
        EndAppearing();
        zombie->EnableShadow(true);
    }
};
DESCRIBE(OnEndAppearFallDown)

// ---- From a roof or a ledge of any height: the enemy runs up to the edge, leaps and lands

class OnBeginAppearJump : public Appearing {
    DESCRIBED(engine::StateBehaviour)
    static constexpr float kRunTime = 0.8f, kRiseTime = kRunTime - 0.25f;  // seconds
    static constexpr float kRise = 1.5f, kRunUp = 2;  // metres up and forwards, on the way to the edge

    void Begin() override {
        hasLeapt = false;
        zombie->EnableShadow(false);
        zombie->SetApplyRootMotion(false);
        // Until now the enemy is at the place where he will land.
        const Vec3 forward = zombie->Object().Forward();
        edge = zombie->Position() + Vec3::Up() * zombie->AppearHeight -
               forward * zombie->AppearDistanceOfAnimationJumpAnyHeight;
        start = edge - forward * kRunUp;
        zombie->SetPosition(start - Vec3::Up() * kRise);
        zombie->SetInteger(kJumpAnyHeightStep, kRunsUp);
        zombie->SetBool(DAnimParam::InBlockStep, true);
    }
    void Move(float) override {
        if (hasLeapt) return;  // while the clips fade, OnUpdateAppearJump already moves the enemy
        Vec3 place = Lerp(start, edge, _currentTime / kRunTime);
        if (_currentTime < kRiseTime)
            place.y = DUtil::easeOutQuad(_currentTime, edge.y - kRise, kRise, kRiseTime);
        zombie->SetPosition(place);
        hasLeapt = _currentTime >= kRunTime;
        if (hasLeapt) zombie->SetInteger(kJumpAnyHeightStep, kLeaps);
    }

    Vec3 start, edge;
    bool hasLeapt = false;
};
DESCRIBE(OnBeginAppearJump)

// The enemy leaves the edge after `_timeJumpDelay0` seconds, rises, and falls from `_timeJumpDelay` on.
class OnUpdateAppearJump : public Appearing {
    DESCRIBED(engine::StateBehaviour)
    void Begin() override {
        const float distance = zombie->AppearDistanceOfAnimationJumpAnyHeight;
        fallTime = FallTime(zombie->AppearHeight);
        rise = std::sqrt(distance * 0.4f);  // a wider leap goes higher
        start = zombie->Position();
        end = start - Vec3::Up() * zombie->AppearHeight + zombie->Object().Forward() * distance;
        topHeight = start.y;
        zombie->SetInteger(kJumpAnyHeightStep, kLeaps);
    }
    void Move(float) override {
        const float landsAt = _timeJumpDelay + fallTime;
        if (_currentTime >= landsAt) {
            const bool isFirstFrameOnGround = moment.ComesNow(true);
            if (isFirstFrameOnGround) zombie->SetPosition(end);
            return zombie->SetInteger(kJumpAnyHeightStep, kHasLeapt);
        }
        const float inAir = std::max(_currentTime - _timeJumpDelay0, 0.0f);
        const float falling = _currentTime - _timeJumpDelay;
        Vec3 place = Lerp(start, end, inAir / (landsAt - _timeJumpDelay0));
        if (falling < 0) {
            topHeight = start.y + rise * DUtil::SineEaseIn(inAir / _timeJumpDelay);
            place.y = topHeight;
        } else {
            place.y = engine::Lerp(topHeight, end.y, DUtil::SineEaseIn(falling / fallTime));
            zombie->SetFloat(DAnimParam::AnimFallingSpeed, durationOfFalldown / fallTime);
        }
        zombie->SetPosition(place);
    }
    void Exit() override { zombie->SetFloat(DAnimParam::AnimFallingSpeed, 1); }

    // Seconds: of the clip at its usual speed, and of the fall.
    float durationOfFalldown = 0.66f, fallTime = 0;
    float _timeJumpDelay0 = 0.1f, _timeJumpDelay = 0.5f;
    float rise = 0, topHeight = 0;  // metres
    Vec3 start, end;
};
DESCRIBE(OnUpdateAppearJump, durationOfFalldown, _timeJumpDelay0, _timeJumpDelay)

// The end of the jump is the same as that of the fall.
class OnEndAppearJump : public OnEndAppearFallDown {
    DESCRIBED(OnEndAppearFallDown)
};
DESCRIBE(OnEndAppearJump)

// Tells the animator that the clip is nearly over. No controller uses this behaviour today.
class OnImmediateStart : public ZombieStateBehaviour<> {
    DESCRIBED(engine::StateBehaviour)
    void Frame(float progress) override {
        constexpr float kNearEndOfClip = 0.9f;
        if (progress >= kNearEndOfClip) animator->SetBool(DAnimParam::IsImmediateStart, true);
    }
};
DESCRIBE(OnImmediateStart)

// ---- Hiding, and coming out again: a snail in its shell, a worm in the ground

// Sets the trigger `strTrigger` when the state has lasted `waitTime` seconds. A slowed snail may take longer
// than that to come out of its shell. It then stays out for another `kLeast` seconds before it hides again.
class OnWaitForDoSomeThing : public ZombieStateBehaviour<> {
    DESCRIBED(engine::StateBehaviour)
protected:
    void Enter() override { endtime = Time::Now() + waitTime; }
    void Frame(float) override {
        constexpr float kLeast = 0.45f;  // seconds
        if (IsFading()) endtime = std::max(endtime, Time::Now() + kLeast);
        if (moment.ComesNow(Time::Now() > endtime)) animator->SetTrigger(strTrigger);
    }

    float waitTime = 3;  // seconds
    float endtime = 0;   // when the trigger is set
    std::string strTrigger;
};
DESCRIBE(OnWaitForDoSomeThing, waitTime, strTrigger)

// The enemy is outside and will hide. (In OnHide he is hidden and will come out.)
class OnWaitForHide : public OnWaitForDoSomeThing {
    DESCRIBED(OnWaitForDoSomeThing)
public:
    OnWaitForHide() { strTrigger = "Hide"; }
};
DESCRIBE(OnWaitForHide)

class OnHide : public ZombieStateBehaviour<> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        endtime = Time::Now() + hideTime;
        zombie->OnHiding(true);
    }
    void Frame(float) override {
        if (moment.ComesNow(Time::Now() > endtime)) animator->SetTrigger(DAnimParam::Appear);
    }
    void Exit() override { zombie->OnHiding(false); }

    float hideTime = 3;  // seconds
    float endtime = 0;   // when the enemy comes out
};
DESCRIBE(OnHide, hideTime)

}  // namespace Orvale
