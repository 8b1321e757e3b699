/*
 * Checks how shots find what they meet and, beside that, skill rolls, delayed actions, pools,
 * scene helpers and animator parameters. The shot tests set up objects along the z axis, let one
 * DUtil call gather the colliders on a line, and pass that list to a second call that turns it
 * into bullet hits. Zombies answer through TargetZombie, which asks a real FastCollider on the
 * head. Each test has a Game of its own, from the fixture or as its first local, and that Game
 * must exist before objects are created.
 */
#include "battle/gun_hits.h"
#include "battle/skill_rolls.h"
#include "core/animator_parameter_extensions.h"
#include "core/util/skill_values.h"
#include "core/verify_animator_parameter.h"
#include "debug/cheats/fast_play.h"
#include "effects/destroy_this_timed.h"
#include "engine/animation/controller.h"
#include "engine/physics/collider.h"
#include "engine/render/solids.h"
#include "engine/test/game.h"
#include "game/d_system.h"
#include "game/helpers/scene_tools.h"
#include "terms/d_layer.h"
#include "unused/game/helpers/delayed_action.h"
#include "zombies/gear/equipment_new.h"
#include "zombies/gear/zombie_equipment_new.h"
#include "zombies/zombie_normal_new.h"

namespace Orvale {

using engine::Ref, engine::SceneObject, engine::Vec3;

namespace {

// Reduces the zombie's hit test to the first FastCollider found below its object, so a hit bears
// the name of that part and not of the body.
class TargetZombie final : public ZombieNormalNew {
    DESCRIBED(ZombieNormalNew)

    bool IsBulletHit(Vec3 fromPoint, Vec3 toPoint, float, std::vector<BulletHit>& bulletHits, int, bool,
                     int& penetrateCount, bool&) override {
        Vec3 point;
        const Ref<FastCollider> part = Object().GetBelow<FastCollider>();
        // A miss, or a zombie without a collider, leaves bulletHits and penetrateCount as they
        // were. A hit adds one to both, with the distance measured from the start of the shot.
        if (!part || !part->IsLineSegmentIntersect(fromPoint, toPoint, point)) return false;
        bulletHits.push_back({&part->Object(), point, Distance(fromPoint, point), {}});
        ++penetrateCount;
        return true;
    }
};
DESCRIBE(TargetZombie)

class TargetShield final : public EquipmentNew {
    DESCRIBED(EquipmentNew)
public:
    // Looks at no state, so a shield needs no further set-up to count as live.
    bool IsLive() const override { return true; }
};
DESCRIBE(TargetShield)

class GunHits : public ::testing::Test {
protected:
    // Places the box on the z axis, so that z alone sets the order in which a shot from the origin
    // comes to it.
    Ref<SceneObject> Box(DLayer layer, float z, const char* name = "Box", const char* tag = "") {
        const Ref<SceneObject> object = SceneObject::Create(name);
        object->SetPosition({0, 0, z});
        object->SetLayer(engine::Index(layer));
        object->SetTag(tag);
        object->Add<engine::BoxCollider>();
        return object;
    }
    // The outer object has the box, the layer and the component; the head below it has the
    // FastCollider that IsBulletHit looks for. Both lie in the same place, so a shot along z goes
    // through both.
    Ref<TargetZombie> Zombie(float z) {
        const Ref<SceneObject> object = Box(DLayer::Zombie, z, "Zombie");
        const Ref<SceneObject> head = SceneObject::Create("Head", object.Get());
        head->SetLocalPosition({});
        const Ref<FastCollider> collider = head->Add<FastCollider>();
        collider->colliderNodes.emplace_back().Init("Node", head);
        return object->Add<TargetZombie>();
    }
    // The names of what a shot along z meets.
    std::string Shoot(int penetrateLimit) {
        // The second call works on the list the first one fills, so the order matters. Every name
        // is followed by a space, the last one too, and the expected strings repeat that.
        DUtil::PhysicsHits hits;
        std::vector<BulletHit> bulletHits;
        DUtil::GetZombieColForGun({}, {0, 0, 100}, 0, hits);
        DUtil::GetZombiePartColForGun({}, {0, 0, 100}, hits, 0, penetrateLimit, false, bulletHits);
        std::string names;
        for (const BulletHit& hit : bulletHits) names += hit.hitObject->Name() + " ";
        return names;
    }

