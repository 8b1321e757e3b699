/*
 * Runs small scenes frame by frame and checks what happens to objects, references and pooled
 * copies while they are created, switched, moved and destroyed. Many tests read the diary, a text
 * into which Diarist components write their hooks, so that the order and number of calls can be
 * compared at once. User and Meddler take what they do from a function that the test hands them.
 * What Meddler is told is static and the root of the resources is shared too, so the tests that
 * change these set them back at the end.
 */
#include <filesystem>
#include <functional>
#include <map>
#include <set>

#include "engine/animation/clip_player.h"
#include "engine/core/timer.h"
#include "engine/core/tween.h"
#include "engine/data/resources.h"
#include "engine/scene/spawn_pool.h"
#include "engine/test/game.h"

using engine::Component, engine::Ref, engine::Rotation, engine::SceneObject, engine::Vec3;
using engine::test::Game;

namespace {

// Shared by all Diarists, also those in tests that never read it. Life therefore empties it before
// each of its tests.
std::string diary;

// Writes each of its hooks into the diary.
class Diarist : public Component {
    DESCRIBED(Component)
public:
    bool switchesOff = false;
    // Stands before each entry. A test that changes it after Add() changes only the later entries,
    // as create and enable are already written by then.
    std::string letter = "a";
    // A single reference and, below, references within a map: a clone has to turn both to its own
    // parts.
    Ref<Diarist> friendOfMine;
    std::map<std::string, Ref<Diarist>> neighbours;

protected:
    void Write(const char* what) { diary += letter + what + " "; }
    void OnCreate() override {
        Write("create");
        // Works only because the fields are filled from the template before OnCreate runs.
        if (switchesOff) Object().SetActive(false);
    }
    void OnEnable() override { Write("enable"); }
    void OnSceneStart() override { Write("start"); }
    void OnFrame() override { Write("frame"); }
    void OnPhysicsStep() override { Write("physics"); }
    void OnLateFrame() override { Write("late"); }
    void OnDisable() override { Write("disable"); }
    void OnDestroy() override { Write("destroy"); }
};
DESCRIBE(Diarist, switchesOff, letter, friendOfMine, neighbours)

class Thrower : public Component {
    DESCRIBED(Component)
    void OnFrame() override { throw engine::Error("I fail"); }
};
DESCRIBE(Thrower)

class Late : public Diarist {
    DESCRIBED(Diarist)
    static constexpr int kFrameOrder = 10;
};
DESCRIBE(Late)

class Adopter : public Component {
    // Sets its first child free in the middle of its own destruction, so its object needs to have
    // a child.
    DESCRIBED(Component)
    void OnDestroy() override { Object().Child(0).SetParent(nullptr); }
};
DESCRIBE(Adopter)

class User : public Component {
    DESCRIBED(Component)
public:
    Ref<Diarist> other;
    std::vector<Ref<Diarist>> others;
    // Has to be set before the first frame, as calling an empty function throws.
    std::function<void(User&)> use;
    void OnFrame() override { use(*this); }
};
DESCRIBE(User, other, others)

// Does something to its tree in one of its hooks.
class Meddler : public Component {
    DESCRIBED(Component)
public:
    // Static, because objects read from JSON have their first hooks called before a test can get
    // hold of them. All Meddlers share it, and an empty text stands for no hook.
    static inline std::string when;
    static inline std::function<void(Meddler&)> meddle;

private:
    void Do(const char* hook) {
        if (when == hook) meddle(*this);
    }
    void OnCreate() override { Do("create"); }
    void OnEnable() override { Do("enable"); }
    void OnDisable() override { Do("disable"); }
    void OnDestroy() override { Do("destroy"); }
};
DESCRIBE(Meddler)

struct Life : testing::Test {
    Life() { diary.clear(); }
    // Also empties the diary, so each check sees only what was written since the last one.
    std::string Diary() { return std::exchange(diary, {}); }
};

}  // namespace

TEST_F(Life, WhatComesDuringAFrameHasItsLateFrame) {
    Game game;
    const auto maker = game.Add<User>();
    maker->use = [&](User& user) {
        game.Add<Diarist>();
        // Otherwise it would add one more Diarist in each frame.
        user.SetEnabled(false);
    };
    game.Frame();
    // The newcomer gets its start and late hooks in the frame that made it, but no frame hook.
    EXPECT_EQ(Diary(), "acreate aenable astart alate ");
}

