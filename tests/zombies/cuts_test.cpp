/*
 * Cuts enemies apart with guns, a saw, fire and direct calls, then reads the outcome from the
 * model shown and from the objects in the scene. The helpers reduce a body to sets of region and
 * stump names and to counts of pieces and gushes, which the tests compare with what each cut
 * should leave. ManyLives brings one enemy back again and again, so that whatever a life leaves
 * behind shows in the next. The last tests work on meshes and models directly.
 */
#include <algorithm>

#include "battle/gameplay.h"
#include "config/tables/enemies/config_zombie.h"
#include "config/tables/gear/config_equipment.h"
#include "engine/physics/rigid_body.h"
#include "engine/render/detail_group.h"
#include "engine/scene/scene.h"
#include "services/auto_detect_country.h"
#include "terms/model_status.h"
#include "tests/support/arena.h"
#include "tests/support/battles.h"
#include "zombies/body/zombie_model_data.h"
#include "zombies/cuts/bone_part.h"
#include "zombies/cuts/cache_mesh_collider.h"
#include "zombies/cuts/detached_part.h"
#include "zombies/cuts/dismemberment.h"
#include "zombies/cuts/mesh_cutting.h"
#include "zombies/cuts/mesh_dynamic_cutting.h"
#include "zombies/gear/equipment_new.h"
#include "zombies/gear/zombie_equipment_new.h"
#include "zombies/zombie_normal_new.h"

