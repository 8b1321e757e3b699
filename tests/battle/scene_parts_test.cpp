/*
 * Builds small scenes from JSON, lets frames pass and checks what the parts on them did, from
 * timed removal and triggers to wires and moved objects. In the JSON a key such as
 * "DestroyRealTime" adds that component to the object and the values under it fill its fields.
 * Most effects show only after a frame or a longer run, so each check depends on the time spent
 * before it. The trigger test counts its calls in a global that it resets first.
 */
#include "battle/parts/child_anim_event_listener.h"
#include "battle/parts/child_collision.h"
#include "core/gradient_hdr.h"
#include "engine/test/game.h"
#include "game/d_system.h"
#include "unused/battle/scenery/electric_pole_wires.h"

using engine::Colour, engine::Ref, engine::SceneObject, engine::Vec3;
using engine::test::Game;

namespace {

// Holds two counts in one number: an opening by the ball adds 1 and a closing adds 100, so 101
// means one of each.
int doorsOpened = 0;
class DoorProbe : public engine::Component {
    DESCRIBED(Component)
public:
    void Open(std::string by) { doorsOpened += by == "Ball"; }
    void Close() { doorsOpened += 100; }
};
// Open and Close are listed by name because the listener in the JSON refers to them by name.
DESCRIBE(DoorProbe, Open, Close)

TEST(BattleParts, ThingsGoAwayInTime) {
    Game game;
    const auto system = game.Add<Orvale::DSystem>();
    const auto at = [&](const char* json) { return game.FromJson(json); };
    const auto now = at(R"({"AutoDestroyObj": {"time": 0}})"),
               soon = at(R"({"AutoDestroyObj": {"time": 1}})"),
               timed = at(R"({"DestroyRealTime": {"t": 1}})"), late = at(R"({"DestroyOnEndBattle": {}})"),
               hidden = at(R"({"DestroyOnEndBattle": {}})");
    game.Frame();
    EXPECT_FALSE(now);
    hidden->SetActive(false);
    // Done only after the first frame. The timer goes on although its object is switched off, and
    // the object still goes after its second.
    timed->SetActive(false);
    game.Run(0.9f);
    // Together with the frame above this is still under one second; the 0.2 that follows takes it
    // past.
    EXPECT_TRUE(soon && timed && late);
    game.Run(0.2f);
    EXPECT_FALSE(soon || timed);
    system->gameCurState = Orvale::GameState::GAME_STATE_MAP;
    game.Frame();
    EXPECT_FALSE(late);
    // While switched off, this one doesn't notice that the battle is over. It goes in the first
    // frame after it is switched on again.
    EXPECT_TRUE(hidden);
    hidden->SetActive(true);
    game.Frame();
    EXPECT_FALSE(hidden);
}

TEST(BattleParts, OwnersHearWhatTheirPartsMeet) {
    Game game;
    doorsOpened = 0;
    const auto door =
        game.FromJson(R"({"BoxCollider": {"trigger": true}, "DoorProbe": {}, "ChildCollision": {},
        "ColliderEventListener": {"onTriggerEnter": "Open", "onTriggerExit": "Close"}})");
    int met = 0;
    door->Get<Orvale::ChildCollision>()->onTrigger = [&](engine::Collider&) { ++met; };
    // Ball and door both lie at the origin, so they touch from the start. The name matters, since
    // Open counts only "Ball".
    const auto ball = game.FromJson(R"({"SphereCollider": {}, "RigidBody": {"kinematic": true}})", "Ball");
    game.Run(0.1f);
    EXPECT_EQ(met, 1);
    EXPECT_EQ(doorsOpened, 1);
    // Far enough to leave the trigger, which adds the 100 for Close.
    ball->SetPosition({9, 0, 0});
    game.Run(0.1f);
    EXPECT_EQ(doorsOpened, 101);

