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

float FallTime(float height) { return std::sqrt(2 * std::abs(height) / -engine::Physics::Gravity().y); }

constexpr float kAboveCeiling = 1.5f;  // metres
constexpr engine::NameHash kBrokenCeilingStep{"BrokenCeilingStep"}, kJumpAnyHeightStep{"JumpAnyHeightStep"};

}  // namespace

// ---- Any way to appear that a clip shows by itself

DESCRIBE(OnAppear, breaks)

void OnAppear::Begin() {
    zombie->SetBool(DAnimParam::InBlockStep, true);
    myState = MyState::Waiting;
    if (breaks) EffectPoolManager::instance()->SpawnEff(breaks)->SetPosition(zombie->Position());
}

void OnAppear::Move(float progress) {
    if (!zombie->GetBool(DAnimParam::IsOnNavMesh)) return;
    if (myState == MyState::Waiting && progress >= 0.7f) {
        zombie->DetectPositionAvailable();
        myState = MyState::Updating;
    } else if (myState == MyState::Updating) {
        zombie->UpdatePositionAvailable();
        if (progress < 0.9f) return;
        zombie->ResetCheckPositionAvailable();
        myState = MyState::Done;
    }
}

void OnAppear::Exit() {
    zombie->ClearBools({DAnimParam::IsBehit, DAnimParam::IsBehitSkill});
    EndAppearing();
}

// ---- Through a ceiling: it sinks into the hole, hangs there for a moment, falls and lands

class OnBeginAppearFallDown : public Appearing {
    DESCRIBED(engine::StateBehaviour)
    void Begin() override {
        delayFallDownContinue = Random::Range(0.0f, 0.25f);
        ceiling = zombie->Position() + Vec3::Up() * zombie->AppearHeight;
        step = zombie->SkipFalldownStep0 ? 1 : 0;
        HangAt(step == 1 ? kAboveCeiling : 2);
        zombie->SetInteger(kBrokenCeilingStep, 0);
        zombie->SetBool(DAnimParam::InBlockStep, true);
    }
    void Move(float) override {
        constexpr float kLowest = 0.4f;  // metres
        if (step == 0) {
            const float height = zombie->Position().y - ceiling.y - 2 * Time::Delta();
            HangAt(std::max(height, kLowest));
            if (height <= kLowest) step = 1;
        } else if (step == 1 && (delayFallDownContinue -= Time::Delta()) <= 0) {
            HangAt(kAboveCeiling);
            step = 2;
            zombie->SetInteger(kBrokenCeilingStep, 1);
        }
    }
    void HangAt(float height) { zombie->SetPosition(ceiling + Vec3::Up() * height); }

    Vec3 ceiling;
    int step = 0;
    float delayFallDownContinue = 0;
};
DESCRIBE(OnBeginAppearFallDown)

class OnUpdateAppearFallDown : public Appearing {
    DESCRIBED(engine::StateBehaviour)
    void Begin() override {
        const float height = zombie->AppearHeight + kAboveCeiling;
        _time = Random::Range(1.0f, 1.2f) * FallTime(height);
        _positionWhenStart = zombie->Position();
        _positionWhenEnd = _positionWhenStart - Vec3::Up() * height;
        zombie->SetFloat(DAnimParam::AnimFallingSpeed, durationOfAnim / _time);
    }
    void Move(float) override {
        zombie->SetPosition(Lerp(_positionWhenStart, _positionWhenEnd, _currentTime / _time));
        if (_currentTime >= _time) zombie->SetInteger(kBrokenCeilingStep, 2);
    }
    void Exit() override { zombie->SetFloat(DAnimParam::AnimFallingSpeed, 1); }

    float durationOfAnim = 0.533f, _time = 0;
    Vec3 _positionWhenStart, _positionWhenEnd;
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

// ---- From any height: it runs up to the edge, leaps and lands

class OnBeginAppearJump : public Appearing {
    DESCRIBED(engine::StateBehaviour)
    static constexpr float kRunTime = 0.8f, kRiseTime = kRunTime - 0.25f;  // seconds
    static constexpr float kRise = 1.5f, kRunUp = 2;                       // metres