TEST_F(Life, HooksComeInTheirOrder) {
    Game game;
    const auto a = game.Add<Diarist>();
    // Create and enable come within Add() itself; start waits for the first frame.
    EXPECT_EQ(Diary(), "acreate aenable ");
    game.Frame();
    EXPECT_EQ(Diary(), "astart aframe alate ");
    game.Frame();
    // The first frame had no physics step before it, the second has one.
    EXPECT_EQ(Diary(), "aphysics aframe alate ");
    a->Object().SetActive(false);
    game.Frame();
    a->Object().SetActive(true);
    // The frame between the two switches wrote nothing.
    EXPECT_EQ(Diary(), "adisable aenable ");
    a->Object().Destroy();
    // Destroy() only marks the object. It lives through one more frame, up to its late hook, and
    // then gets disable and destroy.
    EXPECT_TRUE(a);
    game.Frame();
    EXPECT_FALSE(a);
    EXPECT_TRUE(Diary().ends_with("alate adisable adestroy "));
}

TEST_F(Life, AComponentMaySwitchItsObjectOffWhileItIsCreated) {
    Game game;
    const auto object = game.FromJson(R"({"Diarist": {"switchesOff": true}})");
    game.Run(0.1f);
    // Switched off in its first hook, it gets neither enable nor start. Switching it on later
    // brings the enable, but no second create.
    EXPECT_EQ(Diary(), "acreate ");
    object->SetActive(true);
    EXPECT_EQ(Diary(), "aenable ");
}

TEST_F(Life, FramesRunInTheOrderOfCreationUnlessATypeStatesItsOwn) {
    Game game;
    // Made first but run second, since its kFrameOrder of 10 puts it behind a type that states
    // none.
    const auto late = game.Add<Late>();
    const auto early = game.Add<Diarist>();
    late->letter = "b";
    game.Frame();
    EXPECT_NE(Diary().find("aframe bframe"), std::string::npos);
}

TEST_F(Life, AnErrorInOneHookLetsTheFrameGoOn) {
    Game game;
    game.Add<Thrower>("Bad");
    game.Add<Diarist>();
    // The report names the object, the type and the message. The Diarist comes after the Thrower,
    // so its frame hook shows that the frame went on.
    game.ExpectError("Bad (Thrower): I fail");
    game.Frame();
    EXPECT_NE(Diary().find("aframe"), std::string::npos);
}

TEST_F(Life, ADestroyedObjectReadsAsAbsentButKeepsItsPlaceInASet) {
    Game game;
    const auto a = game.Add<Diarist>(), b = game.Add<Diarist>();
    // The set's order must not depend on whether an object still lives, or a destroyed one could
    // be neither found nor erased.
    std::set<Ref<Diarist>> both{a, b};
    a->Object().DestroyNow();
    EXPECT_FALSE(a);
    EXPECT_EQ(both.count(a), 1u);
    EXPECT_EQ(both.erase(a), 1u);
    EXPECT_EQ(*both.begin(), b);
}

TEST_F(Life, AChildThatMovesAwayWhileItsParentIsDestroyedLivesOn) {
    Game game;
    const auto parent = game.FromJson(R"({"Adopter": {}, "children": [{"name": "Child", "Diarist": {}}]})");
    const auto child = parent->Find("Child");
    parent->DestroyNow();
    // Adopter took the child out while the parent was going, so the destruction must not reach it.
    ASSERT_TRUE(child);
    EXPECT_TRUE(child->IsActive());
}

TEST_F(Life, NothingCanGoBelowADestroyedObject) {
    Game game;
    const auto child = game.Add<Diarist>();
    const auto parent = SceneObject::Create("Parent");
    // The Ref reads as absent after the next line, so only a plain reference still leads to the
    // object.
    SceneObject& itself = *parent;  // as its own code goes on after the call
    itself.DestroyNow();
    EXPECT_THROW(child->Object().SetParent(&itself), engine::Error);
    game.Run(0.1f);
    // The refused call has left the child as it was.
    EXPECT_TRUE(child->IsActive());
}

// Whatever a hook does, those beside it get all of theirs, once.
TEST_F(Life, AHookMayRearrangeTheTree) {
    // In each case the Diarist beside the Meddlers must get its four hooks once, in order,
    // whatever they do to themselves, their place or their parent.
    const struct {
        const char* when;
        std::function<void(Meddler&)> meddle;
    } cases[] = {
        {"create", [](Meddler& m) { m.DestroyNow(); }},
        {"enable", [](Meddler& m) { m.Object().SetPlaceAmongSiblings(9); }},
        {"disable", [](Meddler& m) { m.Object().SetParent(nullptr); }},
        {"disable", [](Meddler& m) { m.Object().Parent()->SetActive(true); }},
        {"destroy", [](Meddler& m) { m.Object().Parent()->DestroyNow(); }},
    };
    for (const auto& [when, meddle] : cases) {
        Game game;
        // Set before the tree is read, as create and enable already run while it is.
        Meddler::when = when;
        Meddler::meddle = meddle;
        const auto parent = game.FromJson(
            R"({"children": [{"Meddler": {}, "children": [{"Meddler": {}}]}, {"Diarist": {}}]})");
        parent->SetActive(false);
        // The tree is already switched off, so this must not bring a second disable.
        parent->DestroyNow();
        EXPECT_EQ(Diary(), "acreate aenable adisable adestroy ") << when;
    }
    Meddler::when = "";
}

