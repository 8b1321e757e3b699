#include <gmock/gmock.h>

#include "config/tables/enemies/config_zombie_preview.h"
#include "engine/render/camera.h"
#include "engine/scene/template.h"
#include "tests/config/table_rows.h"
#include "tests/modes/modes_game.h"
#include "ui/parts/unused/image_cdn_helper.h"
#include "ui/parts/unused/layout_widgets.h"
#include "ui/parts/unused/scroll_widgets.h"
#include "ui/render_to_texture.h"
#include "ui/screens/loading/unused/older_views.h"
#include "ui/screens/loading/unused/ui_zombie_3d.h"
#include "ui/screens/mission/unused/control_mission.h"

namespace Orvale::test {
namespace {

engine::Ref<engine::SceneObject> Tree(const char* json) {
    const auto top = engine::SceneObject::Create("Test");
    top->SetActive(false);
    engine::ReadTree(*top, engine::Value::ParseJson(json), "test");
    top->SetActive(true);
    return top;
}

}  // namespace

TEST(OlderScreens, TheLoadingBarNeverMovesBack) {
    ModesGame game;
    const auto view = game.Spawn<LoadingView>("Prefab/UI/Unused/LoadingView");
    view->Reset();
    for (const auto& [progress, shown] : {std::pair(40.0f, 0.4f), {30.0f, 0.4f}, {100.0f, 1.0f}}) {
        EXPECT_FALSE(view->IsCompleted);
        view->ShowProgressLoading({progress, "", ""}, 0.25f);
        game.Run(0.5f);
        EXPECT_FLOAT_EQ(view->_progressBarValue->Amount(), shown);
    }
    EXPECT_TRUE(view->IsCompleted);
}

TEST(OlderScreens, TheMissionPanelRecommendsAGun) {
    ModesGame game(R"({"GunLevel": 3})");
    const auto panel = game.Spawn<ControlMission>("Prefab/UI/Unused/ControlMission");
    game.Player().curBattleIDSelect = 22;
    panel->ShowMe();
    panel->UpdateChallengeUI();
    EXPECT_EQ(panel->txtX->Text(), "X");
    panel->SetChallengeGun(*game.Player().userData->EquipedItems().Find(0));
    panel->RefreshBtnRecommend();
    EXPECT_EQ(panel->lbGunRecom->Text(), "UPGRADE");
}

TEST(OlderScreens, ThePreviewerShowsEachKindOfTheMissionWithItsNotes) {
    ModesGame game;
    Fill<ZombiePreviewRecord>(ConfigManager::instance()->configZombiePreview,
                              "id zombieType notes zombieTargetPart",
                              {"2 1 1:Skull|0:Teeth Head|Head", "1 38 1:Hat Head"});
    game.Play("tap Mission 23\nwait 1 seconds");
    game.Player().curMissionSelect = GUIManager::UIState()->MissionInfoData.IdMark;
    const auto controller = game.Add<UiZombie3DController>();
    controller->PrefabName = "Unused/UiZombie3D";
    controller->Init();
    EXPECT_FALSE(controller->GetListIDZB().empty());
    UiZombie3D& screen = *controller->uiZombie3D;
    screen.Show({{.idZB = 1, .zombieType = 1}, {.idZB = 4, .zombieType = 38}});
    game.Run(0.2f);
    EXPECT_EQ(screen.listIFZB.front().idZB, 4);
    screen.NextZB(), screen.NextZB(), screen.OnDrag(10, 0), screen.OnClick();
    EXPECT_EQ(screen.indexShow, 1);
    EXPECT_TRUE(game.Player().isOpenIntroNewZombie);
    game.Run(0.6f);
    EXPECT_EQ(screen.Object().GetAllBelow<PreviewNote>().size(), 2u + 2);  // beside the two patterns
    screen.OnClick();
    EXPECT_FALSE(game.Player().isOpenIntroNewZombie);
}

TEST(OlderWidgets, ASkinComesFromTheLoaderAndAFailureEndsTheWaiting) {
    ModesGame game;
    for (const auto& [skin, comes] : {std::pair("AK47_1", true), {"AK47_1", true}, {"AK47_999", false}}) {
        const auto image = Tree(R"({"Image": {}})")->Get<engine::Image>();
        int successes = 0, failures = 0;
        ImageCDNHelper::DownloadGunSkin(
            *image, skin, [&] { ++successes; }, [&] { ++failures; });
        game.RunUntil([&] { return successes + failures > 0; }, "the skin");
        EXPECT_EQ(successes, comes) << skin;
        EXPECT_EQ(bool(image->ShownPicture()), comes);
        EXPECT_FALSE(image->Object().Find(ImageCDNHelper::kWaitingObj));
        EXPECT_EQ(!image->Object().Find(ImageCDNHelper::kFailedObj), comes);
    }
}

TEST(OlderWidgets, ACaptureAnswersOnceWithoutAWindow) {
    engine::test::Game game;
    const auto capture =
        Tree(R"({"Camera": {}, "RenderToTexture": {"ImageScaleRate": 0.5}})")->Get<RenderToTexture>();
    int answers = 0;
    capture->TakeScreenshot([&] { ++answers; });
    EXPECT_EQ(answers, 0);
    game.Run(0.1f);
    EXPECT_EQ(answers, 1);
}

TEST(OlderWidgets, ARowIsCentredAndPagesTurn) {
    engine::test::Game game;
    const auto screen = Tree(R"({"Canvas": {}, "children": [
        {"name": "Row", "AlignMultiItems": {"items": ["A", "B"]}, "children": [{"name": "A", "Box": {"size": [100, 9]}}, {"name": "B", "Box": {"size": [50, 9]}}]},
        {"name": "Pages", "Box": {"size": [200, 99]}, "ScrollView": {"sideways": true, "upDown": false, "pages": true}, "SnapToClosestItem": {},
         "children": [{"Box": {"anchor": "Left"}, "RowLayout": {}, "children": [{"name": "1", "Box": {"size": [200, 99]}},
                      {"name": "2", "Box": {"size": [200, 99]}}, {"name": "3", "Box": {"size": [200, 99]}}]}]}]})");
    game.Run(0.1f);
    EXPECT_EQ(screen->Find("Row/A")->Get<engine::Box>()->Offset().x, -30);
    EXPECT_EQ(screen->Find("Row/B")->Get<engine::Box>()->Offset().x, 55);
    std::string visited;
    const auto pages = screen->GetBelow<SnapToClosestItem>();
    pages->OnSnapToItem.Add([&](engine::SceneObject& item) { visited += item.Name(); });
    for (const int direction : {-1, 1, -1}) pages->SnapToItemWithoutDrag(direction), game.Run(1);
    EXPECT_EQ(visited, "321");
}

}  // namespace Orvale::test
