#include "engine/animation/animator.h"

#include "engine/animation/controller.h"
#include "engine/animation/state_behaviour.h"
#include "engine/data/files.h"
#include "engine/data/resources.h"
#include "engine/test/game.h"

using engine::Animator, engine::Clip, engine::Controller, engine::Ref, engine::SceneObject, engine::Time,
    engine::Vec3;

namespace {

std::string events;

class Listener : public engine::Component {
    DESCRIBED(Component)
public:
    void OnClip(int number) { events += std::to_string(number) + " "; }
    void SwitchOff() { Object().SetActive(false); }
};
DESCRIBE(Listener, OnClip, SwitchOff)

// Writes down its calls, with the clips that lead into the state.
class Witness : public engine::StateBehaviour {
    DESCRIBED(StateBehaviour)
    void OnEnter(Animator& animator) override {
        events += name + "+";
        for (const Ref<Clip>& clip : animator.NextClips()) events += clip->Name();
        events += " ";
    }
    void OnFrame(Animator&, float progress) override {
        if (progress >= late && !std::exchange(wasLate, true)) events += name + "late ";
    }
    void OnExit(Animator&) override { events += name + "- "; }

    std::string name = "?";
    float late = 1;
    bool wasLate = false;
};
DESCRIBE(Witness, name, late)

class AnimatorTest : public testing::Test {
protected:
    AnimatorTest() {
        Write("Wave", R"({"length": 1, "loop": true, "at": [0, 0.5], "travel": 2,
                          "turn": {"Arm": [0, 90]}, "events": [{"at": 0.25, "call": "OnClip", "with": 1}]})");
        Write("Jump", R"({"length": 0.5, "at": [0, 0.5, 1], "move": {"Body": [0, 1, 0]}, "travel": [0, 1, 3],
                          "events": [{"at": 0, "call": "OnClip", "with": 2}, {"at": 0.9, "call": "OnClip", "with": 3}]})");
        Write("Still", R"({"turn": {"Arm": 30, "Head": [[0, 45, 0]]}})");
        Write("Nod", R"({"turn": {"Head": 20, "Arm": 20}})");
        Write("Figure", R"({
            "parameters": {"floats": {"Speed": 1}, "ints": {"Kind": 0}, "bools": {"IsDown": false, "IsWaving": false},
                           "triggers": ["Jump"]},
            "layers": {
                "Body": {
                    "states": {
                        "Idle": {"clip": "Still", "tag": "Rest", "behaviours": {"Witness": {"name": "idle"}}},
                        "Wave": {"clip": "Wave", "speedBy": "Speed", "behaviours": {"Witness": {"name": "wave"}}},
                        "Jump": {"clip": "Jump"},
                        "Down": {},
                        "Mix": {"blend": "Speed", "clips": [{"at": 0, "clip": "Still"}, {"at": 2, "clip": "Wave"}]}
                    },
                    "transitions": [
                        {"to": "Down", "when": "IsDown"},
                        {"to": "Jump", "when": "Jump and !IsDown", "fade": 0.1},
                        {"from": "Idle", "to": "Wave", "when": "IsWaving and Kind == 0", "fade": 0.2},
                        {"from": "Wave", "to": "Idle", "when": "!IsWaving"},
                        {"from": "Jump", "to": "Idle", "at": 1, "fade": 0.1}
                    ]
                },
                "Head": {"weight": 0, "bones": ["Neck"], "states": {"Nod": {"clip": "Nod"}}}
            }})");
        engine::Resources::SetRoot(folder.Path());
        events.clear();

        figure = game.FromJson(R"({"Animator": {"controller": "Test/Figure"}, "Listener": {}, "children": [
            {"name": "Body", "at": [0, 1, 0], "children": [
                {"name": "Arm", "turn": [0, 0, 90]}, {"name": "Neck", "children": [{"name": "Head"}]}]}]})");
        animator = figure->Get<Animator>();
    }

    void Write(const std::string& name, std::string_view json) {
        engine::WriteFile(folder.Path() + "/Test/" + name + ".json", json);
    }
    float Pitch(const char* bone) const { return figure->Find(bone)->LocalAngles().x; }

    engine::TemporaryFolder folder;
    engine::test::Game game;
    Ref<SceneObject> figure;
    Ref<Animator> animator;
};

}  // namespace

TEST_F(AnimatorTest, GoesItsWayByParametersAndTellsTheBehaviours) {
    game.Frame();
    EXPECT_EQ(animator->State().name, "Idle");
    EXPECT_EQ(animator->State().tag, "Rest");
    EXPECT_EQ(events, "idle+ ");

    animator->SetBool("IsWaving", true);
    game.Frame();
    EXPECT_TRUE(animator->IsFading());
    EXPECT_EQ(animator->NextState().name, "Wave");
    game.Run(0.25f);
    EXPECT_FALSE(animator->IsFading());
    EXPECT_EQ(animator->State().name, "Wave");
    EXPECT_EQ(events, "idle+ wave+Wave idle- 1 ");

    animator->SetBool("IsWaving", false);
    game.Run(0.1f);
    EXPECT_EQ(events, "idle+ wave+Wave idle- 1 idle+Still wave- ");
}
