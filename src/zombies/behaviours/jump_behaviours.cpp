// Where its way leaves the ground, an enemy's agent is switched off and these states carry the body along the
// path: down in one leap, or over a wall in three. Each stretches its clip to the time of its flight.
#include "battle/level/way_point_path.h"

#include "engine/core/time.h"
#include "engine/physics/physics.h"
#include "zombies/behaviours/zombie_state_behaviour.h"

namespace Orvale {

using engine::Rotation, engine::Time, engine::Vec3;

namespace {

constexpr float kShortestFlight = 1.0f / 60;  // seconds

// Free fall would look slow.
float JumpGravity() { return -1.5f * engine::Physics::Gravity().y; }
float FlightTime(float distance, float gravity) {
    return std::max(std::sqrt(2 * distance / gravity), kShortestFlight);
}

}  // namespace

// ---- It steps to the start and turns to its way

class OnBeginJump : public ZombieStateBehaviour<> {
    DESCRIBED(engine::StateBehaviour)
protected:
    void Enter() override {
        const WayPointPath& path = *zombie->WayPointPath;
        Prepare(Rotation::Euler(0, addRot, 0) * (path.GetEndPosition() - path.GetStartPosition()));
    }
    void Prepare(Vec3 way) {
        zombie->SetAgentIsStopped(true);
        zombie->SetAgentEnable(false);
        desPosition = zombie->WayPointPath->GetStartPosition();
        desTurn = way.Flat() == Vec3{} ? zombie->Turn() : Rotation::Look(way.Flat());
        zombie->SetFloat(DAnimParam::AnimFallingSpeed, 1);
        zombie->SetBool(DAnimParam::InBlockStep, true);
    }
    void Frame(float progress) override {
        zombie->ForedUpdateShadow(true);
        const float t = engine::Clamp01(haste * progress);
        if (!IsFading() || t < 1) zombie->SetPosition(Lerp(zombie->Position(), desPosition, t));
        Face(Lerp(zombie->Turn(), desTurn, t));
    }
    void Exit() override {
        Face(desTurn);
        zombie->ForedUpdateShadow(false);
    }
    void Face(const Rotation& turn) { zombie->SetTurn(zombie->desRot = turn); }

    float addRot = 0, haste = 2;
    Vec3 desPosition;
    Rotation desTurn;
};
DESCRIBE(OnBeginJump, addRot)

class OnWallJumpBegin : public OnBeginJump {
    DESCRIBED(OnBeginJump)
    void Enter() override {
        haste = 10;
        zombie->EnableShadow(false);
        Prepare(zombie->WayPointPath->GetMid1Position() - zombie->WayPointPath->GetStartPosition());
    }
};
DESCRIBE(OnWallJumpBegin)

// ---- Flights

class Flight : public ZombieStateBehaviour<> {
protected:
    virtual Vec3 PlaceAt(float seconds) const = 0;

    void Begin(Vec3 goal, float seconds) {
        from = zombie->Position();
        to = goal;
        totalTime = seconds;
        elapsedTime = 0;
        moment.Reset();
        zombie->SetFloat(DAnimParam::AnimFallingSpeed, (TimeEnd - TimeStart) * State().length / totalTime);
    }
    void Frame(float) override {
        elapsedTime += Time::Delta() * animator->Speed();
        if (elapsedTime < totalTime)
            zombie->SetPosition(PlaceAt(elapsedTime));
        else if (moment.ComesNow(true))
            Arrive();
    }
    void Arrive() {
        zombie->SetPosition(to);
        zombie->SetFloat(DAnimParam::AnimFallingSpeed, 1);
    }
    void Land(engine::NameHash jump) {
        if (moment.ComesNow(true)) Arrive();
        zombie->ClearBools({jump, DAnimParam::InBlockStep, DAnimParam::IsBehit, DAnimParam::IsBehitSkill});
        zombie->JumpDone();
        zombie->ForedUpdateShadow(false);
    }
    float FallenShare(float seconds) const { return seconds * seconds / (totalTime * totalTime); }

    float TimeStart = 0, TimeEnd = 1;  // of the flight, in the clip
    Vec3 from, to;
    float totalTime = 0, elapsedTime = 0;
};

class OnJump : public Flight {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        path = zombie->WayPointPath;
        TimeStart = AnimStart;
        TimeEnd = AnimEnd;
        zombie->ForedUpdateShadow(true);
        Begin(path->GetEndPosition(), FlightTime(path->GetLength(), JumpGravity()));
    }
    Vec3 PlaceAt(float seconds) const override { return path->GetPosition(FallenShare(seconds)); }
    void Exit() override { Land(DAnimParam::Jump); }

    float AnimStart = 0, AnimEnd = 1;
    engine::Ref<WayPointPath> path;
};
DESCRIBE(OnJump, AnimStart, AnimEnd)

// It reaches the wall's top at the height of its arc.
class OnWallJumpJumpUp : public Flight {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        const Vec3 grip = zombie->WayPointPath->GetMid1Position();
        Begin(grip, FlightTime(std::abs(grip.y - zombie->Position().y), std::abs(gravity)));
    }
    Vec3 PlaceAt(float seconds) const override {
        Vec3 place = Lerp(from, to, seconds / totalTime);
        place.y = engine::Lerp(to.y, from.y, FallenShare(totalTime - seconds));
        return place;
    }

    float gravity = -15;
};
DESCRIBE(OnWallJumpJumpUp, TimeStart, TimeEnd, gravity)

class OnWallJumpMoveToNextGripPoint : public Flight {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        const Vec3 grip = zombie->WayPointPath->GetMid2Position();
        Begin(grip, FlightTime(Distance(zombie->Position(), grip), JumpGravity()));
    }
    Vec3 PlaceAt(float seconds) const override { return Lerp(from, to, seconds / totalTime); }
};
DESCRIBE(OnWallJumpMoveToNextGripPoint, TimeStart, TimeEnd)

class OnWallJumpFall : public Flight {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        const Vec3 end = zombie->WayPointPath->GetEndPosition();
        Begin(end, FlightTime(Distance(zombie->Position(), end), JumpGravity()));
    }
    Vec3 PlaceAt(float seconds) const override { return Lerp(from, to, FallenShare(seconds)); }
    void Exit() override { Land(DAnimParam::WallJump); }
};
DESCRIBE(OnWallJumpFall, TimeStart, TimeEnd)

}  // namespace Orvale