namespace {

using namespace Orvale;
using engine::Vec3, test::Arena;
using enum ZombiePart;
using Names = std::set<std::string>;

// Those of which more is left than a cap.
Names RegionsShown(const engine::Model& model) {
    const engine::Mesh& mesh = model.InRegions();
    Names shown;
    for (std::size_t i = 0; i < mesh.regions.size(); ++i) {
        // Each triangle has one entry in regions and three in triangles. If its first two corners
        // are the same it has no area and counts as cut away; if its first corner has a wound
        // value it belongs to a cap. One remaining triangle of skin is enough to show a region.
        const std::uint32_t* corners = &mesh.triangles[i * 3];
        if (corners[0] != corners[1] && mesh.vertices[corners[0]].wound == 0)
            shown.insert(model.Regions()[mesh.regions[i]]);
    }
    return shown;
}

Names RegionsLost(const engine::Model& model) {
    Names lost(model.Regions().begin(), model.Regions().end());
    for (const std::string& region : RegionsShown(model)) lost.erase(region);
    return lost;
}

Names Stumps(const ZombieBase& enemy) {
    Names names;
    // Keeps what follows the last underscore. Without one, rfind() gives npos, which wraps to 0
    // when 1 is added, so the whole name is kept.
    for (const auto& stump : enemy.Object().GetAllBelow<BonePart>(true))
        names.insert(stump->Name().substr(stump->Name().rfind('_') + 1));
    return names;
}

// Counts over the whole scene, not for one enemy, so older pieces must be gone before a test
// counts again.
int CountPieces() {
    return static_cast<int>(std::ranges::count_if(engine::FindAll<DetachedPart>(), &DetachedPart::IsActive));
}
int CountGushes(const ZombieBase& enemy) {
    return static_cast<int>(
        std::ranges::count_if(enemy.dismemberments.front()->partData,
                              [](const auto& part) { return static_cast<bool>(part.eff); }));
}

// In the third case 29 on the lower left arm would leave the stump ForearmL, as the first case
// shows. The 12 that follow move the cut up to ShoulderL, and the older stump has to go: two
// pieces at least, but one stump and one gush.
TEST(Cuts, EachTakesItsRegionsAndLeavesAPieceAStumpAndAGush) {
    const struct {
        std::vector<std::pair<ZombiePart, double>> hits;
        Names lost, stumps;
    } cases[] = {
        {{{LeftArmBelow, 29}}, {"ForearmL", "HandL"}, {"ForearmL"}},
        {{{RightArmUpper, 37}}, {"ElbowR", "CuffR", "ForearmR", "HandR"}, {"ArmR"}},
        {{{LeftArmBelow, 29}, {LeftArmUpper, 12}},
         {"UpperArmL", "ElbowL", "CuffL", "ForearmL", "HandL"},
         {"ShoulderL"}},
        {{{RightLegBelow, 41}}, {"ShinR", "FootR"}, {"LegR"}},
        {{{LeftLegUpper, 41}}, {"KneeL", "CalfL", "ShinL", "FootL"}, {"ThighL"}},
        {{{Head, 57}}, {"Crown"}, {"Skull"}},
        {{{Head, 57}, {Head, 16}}, {"Crown", "Jaw"}, {"Skull", "Jaw"}},
        {{{Head, 57}, {Head, 30}}, {"Crown", "Jaw", "Head"}, {"Neck"}},
    };
    Arena game;
    for (const auto& [hits, lost, stumps] : cases) {
        SCOPED_TRACE(*stumps.begin());
        const auto enemy = game.Enter(1, 8);
        // Kept from before the hits for the last check: a cut must give this enemy a model of his
        // own and leave the shared one alone.
        const auto whole = enemy->mainMesh->Shown();
        enemy->SetCurTotalHP(1000);
        for (const auto& [part, damage] : hits) game.Hit(*enemy, part, damage);
        game.Frame();
        EXPECT_EQ(RegionsLost(*enemy->mainMesh->Shown()), lost);
        EXPECT_EQ(Stumps(*enemy), stumps);
        EXPECT_GE(CountPieces(), std::ssize(hits));
        EXPECT_EQ(CountGushes(*enemy), 1);
        EXPECT_EQ(RegionsLost(*whole), Names{}) << "the kind's model stays whole";

        enemy->DeadImmediately();
        game.Run(3.5f);
        EXPECT_EQ(CountPieces(), 0);
    }
}

TEST(Cuts, AShotgunBurstsABody) {
    Arena game({1}, "XM1014");
    const auto burst = game.Enter(1);
    game.Hit(*burst, BodyUpper, 100);
    EXPECT_EQ(Stumps(*burst), (Names{"Chest", "Hipbone"}));
    EXPECT_EQ(RegionsShown(*burst->mainMesh->Shown()),
              (Names{"Waist", "Pelvis", "HipL", "HipR", "ThighL", "ThighR", "KneeL", "KneeR", "CalfL",
                     "CalfR", "ShinL", "ShinR", "FootL", "FootR"}));
}

TEST(Cuts, AChainSawHalvesABody) {
    Arena game({1}, "ChainSaw");
    const auto sawn = game.Enter(1, 2);
    game.AimAt(sawn->bodyPart->Position());
    game.PullTrigger(true);
    game.RunUntil([&] { return sawn->isDead(); }, "its death", 10);
    game.PullTrigger(false);
    EXPECT_GE(CountPieces(), 1);
    EXPECT_TRUE(RegionsLost(*sawn->mainMesh->Shown()).contains("ThighR"));
    EXPECT_TRUE(RegionsShown(*sawn->mainMesh->Shown()).contains("Chest"));
}

TEST(Cuts, SawnOffLegsFallOverAndLieOnTheGround) {
    Arena game({1}, "ChainSaw");
    int fallen = 0;
    for (const float ahead : {2.0f, 4.0f, 6.0f}) {
        const auto sawn = game.Enter(1, ahead);
        game.Run(ahead / 5);
        game.AimAt(sawn->bodyPart->Position());
        game.PullTrigger(true);
        game.RunUntil([&] { return sawn->isDead(); }, "its death", 10);
        game.PullTrigger(false);
        const auto pieces = engine::FindAll<DetachedPart>();
        const auto legs = std::ranges::find_if(pieces, [](const auto& piece) {
            return piece->IsActive() && piece->Name().starts_with("detached_group_leg");
        });
        if (legs == pieces.end()) continue;  // his head alone was hit
        ++fallen;
        game.Run(2.5f);
        float lowest = engine::kInfinity, height = 0;  // on average, as a bent leg may stick up
        const engine::Mesh mesh = (*legs)->Get<engine::Solids>()->Posed();
        const auto corners = MeshCutting::CornersShown(mesh);
        // The lowest corner tells whether the piece touches the ground at height 0, the mean
        // whether it lies. Corners at 0, 0.2 and 0.7 have a mean of 0.3 and pass. With no corner
        // shown, lowest stays infinite and the check after the loop fails.
        for (const std::uint32_t corner : corners) {
            lowest = std::min(lowest, mesh.vertices[corner].position.y);
            height += mesh.vertices[corner].position.y / static_cast<float>(corners.size());
        }
        EXPECT_NEAR(lowest, 0, 0.07f);
        EXPECT_LT(height, 0.45f) << "they stand";
        // With the 2.5 seconds above this makes 4.5, more than the 3.5 after which the first test
        // finds no active piece, so the next turn starts without these legs.
        game.Run(2);
    }
    EXPECT_GT(fallen, 0);
}

TEST(Cuts, FireTakesALegBelowTheHip) {
    Arena game({1}, "FlameThrower");
    int legs = 0;
    for (int i = 0; i < 20; ++i) {
        const auto burnt = game.Enter(1);
        game.Hit(*burnt, BodyUpper, burnt->TotalHP());
        const Names lost = RegionsLost(*burnt->mainMesh->Shown());
        // A body adds 1 at most, even with both knees gone. One such body in twenty is enough, but
        // hips and thighs have to stay on all of them.
        legs += lost.contains("KneeL") || lost.contains("KneeR");
        EXPECT_FALSE(lost.contains("HipL") || lost.contains("HipR") || lost.contains("ThighL") ||
                     lost.contains("ThighR"));
        game.WaitUntilGone(*burnt);
    }
    EXPECT_GT(legs, 0);
}

TEST(Cuts, AHoleGoesWithTheChestAndKeepsOthersAway) {
    Arena game({1, 2, 3});
    for (const int row : {1, 2, 3}) {
        const auto enemy = game.Enter(row, 8);
        game.Run(0.5f);
        game.Hit(*enemy, BodyUpper, 20);
        EXPECT_TRUE(enemy->holesCap.empty()) << "it has not lost enough yet";
        // The damage adds up to 20, then 51, then 82. At 20 there may be no hole, and at 82
        // exactly one, so these two hits must not open two.
        for (int twice = 0; twice < 2; ++twice) game.Hit(*enemy, BodyUpper, 31);
        ASSERT_EQ(enemy->holesCap.size(), 1u) << row;
        EXPECT_EQ(enemy->dismemberments.front()->GetRenderTexture()->size(), 1u);
        EXPECT_EQ(Stumps(*enemy), Names{"Chest"});

        // The hole's centre in the space of the body part: his walk drops out, and what remains is
        // any slip of the hole across the chest.
        const auto place = [&] {
            return enemy->bodyPart->Object().ToLocal(enemy->holesCap.front()->GetCenter());
        };
        const Vec3 before = place();
        game.Run(1.5f);
        EXPECT_LT(Distance(place(), before), 0.001f);
        enemy->DeadImmediately();
    }
}

TEST(Cuts, WithGoreOffAWholeBattleShowsNone) {
    for (const char* gun : {"AK47", "XM1014", "Blaster"}) {
        test::GunBattle game("ready3");
        *AutoDetectCountry::AutoCountryUseLanguages = CountryUseLanguages::KR;
        game.Equip(0, gun);
        game.Begin();
        int seen = 0;
        const auto outcome = test::FightWithBot(game, [&] {
            // Every tenth frame adds all signs of gore to one sum. None of them can be negative,
            // so 0 at the end means that no look found any.
            if (engine::Time::Frame() % 10 != 0) return;
            seen += CountPieces();
            for (const auto& enemy : ZombiePoolManager::Instance()->ZombiesActive()) {
                seen +=
                    static_cast<int>(enemy->holesCap.size() + Stumps(*enemy).size()) + CountGushes(*enemy);
                for (const auto& part : enemy->listParts) seen += !part->Object().IsActive();
            }
        });
        EXPECT_TRUE(outcome.isWin);
        EXPECT_EQ(seen, 0) << gun;
    }
}

TEST(Cuts, WhereBodiesAreNotCutLooseLimbsFlyAndGo) {
    Arena game;
    *Gameplay::UseLogicDismemberPart = false;
    const auto enemy = game.Enter(1);
    // This one call has to let five pieces fly. At the end none may be found at all, whereas
    // CountPieces() would pass over inactive ones.
    enemy->DropPart(game.Player(), BodyUpper, Vec3::Up());
    EXPECT_EQ(CountPieces(), 5);
    game.Run(3.5f);
    EXPECT_TRUE(engine::FindAll<DetachedPart>().empty());
}

// The items that are on it, whole.
std::multiset<EquipmentTypeNew> GearWorn(const ZombieBase& enemy) {
    std::multiset<EquipmentTypeNew> worn;
    // A damaged item is left out like a lost one, so gear that wasn't restored for a new life
    // shows as missing.
    for (const auto& item : enemy.Object().GetAllBelow<EquipmentNew>())
        if (item->IsLive() && item->CurHP == item->MaxHP) worn.insert(item->equipmentTypeNew);
    return worn;
}

std::multiset<EquipmentTypeNew> GearOfRow(const ZombieBase& enemy) {
    std::multiset<EquipmentTypeNew> listed;
    for (const int id : enemy.zombieConfig->EquipmentIDs)
        listed.insert(
            ConfigManager::instance()->configEquipmentNew()->GetEquipmentItemNew(id)->EquipmentTypeNew);
    return listed;
}

// Rows of one model.
class ManyLives : public testing::TestWithParam<std::vector<int>> {};

TEST_P(ManyLives, EachBeginsWholeAndWithItsRowsGear) {
    const std::vector<int>& rows = GetParam();
    Arena game(rows, "XM1014");
    const auto enemy = game.Enter(rows.back());
    const int lives = test::kIsSanitized ? 20 : 200;
    const auto countObjects = [&] { return enemy->Object().GetAllBelow<engine::Component>(true).size(); };
    std::size_t objects = 0;  // once it has had all gear
    std::int64_t halfway = 0;
    for (int life = 0; life < lives; ++life) {
        ASSERT_EQ(RegionsLost(*enemy->mainMesh->Shown()), Names{}) << life;
        // With rows {1, 2, 3, 185}, life 0 is of row 185, lives 1 to 4 are of rows 1, 2, 3 and
        // 185, and life 5 is of row 1 again. The count is taken anew up to life 4, when each row
        // has had its turn; from then on it must not change.
        if (life <= std::ssize(rows)) objects = countObjects();
        ASSERT_EQ(countObjects(), objects) << life;
        ASSERT_EQ(GearWorn(*enemy), GearOfRow(*enemy)) << life;
        if (life % 3 == 0 && enemy->zombieEquipmentNew)
            enemy->zombieEquipmentNew->BehitSkill(life % 2 ? 1e9 : 1, false);
        for (const auto& part : enemy->listParts)
            ASSERT_TRUE(part->Object().IsActive() && part->fastCollider->isActive) << life;
        ASSERT_GT(enemy->HeadPosition().y, 1.3f) << life;

        game.Player().lastAct = life % 7 == 0 ? LastAction::ChainSaw : LastAction::FireShotGun;
        // The parts are single bits: life 13 gives 13 % 11 = 2, so 1 << 2, the part of value 4.
        // The periods 3, 5, 7 and 11 share no factor, so damage, weapon and exit keep meeting in
        // new combinations.
        game.Hit(*enemy, ZombiePart{1 << life % 11}, 41);
        game.Run(0.1f);
        if (life % 5 != 0) game.Hit(*enemy, ZombiePart{1 << life % 3}, 1000);
        game.Run(0.3f);
        enemy->ZombieDisappear();  // every fifth leaves alive
        game.WaitUntilGone(*enemy);
        game.EnterAgain(*enemy, rows[static_cast<std::size_t>(life) % rows.size()]);
        game.ForgetFlushes();
        // Taken at life 150 of 200, or 15 of 20, so that what the early lives load and keep isn't
        // counted as growth; what each life leaks still is.
        if (life == lives * 3 / 4) halfway = test::BytesInUse();
    }
    EXPECT_LT(test::BytesInUse() - halfway, 400'000);
}

INSTANTIATE_TEST_SUITE_P(WalkersAndSoldiers, ManyLives,
                         testing::Values(std::vector{1, 2, 3, 185}, std::vector{11, 183}));

// ---- The geometry

TEST(MeshCutting, ACutClosesBothSidesAndASecondOneTakesTheFirstCapAlong) {
    engine::test::Game game;
    const auto model = engine::Model::Named("Models/Figure/Body");
    const auto& cuts = engine::Assets::Load<CutPlan>("Zombies/Cuts/Upright")->CutsOf(*model);
    engine::Mesh mesh = model->InRegions();
    const CutPlan::Cut &forearm = cuts[0], &elbow = cuts[1];
    ASSERT_EQ(forearm.anchors.size(), 8u);

    using namespace MeshCutting;
    // Taken before the cut changes the mesh. The normal points straight down, so the cap has to be
    // level, with its corners within 5 mm of this height.
    const Vec3 centre = GetCenterPoint(mesh, forearm.anchors).point;
    ApplyDismembermentToMesh(mesh, forearm.faces, forearm.anchors, -Vec3::Up());
    const auto cap = BuildFilteredFaceList(mesh, forearm.faces);
    ASSERT_FALSE(cap.empty());
    for (const std::uint32_t corner : CornersOf(mesh, cap)) {
        EXPECT_NEAR(mesh.vertices[corner].position.y, centre.y, 0.005f);
        EXPECT_GE(mesh.vertices[corner].wound, kRawFlesh);
    }
    // includes() needs both lists sorted. The elbow's faces must contain the forearm's cap, or a
    // later cut at the elbow would leave that cap behind.
    EXPECT_TRUE(std::ranges::includes(BuildFilteredFaceList(mesh, elbow.faces), cap));
    // Neither entry may come back: 5 is no multiple of three, and 1'000'002 is one, but very
    // large. Such a list has to yield nothing.
    EXPECT_TRUE(BuildFilteredFaceList(mesh, std::vector<std::uint32_t>{5, 1'000'002}).empty());

    // Comes last, as it spoils the mesh. A single anchor at infinity has to give an empty piece.
    mesh.vertices[elbow.anchors[0]].position.x = engine::kInfinity;
    EXPECT_TRUE(CreateDetachedMesh(mesh, elbow.faces, elbow.anchors, {}, Vec3::Up()).vertices.empty());
}

TEST(MeshCutting, HairGoesWithTheCrown) {
    engine::test::Game game;
    const auto model = engine::Model::Named("Models/Figure/Punk");
    EXPECT_EQ(model->Regions()[static_cast<std::size_t>(model->Solids().back().region)], "Crown");
}

TEST(ClassicBodies, AreSelectionsThatAreBuiltAheadOrWhenNeeded) {
    Arena game;
    const auto enemy = game.Enter(1);
    const auto body = engine::SceneObject::Create("ZM_Cutoff_0000_H", &enemy->Object());
    body->Add<engine::Solids>()->SetModel(enemy->mainMesh->Shown());
    body->Add<MeshDynamicCutting>();
    const int before = enemy->Object().ChildCount();
    // The qualified name runs the base's own version, whatever the enemy's class overrides. Both
    // calls together add 11 children, so the second must not build anything again.
    for (int twice = 0; twice < 2; ++twice) enemy->ZombieBase::InitMeshes();
    EXPECT_EQ(enemy->Object().ChildCount(), before + 11);

    const auto show = [&](ModelStatus status) {
        ZombieModelData::instance()->ActivateModel(ZombieModel::Homeless, status, *enemy);
        return enemy->skinnedMesh.at(0)->Get<engine::Solids>()->Shown();
    };
    EXPECT_EQ(show(ModelStatus::Full), enemy->mainMesh->Shown());
    // Only_Body shows just the three regions of the head, whatever its name suggests, while
    // RightLeg_LeftHand_Head names what is missing.
    EXPECT_EQ(RegionsShown(*show(ModelStatus::Only_Body)), (Names{"Head", "Crown", "Jaw"}));
    const Names left = RegionsShown(*show(ModelStatus::RightLeg_LeftHand_Head));
    EXPECT_TRUE(left.contains("HandR") && left.contains("FootL") && !left.contains("HandL") &&
                !left.contains("FootR") && !left.contains("Crown"));
    // One more than after InitMeshes(): of the three forms asked for, just one had to be built on
    // demand.
    EXPECT_EQ(enemy->Object().ChildCount(), before + 12);
    EXPECT_FALSE(enemy->Get<engine::DetailGroup>());
}

TEST(ClassicBodies, ADetailGroupShowsOneFormByItsSizeOnTheScreen) {
    Arena game;
    const auto near = game.Add<engine::Solids>(), far = game.Add<engine::Solids>();
    const auto group = game.Add<engine::DetailGroup>();
    group->SetLevels({{0.18f, near}, {0, far}}, 2);
    for (const float metres : {5.0f, 60.0f}) {
        group->SetPosition(game.Player().Position() + game.Player().Object().Forward() * metres);
        game.Frame();
        // The 10 only tells the two distances apart: near has to show at 5 metres and far at 60,
        // and where between them the group switches is left open.
        EXPECT_EQ(near->IsEnabled(), metres < 10);
        EXPECT_NE(far->IsEnabled(), near->IsEnabled());
    }
}

}  // namespace