    engine::test::Game game;
};

// Has no box and no layer, only a FastCollider whose single node follows the object itself. Its
// default radius is 0.5, so a shot along z meets the capsule at z 5 already at 4.5.
Ref<FastCollider> Capsule(Vec3 position, const char* name = "Capsule") {
    const Ref<SceneObject> object = SceneObject::Create(name);
    object->SetPosition(position);
    const Ref<FastCollider> collider = object->Add<FastCollider>();
    collider->colliderNodes.emplace_back().Init("Node", object);
    return collider;
}

}  // namespace

TEST_F(GunHits, GoThroughEnemiesUpToTheLimitAndEndAtAWall) {
    Zombie(2);
    Zombie(4);
    Box(DLayer::DynamicObject, 6, "Fence", "EnvPenetrate");
    Box(DLayer::Ground, 8, "Wall");
    Zombie(10);
    // A limit of 0 lets nothing be hit and a limit of 1 only the nearest. With 9 there is room for
    // everything, so it is the wall at 8 that keeps the zombie at 10 out, while the fence tagged
    // EnvPenetrate lets the shot go on.
    EXPECT_EQ(Shoot(0), "");
    EXPECT_EQ(Shoot(1), "Head ");
    EXPECT_EQ(Shoot(9), "Head Head Fence Wall ");
}

TEST_F(GunHits, GearRightBehindTheBodyTakesTheBullet) {
    const Ref<TargetZombie> zombie = Zombie(2);
    const Ref<SceneObject> shield = Box(DLayer::Equipment, 2.1f, "Shield");
    const Ref<TargetShield> gear = shield->Add<TargetShield>();
    // Gear finds its wearer in two steps, from the shield to the ZombieEquipmentNew and from there
    // to the zombie. Both links must be set for the shield to count as worn by this zombie.
    gear->zombieEquipmentNew = zombie->Object().Add<ZombieEquipmentNew>();
    gear->zombieEquipmentNew->zombieNormalNew = zombie;
    // The body is nearer, at 2 against 2.1, yet only the shield is reported: worn gear this close
    // behind takes the hit in the body's place. The limit of 9 shows that this isn't for want of
    // penetration.
    EXPECT_EQ(Shoot(9), "Shield ");

    // Thrown at another one, and its wearer is gone.
    gear->zombieEquipmentNew = nullptr;
    // Without the wearer the shield is an object like others, so the head is hit first and the
    // shield after it.
    EXPECT_EQ(Shoot(9), "Head Shield ");
}

TEST_F(GunHits, TheAtomicStrikeReachesBehindWalls) {
    Box(DLayer::Ground, 2, "Wall");
    Box(DLayer::Window, 3.5f, "Near");
    Box(DLayer::Window, 8, "Far");
    const struct {
        bool armorPiercing, wallPiercing;
        // The counts fit the wall alone, then the wall and the window 1.5 behind it, then all
        // three objects. Only the number is compared, not which objects were hit.
        std::size_t hits;
    } cases[] = {{false, false, 1}, {true, false, 2}, {false, true, 3}};
    for (const auto& [armorPiercing, wallPiercing, count] : cases) {
        DUtil::PhysicsHits hits;
        std::vector<BulletHit> bulletHits;
        DUtil::GetZombieColForGun({}, {0, 0, 100}, 0, hits);
        DUtil::GetZombiePartColForGun2({}, {0, 0, 100}, hits, 0, 9, armorPiercing, bulletHits, wallPiercing);
        EXPECT_EQ(bulletHits.size(), count);
    }
}

TEST_F(GunHits, ThickShotsTouchWhatAThinOneMisses) {
    // Moves the box sideways, so that a line along the axis passes beside its centre by 0.65.
    Box(DLayer::Zombie, 5)->SetPosition({0.65f, 0, 5});
    DUtil::PhysicsHits hits;
    // The two widths lie on either side of the point where the shot begins to touch the box: 0.19
    // still misses and 0.2 hits.
    EXPECT_FALSE(DUtil::GetZombieColForGun({}, {0, 0, 9}, 0.19f, hits));
    EXPECT_TRUE(DUtil::GetZombieColForGun({}, {0, 0, 9}, 0.2f, hits));
    // A shot without length meets nothing. The list still comes from the successful call above, so
    // the answer must be about this call and not about what the list held.
    EXPECT_FALSE(DUtil::GetZombieColForGun({}, {}, 0, hits));
    // This line runs through the middle of the box, so only the last argument makes the difference
    // between the two answers.
    EXPECT_TRUE(DUtil::IsBlockDir({0.65f, 0, 0}, {0.65f, 0, 9}, engine::LayerMask::All(), 0));
    EXPECT_FALSE(DUtil::IsBlockDir({0.65f, 0, 0}, {0.65f, 0, 9}, engine::LayerMask::All(), 1));
}

TEST_F(GunHits, PelletsHitEachColliderOnce) {
    // Two capsules lie on the line, one is 20 to the side, and the null entry must be passed over.
    const DUtil::FastColliders all{Capsule({0, 0, 5}), Capsule({0, 0, 9}), Capsule({20, 0, 5}), nullptr};
    // Five pellets find two capsules, not five hits, because each collider is listed once. One
    // pellet stops at one capsule, and none gives an empty list and false.
    for (const auto& [pellets, hits] : {std::pair(5, 2), std::pair(1, 1), std::pair(0, 0)}) {
        std::vector<Vec3> points;
        DUtil::FastColliders hit;
        EXPECT_EQ(DUtil::GetColForShotGun({}, {0, 0, 100}, all, 0.1f, points, hit, 10, pellets), hits > 0);
        EXPECT_EQ(std::ssize(hit), hits);
    }
    Vec3 point;
    Ref<FastCollider> first;
    // Nearness counts from the first argument, not from the start of the line. From z 10 the
    // capsule at 9 is nearer than the one at 5, though the shot passes that one first.
    EXPECT_TRUE(DUtil::GetFirstCollider({0, 0, 10}, {}, {0, 0, 100}, all, point, first));
    EXPECT_EQ(first, all[1]);
    EXPECT_EQ(point, Vec3(0, 0, 8.5f));
}

TEST_F(GunHits, TheHeadIsPreferredWithinItsTolerance) {
    const Ref<TargetZombie> zombie = Zombie(0);
    zombie->bodyPart = game.Add<ZombiePartDetectOnHit>("Body");
    // With no head and an empty part list the body is the answer.
    EXPECT_EQ(DUtil::GetNearestZombiePartToHitPoint(*zombie, {}, 0.5f), zombie->bodyPart);
    zombie->headPart = game.Add<ZombiePartDetectOnHit>("Head");
    zombie->headPart->SetPosition({0, 0.3f, 0});
    zombie->listParts = {zombie->bodyPart, nullptr, zombie->headPart};
    // The hit point is the origin and the head is 0.3 away. A tolerance of 0.5 covers that, so the
    // head wins over the nearer body; 0.2 doesn't, so the body stays. The null in the list is
    // skipped.
    EXPECT_EQ(DUtil::GetNearestZombiePartToHitPoint(*zombie, {}, 0.5f), zombie->headPart);
    EXPECT_EQ(DUtil::GetNearestZombiePartToHitPoint(*zombie, {}, 0.2f), zombie->bodyPart);
}

TEST_F(GunHits, FastCollidersFollowTheirBoneOnceAFrame) {
    const Ref<FastCollider> part = Capsule({0, 0, 5});
    Vec3 point;
    EXPECT_TRUE(part->IsCylindricalIntersect({}, {0, 0, 9}, 0.1f, point));
    EXPECT_EQ(point, Vec3(0, 0, 4.5f));
    part->SetPosition({0, 5, 5});
    // Must come before the next frame: the cylinder test still answers from the old place, while
    // the line test below already sees the move.
    EXPECT_TRUE(part->IsCylindricalIntersect({}, {0, 0, 9}, 0.1f, point));
    EXPECT_FALSE(part->IsLineSegmentIntersect({}, {0, 0, 9}, point));
    game.Frame();
    EXPECT_FALSE(part->IsCylindricalIntersect({}, {0, 0, 9}, 0.1f, point));

    // Now the axis passes 0.55 from the centre. The radius of 0.5 alone falls short, but with the
    // shot's 0.1 it makes 0.6 and touches.
    part->SetPosition({0, 0.55f, 5});
    game.Frame();
    EXPECT_TRUE(part->IsCylindricalIntersect({}, {0, 0, 9}, 0.1f, point));
    // As a wall the same capsule is missed from the same place, as it would be if the 0.1 no
    // longer counted.
    part->isWall = true;
    EXPECT_FALSE(part->IsCylindricalIntersect({}, {0, 0, 9}, 0.1f, point));
    part->Object().SetLocalScale({2, 1, 1});
    EXPECT_FLOAT_EQ(part->colliderNodes[0].GetWorldRadius(), 1);
    part->isActive = false;
    EXPECT_FALSE(part->IsLineSegmentIntersect({}, {0, 0, 9}, point));
}

TEST(SkillRolls, TriggerByChanceAndNotTooOften) {
    engine::test::Game game;
    game.Add<DSystem>();
    game.Run(1);
    float next = 0;
    EXPECT_FALSE(DUtil::HasSkill(0, 2, next));
    // A success moves next on by the pause of 2 seconds. The same call therefore fails at once and
    // works again after 2.1 seconds.
    EXPECT_TRUE(DUtil::HasSkill(100, 2, next));
    EXPECT_FALSE(DUtil::HasSkill(100, 2, next));
    game.Run(2.1f);
    EXPECT_TRUE(DUtil::HasSkill(100, 2, next));

    int hits = 0;
    // Setting next to 0 in the argument takes the pause out of every roll, so only the chance of
    // 30 in 100 counts. The spread over 10000 rolls is about 46, so 200 leaves ample room for
    // luck.
    for (int i = 0; i < 10000; ++i) hits += DUtil::HasSkill(30, -1, next = 0);
    EXPECT_NEAR(hits, 3000, 200);

    const std::set<DamageType> skills = DUtil::GetNewSkillNames();
    EXPECT_GE(skills.size(), 92u);
    EXPECT_TRUE(skills.contains(DamageType::LimitlessPower));
    EXPECT_FALSE(skills.contains(DamageType::Block));
}

TEST(SceneTools, DelayedActionsWaitAsTold) {
    engine::test::Game game;
    game.Add<DSystem>();
    std::string order;
    bool isOpen = false;
    // The type of the second argument picks the kind of delay: an int counts frames, a float
    // seconds, and a function is asked until it says yes. Zero frames means the action runs inside
    // the call.
    DUtil::DelayAction([&] { order += "now "; }, 0);
    EXPECT_EQ(order, "now ");
    DUtil::DelayAction([&] { order += "frame "; }, 1);
    DUtil::DelayAction([&] { order += "second "; }, 1.0f);
    DUtil::DelayAction([&] { order += "open "; }, [&] { return isOpen; });
    // An empty action must be accepted and leave no trace when its frame comes.
    DUtil::DelayAction(nullptr, 1);
    game.Run(0.5f);
    EXPECT_EQ(order, "now frame ");
    isOpen = true;
    // The condition already holds, so "open" comes first; the full second is over only half way
    // through this run.
    game.Run(1);
    EXPECT_EQ(order, "now frame open second ");
}

TEST(SceneTools, PoolsTakeBackOnlyTheirOwn) {
    engine::test::Game game;
    engine::SpawnPool& pool = engine::SpawnPool::Named("Effects");
    EXPECT_FALSE(DUtil::PoolSpawn(pool, nullptr, {}));
    const Ref<SceneObject> stranger = SceneObject::Create("Stranger");
    // The pool never handed this object out, so it is destroyed instead of being kept. The Ref
    // turns false by itself.
    DUtil::Despawn(&pool, stranger, true);
    EXPECT_FALSE(stranger);

    const Ref<SceneObject> top = SceneObject::Create("Top");
    const Ref<SceneObject> child = SceneObject::Create("Child", top.Get());
    SceneObject::Create("Other", top.Get());
    for (const char* name : {"A", "B", "C"}) SceneObject::Create(name, child.Get());
    // The top itself isn't counted. The list goes down each branch before the next: Child, A, B,
    // C, Other. Level by level, Other would stand at index 1.
    EXPECT_EQ(DUtil::count_children(*top), 5);
    std::vector<Ref<SceneObject>> all;
    DUtil::GetAllChildren(*top, all);
    EXPECT_EQ(all[1]->Name(), "A");
    EXPECT_EQ(all[4]->Name(), "Other");
}

TEST(SceneTools, NewObjectsStandUprightUnderTheirParent) {
    engine::test::Game game;
    const Ref<SceneObject> parent = SceneObject::Create("Parent");
    parent->SetPosition({1, 2, 3});
    parent->SetTurn(engine::Rotation::Euler(0, 0, 90));
    const Ref<SceneObject> object = DUtil::CreateSimpleGameObject("Prefab/Street/Skeleton", parent.Get());
    EXPECT_EQ(object->Position(), parent->Position());
    // The parent is turned a quarter about z, so its own up points sideways. The new object takes
    // over the place but not the turn.
    EXPECT_EQ(object->Up(), Vec3::Up());

    const Ref<SceneObject> marker = DUtil::DebugPoint({4, 5, 6}, "Landing", PrimitiveShape::Sphere);
    EXPECT_EQ(marker->Position(), Vec3(4, 5, 6));
    EXPECT_EQ(marker->Scale(), Vec3(0.2f, 0.2f, 0.2f));
    EXPECT_TRUE(marker->Get<engine::Solids>()->Shown());
}

TEST(SceneTools, WeatherGetsParticleShadersOfItsOwn) {
    engine::test::Game game;
    const auto material = engine::Assets::Make<engine::Material>();
    material->SetShader(engine::Shader::Named("Mobile/Particles/Multiply"));
    DUtil::ReplaceWeatherShaders(*material);
    EXPECT_EQ(material->Shader(), DUtil::NewMulShader());
    // A shader without a weather version must stay as it is.
    material->SetShader(engine::Shader::Named("Solid"));
    DUtil::ReplaceWeatherShaders(*material);
    EXPECT_EQ(material->Shader()->Name(), "Solid");
}

TEST(AnimatorParameters, AreWrittenOnlyWhereTheControllerHasThem) {
    using Parameters = AnimatorParameterExtensions;
    engine::test::Game game;
    const Ref<engine::Animator> animator = game.Add<engine::Animator>();
    const auto walker = engine::Assets::Load<engine::Controller>("Animation/Walker/Walker");
    const engine::Parameter& known = walker->Parameters().front();
    EXPECT_FALSE(Parameters::HasParameter(*animator, known.hash));
    EXPECT_EQ(Parameters::SafeGetInt(*animator, "Nothing", 7), 7);

    // Keeps the answers HasParameter has given for this animator. The question below is asked
    // before there is a controller, so that "no" is what it remembers.
    const Ref<VerifyAnimatorParameter> memory = animator->Object().Add<VerifyAnimatorParameter>();
    EXPECT_FALSE(Parameters::HasParameter(*animator, known.hash));
    animator->SetController(walker);
    // Looks at the controller itself, past the memory.
    EXPECT_TRUE(Parameters::ContainsParameter(animator, known.hash));
    EXPECT_FALSE(Parameters::HasParameter(*animator, known.hash));  // remembered
    // Has to happen at once, as the next line already asks again and must get a new answer.
    memory->DestroyNow();
    EXPECT_TRUE(Parameters::HasParameter(*animator, known.hash));

    for (const engine::Parameter& parameter : walker->Parameters()) {
        if (parameter.kind != engine::ParameterKind::Float) continue;
        Parameters::SafeSetFloat(*animator, parameter.hash, 42);
        // The names in the list are those to leave alone, so 42 survives here. The single reset
        // after it brings back the controller's initial value.
        Parameters::ResetAllParametersToDefaults(animator, {parameter.name});
        EXPECT_EQ(animator->GetFloat(parameter.hash), 42);
        Parameters::ResetParameterToDefault(animator, parameter.hash);
        EXPECT_EQ(animator->GetFloat(parameter.hash), static_cast<float>(parameter.initial));
    }
    Parameters::ResetAllParametersToZero(nullptr);
}

}  // namespace Orvale
