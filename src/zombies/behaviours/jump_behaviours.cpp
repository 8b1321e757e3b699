// How an enemy jumps along a WayPointPath. His navigation agent is off during the jump, and these animator
// states move his body instead:
//   - down from a height: OnBeginJump, OnJump
//   - over a wall: OnWallJumpBegin, OnWallJumpJumpUp, OnWallJumpMoveToNextGripPoint, OnWallJumpFall.
//     The points Mid1 and Mid2 of the path lie on top of the wall.
// Each flight sets the speed of its clip, so that the clip lasts exactly as long as the flight.
#include "battle/level/way_point_path.h"

#include "engine/core/time.h"
#include "engine/physics/physics.h"
#include "zombies/behaviours/zombie_state_behaviour.h"

namespace Orvale {

using engine::Rotation, engine::Time, engine::Vec3;

namespace {

constexpr float kShortestFlight = 1.0f / 60;  // seconds; never 0, because Flight divides by this time

// 1.5 times real gravity, because a real fall would look slow.
float JumpGravity() { return -1.5f * engine::Physics::Gravity().y; }

// The seconds that a fall over `distance` metres takes.
float FlightTime(float distance, float gravity) {
    return std::max(std::sqrt(2 * distance / gravity), kShortestFlight);
}

}  // namespace

// ---- Before the jump, the enemy steps to the start of the path and turns in its direction

class OnBeginJump : public ZombieStateBehaviour<> {
    DESCRIBED(engine::StateBehaviour)
protected:
    void Enter() override {
        const WayPointPath& path = *zombie->WayPointPath;
        Prepare(Rotation::Euler(0, addRot, 0) * (path.GetEndPosition() - path.GetStartPosition()));
    }
    // `direction` is where the enemy looks at the end of this state.
    void Prepare(Vec3 direction) {
        zombie->SetAgentIsStopped(true);
        zombie->SetAgentEnable(false);
        desPosition = zombie->WayPointPath->GetStartPosition();
        desTurn = direction.Flat() == Vec3{} ? zombie->Turn() : Rotation::Look(direction.Flat());
        zombie->SetFloat(DAnimParam::AnimFallingSpeed, 1);
        zombie->SetBool(DAnimParam::InBlockStep, true);  // nothing interrupts the jump until Land
    }
    void Frame(float progress) override {
        zombie->ForedUpdateShadow(true);  // the shadow follows without delay
        const float t = engine::Clamp01(haste * progress);
        // During the fade out of this state, the flight that follows already moves the body.
        const bool hasFlightBegun = IsFading() && t >= 1;
        if (!hasFlightBegun) zombie->SetPosition(Lerp(zombie->Position(), desPosition, t));
        Face(Lerp(zombie->Turn(), desTurn, t));
    }
    void Exit() override {
        Face(desTurn);
        zombie->ForedUpdateShadow(false);
    }
    void Face(const Rotation& turn) {
        zombie->desRot = turn;  // otherwise the enemy would turn back by himself
        zombie->SetTurn(turn);
    }

    float addRot = 0;  // degrees between the path's direction and the one that the enemy faces
    float haste = 2;   // the enemy reaches the start of the path after 1 / haste of the clip
    Vec3 desPosition;
    Rotation desTurn;
};
DESCRIBE(OnBeginJump, addRot)

class OnWallJumpBegin : public OnBeginJump {
    DESCRIBED(OnBeginJump)
    void Enter() override {
        haste = 10;
        zombie->EnableShadow(false);  // until JumpDone
        Prepare(zombie->WayPointPath->GetMid1Position() - zombie->WayPointPath->GetStartPosition());
    }
};
DESCRIBE(OnWallJumpBegin)

// ---- Flights

// Moves the body from its present place to a goal. PlaceAt gives the shape of the flight.
class Flight : public ZombieStateBehaviour<> {
protected:
    virtual Vec3 PlaceAt(float seconds) const = 0;  // `seconds` count from the take-off

    void Begin(Vec3 goal, float seconds) {
        from = zombie->Position();
        to = goal;
        totalTime = seconds;
        elapsedTime = 0;
        moment.Reset();
        zombie->SetFloat(DAnimParam::AnimFallingSpeed, (TimeEnd - TimeStart) * State().length / totalTime);
    }
    void Frame(float) override {
        elapsedTime += Time::Delta() * animator->Speed();  // an enemy who is slowed also flies slowly
        if (elapsedTime < totalTime)
            zombie->SetPosition(PlaceAt(elapsedTime));
        else if (moment.ComesNow(true))  // only in the first frame after the flight
            Arrive();
    }
    void Arrive() {
        zombie->SetPosition(to);
        zombie->SetFloat(DAnimParam::AnimFallingSpeed, 1);  // the clip's usual speed
    }
    // Ends the whole jump. `jump` is the animator's parameter that began it.
    void Land(engine::NameHash jump) {
        const bool isCutShort = moment.ComesNow(true);  // the state ended before the flight did
        if (isCutShort) Arrive();
        // Hits during the jump don't make him flinch afterwards.
        zombie->ClearBools({jump, DAnimParam::InBlockStep, DAnimParam::IsBehit, DAnimParam::IsBehitSkill});
        zombie->JumpDone();
        zombie->ForedUpdateShadow(false);
    }
    // The part of the path that a fall has covered after so many seconds.
    float FallenShare(float seconds) const { return seconds * seconds / (totalTime * totalTime); }

    float TimeStart = 0, TimeEnd = 1;  // the part of the clip that shows the flight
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

    // In the controllers' files, TimeStart and TimeEnd have these names for this state.
    float AnimStart = 0, AnimEnd = 1;
    engine::Ref<WayPointPath> path;
};
DESCRIBE(OnJump, AnimStart, AnimEnd)

// The leap up to the top of the wall. Its height over time is a fall played backwards, so the enemy arrives
// at the top without speed.
class OnWallJumpJumpUp : public Flight {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        const Vec3 grip = zombie->WayPointPath->GetMid1Position();
        Begin(grip, FlightTime(std::abs(grip.y - zombie->Position().y), std::abs(gravity)));
    }
    Vec3 PlaceAt(float seconds) const override {
        Vec3 place = Lerp(from, to, seconds / totalTime);
        const float timeLeft = totalTime - seconds;
        place.y = engine::Lerp(to.y, from.y, FallenShare(timeLeft));
        return place;
    }

    float gravity = -15;  // metres per second squared; the sign doesn't matter
};
DESCRIBE(OnWallJumpJumpUp, TimeStart, TimeEnd, gravity)

// The way along the top of the wall, at an even speed. It takes as long as a fall over the same distance.
class OnWallJumpMoveToNextGripPoint : public Flight {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        const Vec3 grip = zombie->WayPointPath->GetMid2Position();
        Begin(grip, FlightTime(Distance(zombie->Position(), grip), JumpGravity()));
    }
    Vec3 PlaceAt(float seconds) const override { return Lerp(from, to, seconds / totalTime); }
};
DESCRIBE(OnWallJumpMoveToNextGripPoint, TimeStart, TimeEnd)

// The fall from the top of the wall to the ground.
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