TEST_F(Life, AnAbsentReferenceIsReportedOnceWithItsField) {
    Game game;
    const auto user = game.Add<User>("Someone");
    // Three absent references, of which the second is used below.
    user->others.resize(3);
    user->use = [](User& u) { u.other->letter = "x"; };
    game.ExpectError("User.other is absent, on Someone");
    // Awaited once, although the mistake is repeated in each frame of the 0.2 s.
    game.Run(0.2f);
    user->use = [](User& u) { u.others[1]->letter = "x"; };
    game.ExpectError("User.others is absent, on Someone");
    game.Run(0.2f);
    user->use = [](User& u) { u.Find("Hat")->SetActive(false); };
    // What Find() returns belongs to no field, so the report names the user and the type that was
    // sought.
    game.ExpectError("Someone (User): a SceneObject is absent");
    game.Run(0.2f);
}

TEST(Tree, PlacementsFollowTheirParents) {
    Game game;
    const auto parent = SceneObject::Create("Parent");
    const auto child = SceneObject::Create("Child", parent.Get());
    parent->SetPlace({1, 2, 3}, Rotation::Euler(0, 90, 0));
    parent->SetLocalScale({2, 2, 2});
    child->SetLocalPosition({0, 0, 1});
    // The local (0, 0, 1) is doubled to (0, 0, 2), turned by 90 degrees about y to (2, 0, 0) and
    // moved by (1, 2, 3), which makes (3, 2, 3).
    EXPECT_EQ(child->Position(), Vec3(3, 2, 3));
    child->SetParent(nullptr);
    EXPECT_EQ(child->Position(), Vec3(3, 2, 3));
    // Keeps the numbers instead of the place: the child moves, but its local position is still (3,
    // 2, 3). Without this argument, as above, it stays where it is in the world.
    child->SetParent(parent.Get(), SceneObject::Keep::Local);
    EXPECT_EQ(child->LocalPosition(), Vec3(3, 2, 3));
}

TEST(Tree, ACloneRefersToItsOwnParts) {
    Game game;
    const auto original = game.FromJson(
        R"({"Diarist": {"friendOfMine": "Arm/Hand"},
            "children": [{"name": "Arm", "children": [{"name": "Hand", "Diarist": {"letter": "h"}}]}]})");
    // Filled by code rather than from the template, so the clone has to treat the present values
    // and not only what was read.
    original->Get<Diarist>()->neighbours["left"] = original->Find<Diarist>("Arm/Hand");
    const auto copy = SceneObject::Clone(*original);
    // A reference to a part of the original must become one to the same part of the copy.
    EXPECT_EQ(copy->Get<Diarist>()->friendOfMine, copy->Find<Diarist>("Arm/Hand"));
    EXPECT_EQ(copy->Get<Diarist>()->friendOfMine->letter, "h");
    EXPECT_NE(copy->Get<Diarist>()->friendOfMine, original->Get<Diarist>()->friendOfMine);
    EXPECT_EQ(copy->Get<Diarist>()->neighbours["left"], copy->Find<Diarist>("Arm/Hand"));
}

TEST(Tree, ChildrenMayShareAName) {
    Game game;
    const auto object =
        game.FromJson(R"({"children": [{"name": "Star", "at": 1}, {"name": "Star", "at": 2}]})");
    ASSERT_EQ(object->ChildCount(), 2);
    // The second is not lost or merged with the first, and a single number stands for all three
    // axes.
    EXPECT_EQ(object->Child(1).Position(), Vec3(2, 2, 2));
}

TEST(Tree, WhatIsWrongInATemplateIsNamedAndTheRestIsRead) {
    Game game;
    // Announced before the reading, which reports them. Each gives the path to the object,
    // beginning with the name passed to FromJson, and then the part that is wrong.
    game.ExpectError("Thing: Diarist.nose: there is no such field");
    game.ExpectError("Thing: Meddler: the value is not an object");
    game.ExpectError("Thing/Hat: Cylinder: there is no type called Cylinder");
    const auto object = game.FromJson(
        R"({"Meddler": 5, "Diarist": {"nose": 1, "letter": "q"},
            "children": [{"name": "Hat", "Cylinder": {}}]})",
        "Thing");
    // The unknown field beside it did not stop this one from being read.
    EXPECT_EQ(object->Get<Diarist>()->letter, "q");
}

