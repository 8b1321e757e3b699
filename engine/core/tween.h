#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/core/ease.h"
#include "engine/core/referable.h"
#include "engine/math/colour.h"
#include "engine/math/rotation.h"

// A tween changes something little by little, for example an object's position. Each tween has a target, an
// object or component, and ends when the target is destroyed. The first change comes with the next call of
// Advance.
//
//     Tween::Move(panel, {0, 2, 0}, 0.3f).Ease(Ease::OutBack).OnEnd([this] { Open(); });
namespace engine {

class Component;
class SceneObject;

class Tween {
public:
    // How a tween with several rounds goes on after a round. With GoOn, the next round starts from the value
    // that the last one has reached.
    enum class Loop { Restart, BackAndForth, GoOn };

    // Stands for no tween: IsRunning is false, and Speed, Pause, Complete and Kill do nothing. Other
    // functions must not be called on such a tween.
    Tween() = default;

    // Calls `apply` in each frame with the share of the change that is done. The share goes from 0 to 1, but
    // some eases also give values a little outside.
    static Tween Run(const Referable& target, float seconds, std::function<void(float)> apply);
    // Changes a value to `end`. The start is what `get` gives when the tween begins to move.
    template <class T, class Get, class Set>
    static Tween To(const Referable& target, Get get, Set set, T end, float seconds) {
        auto from = std::make_shared<T>();
        return Run(target, seconds, [from, set, end](float t) { set(Mix(*from, end, t)); })
            .OnBegin([from, get] { *from = get(); });
    }

    // `position` and `turn` are in the world for Move and Turn, and in the parent for MoveLocal and
    // TurnLocal.
    static Tween Move(SceneObject& object, Vec3 position, float seconds);
    static Tween MoveLocal(SceneObject& object, Vec3 position, float seconds);
    static Tween Turn(SceneObject& object, const Rotation& turn, float seconds);
    static Tween TurnLocal(SceneObject& object, const Rotation& turn, float seconds);
    // Changes the local Euler angles. So the object can turn by more than 180 degrees, while Turn and
    // TurnLocal take the shortest way.
    static Tween TurnAngles(SceneObject& object, Vec3 degrees, float seconds);
    static Tween Scale(SceneObject& object, Vec3 scale, float seconds);  // changes the local scale
    static Tween Wait(const Referable& target, float seconds);  // changes nothing, but can have actions

    // Moves the object in `jumps` arcs, each of which rises `height` above the straight line.
    static Tween Jump(SceneObject& object, Vec3 position, float height, int jumps, float seconds);

    // Punch and Shake swing the object's local position, angles or scale, and leave it as it was. `by` is the
    // widest swing, and `vibrato` the number of swings in a second. A punch goes out and back several times.
    // `elasticity` tells how far it goes back past the start: 0 is not at all, and 1 as far as it went out. A
    // shake swings in random directions. Swings get weaker towards the end, unless `fadesOut` is false.
    enum class Of { Position, Angles, Scale };
    static Tween Punch(SceneObject& object, Of what, Vec3 by, float seconds, int vibrato = 10,
                       float elasticity = 1);
    static Tween Shake(SceneObject& object, Of what, Vec3 by, float seconds, int vibrato = 10,
                       bool fadesOut = true);

    Tween& Ease(engine::Ease ease);  // OutQuad if this is not called
    // Uses a curve instead of an ease. The curve gets the share of the time that has passed, and returns the
    // share of the change that is done then.
    Tween& Shape(std::function<float(float)> curve);
    // Goes to the end and back several times. Each way is one stroke. For `fading` see Flashed in ease.h.
    Tween& Flash(engine::Ease ease, float strokes, float fading = 0);
    Tween& Speed(float factor);  // multiplies the speed of this tween, also while it runs
    Tween& Delay(float seconds);
    static constexpr int kEndless = -1;  // for Loops: until the tween is killed or completed
    Tween& Loops(int rounds, Loop kind = Loop::Restart);
    Tween& Unscaled(bool unscaled = true);  // whether the tween ignores Time::Scale
    // OnBegin, OnEnd and OnKill keep the actions that were added before, and run them first.
    Tween& OnBegin(std::function<void()> action);   // runs after the delay, before the first change
    Tween& OnUpdate(std::function<void()> action);  // runs after each change, and replaces the action before
    Tween& OnEnd(std::function<void()> action);
    Tween& OnKill(std::function<void()> action);  // runs if Kill ends the tween while its target still exists

    bool IsRunning() const;
    static bool IsAnyRunningOn(const Referable& target);  // looks at the same tweens as KillAllOf
    void Pause(bool paused = true);
    // Complete jumps to the end and runs the actions of OnEnd. Kill does neither.
    void Complete();
    void Kill();
    // The tweens of a scene object include those of its components.
    static void CompleteAllOf(const Referable& target);
    static void KillAllOf(const Referable& target);
    static void KillAllBelow(const SceneObject& top);  // includes the tweens of `top`
    static void CompleteAll();
    static void KillAll();

    static void Advance();  // called by the frame loop once a frame

    struct State;

private:
    friend class Sequence;
    explicit Tween(std::shared_ptr<State> state) : state(std::move(state)) {}

    static float Mix(float a, float b, float t) { return LerpUnclamped(a, b, t); }
    static Vec2 Mix(Vec2 a, Vec2 b, float t) { return a + (b - a) * t; }
    static Vec3 Mix(Vec3 a, Vec3 b, float t) { return LerpUnclamped(a, b, t); }
    static Colour Mix(const Colour& a, const Colour& b, float t) { return a * (1 - t) + b * t; }
    static Rotation Mix(const Rotation& a, const Rotation& b, float t) { return Slerp(a, b, t); }
    static double Mix(double a, double b, float t) { return a + (b - a) * t; }

    std::shared_ptr<State> state;
};

// Plays several tweens one after the other, or at the same time. A tween without an end plays only one round.
class Sequence {
public:
    explicit Sequence(const Referable& target) : target(&target) {}
    Sequence& Append(Tween tween);                 // starts when all tweens added before have ended
    Sequence& Join(Tween tween);                   // starts together with what was last appended
    Sequence& Insert(float seconds, Tween tween);  // starts `seconds` after the start of the sequence
    Sequence& AppendWait(float seconds);
    Sequence& AppendCall(std::function<void()> action);
    // Starts the sequence. The returned tween stands for the whole, and can be looped or completed as usual.
    Tween Play(bool unscaled = false);

private:
    struct Part {
        float start, end;  // seconds from the start of the sequence
        std::shared_ptr<Tween::State> tween;

        // Both move the part to its state at a time of the sequence: GoOnTo to a later one, GoBackTo to an
        // earlier one.
        void GoOnTo(float time) const;
        void GoBackTo(float time) const;
    };
    Ref<const Referable> target;
    std::vector<Part> parts;
    float lastStart = 0;  // when the tween or wait that was last appended starts
    float end = 0;        // when all parts have ended
};

}  // namespace engine