    const auto model = game.Add<Orvale::ChildAnimEventListener>();
    // With no listener set the call must simply do nothing.
    model->CallTrigger("nobody listens");
    std::string heard;
    model->AnimTrigger = [&](const std::string& param) { heard = param; };
    // Calls the method by its name, and the parameter must reach the listener unchanged.
    model->Object().Call("CallTrigger", "Step");
    EXPECT_EQ(heard, "Step");
}

TEST(Scenery, WiresSagBetweenPoles) {
    Game game;
    const char* poles = R"({"children": [
        {"name": "A", "ElectricPoleWires": {"startPoints": ["Top"], "otherPole": "../B", "lineRenderer": ["Top"]},
         "children": [{"name": "Top", "at": [0, 5, 0], "Line": {}}]},
        {"name": "B", "at": [10, 0, 0], "ElectricPoleWires": {"startPoints": ["Top"], "drawWires": false},
         "children": [{"name": "Top", "at": [0, 5, 0], "Line": {}}]},
        {"name": "Torn", "ElectricPoleWires": {"hangingWire": true, "startPoints": ["Top"], "lineRenderer": ["Top"],
                                               "otherPole": "../B"},
         "children": [{"name": "Top", "at": [0, 5, 0], "Line": {}}]}]})";
    const auto street = game.FromJson(poles);
    game.Frame();
    const auto& wire = street->Find<engine::Line>("A/Top")->Points();
    // Six points make five equal parts of 2 along the 10 between the poles, so point 3 lies at x
    // 6.
    ASSERT_EQ(wire.size(), 6u);
    EXPECT_EQ(wire[0], Vec3(0, 5, 0));
    EXPECT_EQ(wire[5], Vec3(10, 5, 0));
    // The wire hangs evenly, so points 1 and 4 share a height, as do 2 and 3. The allowed ranges,
    // about 4.5 to 4.6 and 4.3 to 4.4, don't overlap, so the middle must hang lower.
    for (const int i : {1, 4}) EXPECT_NEAR(wire[i].y, 4.55f, 0.051f);
    for (const int i : {2, 3}) EXPECT_NEAR(wire[i].y, 4.35f, 0.051f);
    EXPECT_NEAR(wire[3].x, 6, 0.001f);
    // A hanging wire draws no line to the other pole, even though one is named.
    EXPECT_TRUE(street->Find<engine::Line>("Torn/Top")->Points().empty());
}

TEST(Scenery, ObjectsMoveWithAPartOfTheOffset) {
    Game game;
    // The share of the offset is held between 0 and 1: 0.5 of 4 gives 2, while 3 gives 4 and -1
    // gives 0. It is text because it is pasted into the JSON.
    for (const auto& [part, height] : {std::pair("0.5", 2.0f), {"3", 4.0f}, {"-1", 0.0f}}) {
        const auto lift = game.FromJson(std::string(R"({"MoveObjects": {"objectsToMove": ["Box", null],
            "offset": [0, 4, 0], "offsetTime": )") +
                                        part + R"(}, "children": [{"name": "Box"}]})");
        game.Frame();
        EXPECT_EQ(lift->Find("Box")->LocalPosition().y, height);
    }
    const auto follower = game.FromJson(
        R"({"children": [{"name": "Dog", "FollowTarget": {"Target": "../Man"}}, {"name": "Man", "at": [1, 2, 3]}]})");
    game.Run(0.1f);
    EXPECT_EQ(follower->Find("Dog")->Position(), Vec3(1, 2, 3));
}

TEST(Scenery, BrightGradientsGoRound) {
    const Orvale::GradientHDR glow{{Colour::Black(), Colour::White()}, 2};
    EXPECT_EQ(glow.Evaluate(1.25f), glow.Evaluate(0.25f));
    EXPECT_EQ(glow.Evaluate(-0.75f), glow.Evaluate(0.25f));
    // A full round is the start again, so 1 gives black and not white. The brightness of 2
    // multiplies the alpha too.
    EXPECT_EQ(glow.Evaluate(1), Colour(0, 0, 0, 2));
}

}  // namespace