// So whatever is drawn from an object's number looks the same in each run.
TEST(Tree, ObjectsAreNumberedAnewInEachRun) {
    const auto lastNumber = [] {
        // Ends with the lambda, so the second call is a run of its own that takes the same steps.
        Game game;
        game.Spawn("Prefab/Test/Thing");
        game.Frame();
        return game.Add<Diarist>()->Id();
    };
    const std::uint64_t first = lastNumber();
    EXPECT_EQ(lastNumber(), first);
}

TEST(Pool, AnOldTimerLeavesACopyToItsNewUser) {
    Game game;
    auto& pool = engine::SpawnPool::Named("Things");
    const engine::TemplateRef thing = engine::Template::Named("Prefab/Test/Thing");
    // Its timer is due at 1.0 s, but the copy goes back by hand at 0.5 s and at once to a new
    // user. At 1.5 s the old timer must not have taken it away.
    const auto first = pool.SpawnFor(1.0f, thing, {1, 0, 0});
    game.Run(0.5f);
    pool.GiveBack(*first);
    const auto second = pool.Spawn(thing, {2, 0, 0});
    EXPECT_EQ(first, second);
    game.Run(1.0f);
    EXPECT_TRUE(pool.IsSpawned(*second));
    EXPECT_EQ(game.CountActive("Prefab/Test/Thing"), 1);
    // A timer of the present user does take the copy back.
    pool.GiveBackAfter(0.5f, *second);
    game.Run(0.6f);
    EXPECT_FALSE(second->IsActive());
}

// A component may see to its own return when it is switched on.
TEST(Pool, HooksFindTheirObjectSpawnedAlsoTheFirstTime) {
    const engine::TemporaryFolder assets;
    engine::WriteFile(assets.Path() + "/Meddler.json", R"({"Meddler": {}})");
    engine::Resources::SetRoot(assets.Path());
    Game game;
    auto& pool = engine::SpawnPool::Named("Things");
    const engine::TemplateRef thing = engine::Template::Named("Meddler");
    Meddler::when = "enable";
    // Called from within Spawn(), so the pool must count the object as spawned before it switches
    // it on.
    Meddler::meddle = [&](Meddler& m) { pool.GiveBackAfter(0.1f, m.Object()); };
    // The first round makes the copy and the second uses it again, which are two ways for its
    // hooks to be called.
    for (int i = 0; i < 2; ++i) {
        const auto copy = pool.Spawn(thing, {1, 0, 0});
        EXPECT_TRUE(copy->IsActive());
        game.Run(0.15f);
        EXPECT_FALSE(copy->IsActive());
    }
    Meddler::when = "";
    engine::Resources::SetRoot("assets");
}

// What comes back is like a new one, whatever its last user did to it.
TEST(Pool, ACopyComesBackAsItWas) {
    Game game;
    auto& pool = engine::SpawnPool::Named("Things");
    const engine::TemplateRef thing = engine::Template::Named("Prefab/Test/Thing");
    const auto copy = pool.Spawn(thing);
    const auto hand = SceneObject::Create("Hand");
    // The user takes the copy out of the pool's place, moves it and leaves a tween running on its
    // child. None of this may reach the next user.
    copy->SetParent(hand.Get());
    copy->SetPosition({5, 5, 5});
    float moved = 0;
    engine::Tween::Run(copy->Child(0), 1, [&](float t) { moved = t; });
    game.Run(0.1f);
    pool.GiveBack(*copy, engine::SpawnPool::After::StaysActive);
    const float before = moved;
    // Were the copy still below the hand, this would switch it off, and the check for being active
    // would fail.
    hand->SetActive(false);

    EXPECT_EQ(pool.Spawn(thing), copy);
    EXPECT_TRUE(copy->IsActive());
    EXPECT_EQ(copy->Position(), Vec3());
    game.Run(0.5f);
    // The tween of the last use must not go on in the new one.
    EXPECT_EQ(moved, before);
}

