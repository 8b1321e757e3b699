#include "engine/animation/animator.h"

#include "engine/animation/controller.h"
#include "engine/animation/state_behaviour.h"
#include "engine/data/files.h"
#include "engine/data/resources.h"
#include "engine/test/game.h"

using engine::Animator, engine::Clip, engine::Controller, engine::Ref, engine::Rotation, engine::SceneObject,
    engine::Time, engine::Vec3;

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
                        {"from": ["Idle"], "to": "Wave", "when": "IsWaving and Kind == 0", "fade": 0.2},
                        {"from": ["Wave"], "to": "Idle", "when": "!IsWaving"},
                        {"from": ["Jump"], "to": "Idle", "at": 1, "fade": 0.1}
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

    animator->SetBool("IsWaving", true);
    game.Frame();
    EXPECT_EQ(animator->State().name, "Idle");
    EXPECT_EQ(animator->NextState().name, "Wave");
    game.Run(0.25f);
    EXPECT_FALSE(animator->IsFading());
    EXPECT_EQ(animator->State().name, "Wave");
    EXPECT_EQ(events, "idle+ wave+Wave idle- 1 ");

    animator->SetInt("Kind", 1);
    animator->SetBool("IsWaving", false);
    game.Run(0.1f);
    animator->SetBool("IsWaving", true);
    game.Run(0.1f);
    EXPECT_EQ(animator->State().name, "Idle");  // one of two conditions is not enough
    EXPECT_EQ(events, "idle+ wave+Wave idle- 1 idle+Still wave- ");
}

TEST_F(AnimatorTest, PosesBonesFromTheirPlacesAtRest) {
    game.Frame();
    EXPECT_EQ(figure->Find("Body/Arm")->LocalTurn(), Rotation::Euler(0, 0, 90) * Rotation::Euler(30, 0, 0));
    EXPECT_EQ(figure->Find("Body/Neck/Head")->LocalTurn(), Rotation::Euler(0, 45, 0));

    animator->Play("Jump", 0.5f);
    game.Frame();
    EXPECT_NEAR(figure->Find("Body")->LocalPosition().y, 2, 0.02f);
    EXPECT_EQ(figure->Find("Body/Neck/Head")->LocalTurn(), Rotation());  // left alone by this clip

    animator->Play("Mix");
    animator->SetFloat("Speed", 0);
    game.Frame();
    const Rotation still = figure->Find("Body/Arm")->LocalTurn();
    animator->SetFloat("Speed", 1);
    game.Frame();
    EXPECT_GT(Angle(figure->Find("Body/Arm")->LocalTurn(), still), 5);
    EXPECT_EQ(animator->Clips().size(), 2u);
}

TEST_F(AnimatorTest, ATriggerStartsAStateAgainButABoolDoesNot) {
    game.Frame();
    animator->SetTrigger("Jump");
    game.Run(0.3f);
    EXPECT_EQ(animator->State().name, "Jump");
    const float before = animator->State().progress;
    animator->SetTrigger("Jump");
    game.Run(0.15f);
    EXPECT_EQ(animator->State().name, "Jump");
    EXPECT_LT(animator->State().progress, before);
    EXPECT_EQ(events, "idle+ 2 idle- 2 ");

    game.Run(0.5f);
    EXPECT_EQ(animator->State().name, "Idle");  // by itself, once the clip has been played
    animator->SetBool("IsDown", true);
    game.Run(0.5f);
    EXPECT_EQ(animator->State().name, "Down");
    EXPECT_GT(animator->State().progress, 0.4f);
}

TEST_F(AnimatorTest, BeginsAnewWhenItsObjectWasSwitchedOff) {
    animator->SetBool("IsWaving", true);
    game.Run(0.5f);
    animator->SetEnabled(false);
    game.Run(0.5f);
    animator->SetEnabled(true);
    game.Frame();
    EXPECT_EQ(animator->State().name, "Wave");
    EXPECT_LT(animator->State().progress, 0.6f);

    figure->SetActive(false);
    game.Run(0.1f);
    figure->SetActive(true);
    game.Frame();
    EXPECT_EQ(animator->State().name, "Idle");
    EXPECT_FALSE(animator->GetBool("IsWaving"));
}

TEST_F(AnimatorTest, StandsStillWithTheTimeUnlessItsTimeIsReal) {
    Time::SetScale(0);
    animator->SetBool("IsWaving", true);
    animator->Play("Wave");
    game.Run(0.5f);
    EXPECT_EQ(animator->State().progress, 0);
    animator->SetRealTime(true);
    animator->SetFloat("Speed", 2);
    game.Run(0.25f);
    EXPECT_NEAR(animator->State().progress, 0.5f, 0.05f);
    EXPECT_FLOAT_EQ(animator->State().length, 0.5f);
    Time::SetScale(1);
}