    void Begin() override {
        hasLeapt = false;
        zombie->EnableShadow(false);
        zombie->SetApplyRootMotion(false);
        const Vec3 forward = zombie->Object().Forward();
        edge = zombie->Position() + Vec3::Up() * zombie->AppearHeight -
               forward * zombie->AppearDistanceOfAnimationJumpAnyHeight;
        start = edge - forward * kRunUp;
        zombie->SetPosition(start - Vec3::Up() * kRise);
        zombie->SetInteger(kJumpAnyHeightStep, 0);
        zombie->SetBool(DAnimParam::InBlockStep, true);
    }
    void Move(float) override {
        if (hasLeapt) return;  // the next state moves it
        Vec3 place = Lerp(start, edge, _currentTime / kRunTime);
        if (_currentTime < kRiseTime)
            place.y = DUtil::easeOutQuad(_currentTime, edge.y - kRise, kRise, kRiseTime);
        zombie->SetPosition(place);
        hasLeapt = _currentTime >= kRunTime;
        if (hasLeapt) zombie->SetInteger(kJumpAnyHeightStep, 1);
    }

    Vec3 start, edge;
    bool hasLeapt = false;
};
DESCRIBE(OnBeginAppearJump)

class OnUpdateAppearJump : public Appearing {
    DESCRIBED(engine::StateBehaviour)
    void Begin() override {
        const float distance = zombie->AppearDistanceOfAnimationJumpAnyHeight;
        _time = FallTime(zombie->AppearHeight);
        rise = std::sqrt(distance * 0.4f);
        start = zombie->Position();
        end = start - Vec3::Up() * zombie->AppearHeight + zombie->Object().Forward() * distance;
        _formY = start.y;
        zombie->SetInteger(kJumpAnyHeightStep, 1);
    }
    void Move(float) override {
        if (_currentTime >= _timeJumpDelay + _time) {
            if (moment.ComesNow(true)) zombie->SetPosition(end);
            return zombie->SetInteger(kJumpAnyHeightStep, 2);
        }
        const float leaping = std::max(_currentTime - _timeJumpDelay0, 0.0f),
                    falling = _currentTime - _timeJumpDelay;
        Vec3 place = Lerp(start, end, leaping / (_time + _timeJumpDelay - _timeJumpDelay0));
        if (falling < 0) {
            place.y = _formY = start.y + rise * DUtil::SineEaseIn(leaping / _timeJumpDelay);
        } else {
            place.y = engine::Lerp(_formY, end.y, DUtil::SineEaseIn(falling / _time));
            zombie->SetFloat(DAnimParam::AnimFallingSpeed, durationOfFalldown / _time);
        }
        zombie->SetPosition(place);
    }
    void Exit() override { zombie->SetFloat(DAnimParam::AnimFallingSpeed, 1); }

    float durationOfFalldown = 0.66f;
    float _timeJumpDelay0 = 0.1f, _timeJumpDelay = 0.5f;  // until it leaves the edge, and until it falls
    float _time = 0, _formY = 0, rise = 0;
    Vec3 start, end;
};
DESCRIBE(OnUpdateAppearJump, durationOfFalldown, _timeJumpDelay0, _timeJumpDelay)

class OnEndAppearJump : public OnEndAppearFallDown {
    DESCRIBED(OnEndAppearFallDown)
};
DESCRIBE(OnEndAppearJump)

class OnImmediateStart : public ZombieStateBehaviour<> {
    DESCRIBED(engine::StateBehaviour)
    void Frame(float progress) override {
        if (progress >= 0.9f) animator->SetBool(DAnimParam::IsImmediateStart, true);
    }
};
DESCRIBE(OnImmediateStart)

// ---- Hiding, and coming out again

// Sets a trigger some seconds after the entry. A slow one may take longer than that to come out, and is out
// for a moment all the same.
class OnWaitForDoSomeThing : public ZombieStateBehaviour<> {
    DESCRIBED(engine::StateBehaviour)
protected:
    void Enter() override { endtime = Time::Now() + waitTime; }
    void Frame(float) override {
        constexpr float kLeast = 0.45f;  // seconds
        if (IsFading()) endtime = std::max(endtime, Time::Now() + kLeast);
        if (moment.ComesNow(Time::Now() > endtime)) animator->SetTrigger(strTrigger);
    }

    float waitTime = 3, endtime = 0;
    std::string strTrigger;
};
DESCRIBE(OnWaitForDoSomeThing, waitTime, strTrigger)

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

    float hideTime = 3, endtime = 0;
};
DESCRIBE(OnHide, hideTime)

}  // namespace Orvale