TEST(Pool, ACopyThatAClipMovesBeginsAtItsNewPlace) {
    const engine::TemporaryFolder assets;
    engine::WriteFile(assets.Path() + "/Rise.json", R"({"length": 1, "at": [0, 1], "move": {".": [0, 1]}})");
    engine::WriteFile(assets.Path() + "/Smoke.json", R"({"ClipPlayer": {"clips": ["Rise"]}})");
    engine::Resources::SetRoot(assets.Path());
    Game game;
    auto& pool = engine::SpawnPool::Named("Things");
    // In the second round the copy has already been moved by the clip at x = 3. The clip must add
    // to the new place at 8 and not return to the old one.
    for (const float x : {3.0f, 8.0f}) {
        const auto copy = pool.Spawn(engine::Template::Named("Smoke"), {x, 0, 0});
        copy->Get<engine::ClipPlayer>()->Play("Rise");
        game.Run(0.5f);
        EXPECT_EQ(copy->Position().x, x);
        // The clip rises by 1 in a second, so about 0.5 is expected after half of it.
        EXPECT_GT(copy->Position().y, 0.4f);
        pool.GiveBack(*copy);
    }
    engine::Resources::SetRoot("assets");
}

TEST(Pool, ForgetsWhatWasDestroyedAndTakesBackAllTheRest) {
    Game game;
    auto& pool = engine::SpawnPool::Named("Things");
    const engine::TemplateRef thing = engine::Template::Named("Prefab/Test/Thing");
    int steps = 0;
    for (int i = 0; i < 3; ++i) engine::Tween::Run(*pool.Spawn(thing), 1, [&](float) { ++steps; });
    // Destroyed behind the pool's back: it must drop out of the list and not trouble
    // GiveBackAll().
    pool.Spawned().front()->DestroyNow();
    EXPECT_EQ(pool.Spawned().size(), 2u);
    pool.GiveBackAll();
    // Steps taken before the copies went back do not count, only those that would follow.
    steps = 0;
    game.Run(0.1f);
    EXPECT_EQ(steps, 0);
    EXPECT_EQ(game.CountActive("Prefab/Test/Thing"), 0);
}

TEST_F(Life, TheFirstHookAlreadyFindsTheWholeScene) {
    const engine::TemporaryFolder assets;
    std::filesystem::create_directory(assets.Path() + "/Scenes");
    engine::WriteFile(assets.Path() + "/Scenes/Two.json",
                      R"({"children": [{"Meddler": {}, "children": [{"Late": {}}]}, {"Diarist": {}}]})");
    engine::WriteFile(assets.Path() + "/Scenes/Copy.json", R"({"template": "Prefab/Test/Thing"})");
    engine::Resources::SetRoot(assets.Path());
    Game game;
    Meddler::when = "create";
    Meddler::meddle = [](Meddler& m) {
        EXPECT_TRUE(m.Object().GetBelow<Late>());
        // Both are Diarists, as Late derives from it. The Meddler stands first in the file, so all
        // objects must be there before the first create hook runs.
        EXPECT_EQ(engine::FindAll<Diarist>().size(), 2u);
    };
    engine::Scenes::Load("Two");
    Meddler::when = "";
    // A scene that is only a reference to a template is refused.
    EXPECT_THROW(engine::Scenes::Load("Copy"), engine::Error);
    engine::Resources::SetRoot("assets");
}

TEST_F(Life, ARescuedChildKeepsItsRoutinesAndALateOneStillGetsItsLastHook) {
    Game game;
    const auto parent = game.FromJson(R"({"Adopter": {}, "children": [{"Diarist": {}}, {"Meddler": {}}]})");
    const auto rescued = parent->Child(0).Get<Diarist>();
    // Waits for 9 s, far beyond the test, so it ends early only if something stops it.
    const auto routine = rescued->StartRoutine([]() -> engine::Routine<> { co_await engine::Seconds(9); }());
    const auto late = game.FromJson(R"({"Diarist": {"letter": "b"}})");
    Meddler::when = "destroy";
    // Puts a living object below one that is just being destroyed. This is still allowed here, and
    // the newcomer must then be destroyed with its own last hooks.
    Meddler::meddle = [&](Meddler&) { late->SetParent(parent.Get()); };
    // Throws away the entries from creation.
    Diary();
    parent->DestroyNow();
    Meddler::when = "";
    // No entry with "a": the rescued child was neither switched off nor destroyed on its way out.
    EXPECT_EQ(Diary(), "bdisable bdestroy ");
    EXPECT_TRUE(rescued->IsActive() && routine.IsRunning());
}

TEST(Timers, RefuseAPeriodThatWouldNeverLetTheFrameEnd) {
    Game game;
    // So small a period is lost when it is added to the clock, and the timer would be due again at
    // once, without end.
    EXPECT_THROW(engine::Timer::Every(1e-20f, [] {}), engine::Error);
}