TEST_F(AnimatorTest, LayersCoverTheirPartOfTheFigure) {
    animator->SetLayerWeight(animator->LayerNamed("Head"), 1);
    game.Frame();
    EXPECT_EQ(figure->Find("Body/Neck/Head")->LocalTurn(), Rotation::Euler(20, 0, 0));
    EXPECT_EQ(figure->Find("Body/Arm")->LocalTurn(), Rotation::Euler(0, 0, 90) * Rotation::Euler(30, 0, 0));
}

TEST_F(AnimatorTest, TakesItsObjectAlongTheWayOfTheClip) {
    figure->SetPlace({5, 0, 0}, Rotation::Euler(0, 90, 0));
    animator->SetMovesObject(true);
    animator->SetBool("IsWaving", true);
    animator->Play("Wave");
    game.Frame();
    game.Run(1.5f);
    EXPECT_LT(Distance(figure->Position(), {8, 0, 0}), 0.05f);

    float handed = 0;
    animator->HandWayTo([&](Vec3 way) { handed += way.x; });
    game.Run(1);
    EXPECT_NEAR(handed, 2, 0.05f);
    EXPECT_LT(Distance(figure->Position(), {8, 0, 0}), 0.05f);
}

TEST_F(AnimatorTest, IgnoresWhatItsControllerLacks) {
    animator->SetBool("IsFlying", true);
    animator->SetFloat("Kind", 3);  // an int
    EXPECT_FALSE(animator->GetBool("IsFlying"));
    EXPECT_EQ(animator->GetInt("Kind"), 0);
    EXPECT_FALSE(animator->HasParameter("IsFlying"));
    animator->Play("Fly");
    game.Frame();
    EXPECT_EQ(animator->State().name, "Idle");
    EXPECT_THROW(animator->State(2), engine::Error);

    animator->SetController(nullptr);
    animator->BeginAnew();
    game.Frame();
    EXPECT_FALSE(animator->HasState("Idle"));
}

TEST_F(AnimatorTest, AControllerThatIsLikeAnotherAddsStatesAndItsTransitionsComeFirst) {
    Write("Sulky", R"({"like": "Test/Figure", "parameters": {"bools": {"IsSulking": true}},
        "layers": {"Body": {"states": {"Sulk": {"clip": "Nod"}},
                            "transitions": [{"from": ["Idle"], "to": "Sulk", "when": "IsWaving and IsSulking"}]}}})");
    engine::Resources::SetRoot(folder.Path());
    for (const bool sulks : {true, false}) {
        animator->SetController(engine::Assets::Load<Controller>("Test/Sulky"));
        animator->BeginAnew();
        animator->SetBool("IsSulking", sulks);
        animator->SetBool("IsWaving", true);
        game.Run(1);
        EXPECT_TRUE(animator->State().name == engine::NameHash(sulks ? "Sulk" : "Wave")) << sulks;
    }
}

TEST_F(AnimatorTest, AnOverrideControllerPlaysOtherClipsInTheSameStates) {
    Write("Other", R"({"base": "Test/Figure", "clips": {"Still": "Nod"}})");
    engine::Resources::SetRoot(folder.Path());
    const Ref<Controller> other = engine::Assets::Load<Controller>("Test/Other");
    EXPECT_EQ(other->Base()->Path(), "Test/Figure");
    animator->SetController(other);
    game.Frame();
    EXPECT_EQ(figure->Find("Body/Neck/Head")->LocalTurn(), Rotation::Euler(20, 0, 0));

    const Ref<Controller> own = Controller::OverrideOf(other);
    animator->SetController(own);
    game.Frame();
    own->ReplaceClip("Still", engine::Assets::Load<Clip>("Test/Still"));
    game.Frame();
    EXPECT_EQ(figure->Find("Body/Neck/Head")->LocalTurn(), Rotation::Euler(0, 45, 0));
    EXPECT_EQ(other->FindClip("Still")->Name(), "Nod");
}

TEST_F(AnimatorTest, AClipEventMaySwitchTheFigureOff) {
    engine::Assets::Load<Clip>("Test/Wave")->AddEvent({0.25f, "SwitchOff"});
    animator->SetBool("IsWaving", true);
    animator->Play("Wave");
    game.Run(0.5f);
    EXPECT_FALSE(figure->IsActive());
    EXPECT_EQ(events, "wave+ 1 ");
}

TEST_F(AnimatorTest, SaysWhatIsWrongInAFile) {
    Write("Bad1", R"({"at": [0, 0.5], "turn": {"Arm": [1, 2, 3]}})");
    Write("Bad2", R"({"layers": {"Body": {"states": {"Idle": {"clip": "Still"}},
                                          "transitions": [{"to": "Idle", "when": "!IsGone"}]}}})");
    engine::Resources::SetRoot(folder.Path());
    game.ExpectError("Test/Bad1: Arm: there are 3 keys for the 2 times in \"at\"");
    game.ExpectError("Test/Bad2: layer Body: transition to Idle: there is no parameter \"IsGone\"");
    EXPECT_FALSE(engine::Assets::Load<Clip>("Test/Bad1"));
    EXPECT_FALSE(engine::Assets::Load<Controller>("Test/Bad2"));
}
