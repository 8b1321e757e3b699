/*
 * Checks screens, dialogs and widgets that the tests have to build themselves. OlderScreens starts
 * a game on the map and then spawns a view from its prefab, or adds a controller that gets a
 * prefab name and is initialised. The tests call the views' methods, raise the game's events or
 * click buttons, let some time run, and read the labels, the visible parts and the player's state.
 * Much of that state is shared through the one DSystem instance, so a selection often has to be
 * set before a view is initialised or refreshed.
 */
#include <gmock/gmock.h>

#include "config/config_manager.h"
#include "config/tables/gear/config_equipment.h"
#include "config/tables/liveops/config_raidboss.h"
#include "core/event_manager.h"
#include "engine/scene/scene.h"
#include "engine/scene/tree_tools.h"
#include "game/server_config_manager.h"
#include "player/input_manager.h"
#include "tests/config/table_rows.h"
#include "tests/modes/modes_game.h"
#include "ui/game_director.h"
#include "ui/host/older_gui_manager.h"
#include "unused/liveops/raid_boss/control_bot_player_info.h"
#include "unused/ui/host/option_dialogs.h"
#include "unused/ui/screens/loading/intro_view.h"
#include "unused/ui/screens/loading/loading_view.h"
#include "unused/ui/screens/loading/ui_zombie_3d.h"
#include "unused/ui/screens/mission/control_map_2d_notice.h"
#include "unused/ui/screens/mission/control_mission.h"
#include "unused/ui/screens/mission/endless_view.h"
#include "unused/ui/screens/mission/ui_popup_element.h"

namespace Orvale::test {
namespace {

using engine::Ref, engine::SceneObject, testing::ElementsAre;

struct OlderScreens : testing::Test {
    ModesGame game{R"({"GunLevel": 3})"};

    template <class T>
    Ref<T> Make() {
        // The prefab is found by the type's described name, so the two have to agree.
        const auto screen = game.Spawn<T>(std::string("Prefab/UI/Unused/") + T::DescribedType().name);
        game.Run(0.05f);
        return screen;
    }
    template <class Controller>
    Ref<Controller> ControllerOf(const std::string& dialog) {
        const auto controller = game.Add<Controller>();
        // The name is filled in before Init, so that Init already finds which prefab belongs to
        // the controller.
        controller->PrefabName = "Unused/" + dialog;
        controller->Init();
        return controller;
    }
    // Throws on an unknown name, so a misspelt part ends the test with that name and not with a
    // null pointer.
    static SceneObject& Part(const engine::Component& screen, std::string_view name) {
        SceneObject* part = engine::FindNearestBelow(screen.Object(), name);
        if (!part) throw engine::Error("no " + std::string(name));
        return *part;
    }
    static bool Shows(const engine::Component& screen, std::string_view name) {
        return Part(screen, name).IsActive();
    }
    // Selects a mission on the map and copies its mark from the interface's state into the
    // player's, before the controller is initialised.
    Ref<UiZombie3DController> Previewer() {
        game.Play("tap Mission 23\nwait 1 seconds");
        game.Player().curMissionSelect = GUIManager::UIState()->MissionInfoData.IdMark;
        return ControllerOf<UiZombie3DController>("UiZombie3D");
    }
};

}  // namespace

TEST_F(OlderScreens, TheLoadingBarNeverMovesBack) {
    const auto view = Make<LoadingView>();
    view->Reset();
    // Progress comes in percent and the bar runs from 0 to 1. After 40 the report of 30 leaves it
    // at 0.4, and 100 fills it. The view may not count as completed before the last report.
    for (const auto& [progress, shown] : {std::pair(40.0f, 0.4f), {30.0f, 0.4f}, {100.0f, 1.0f}}) {
        EXPECT_FALSE(view->IsCompleted);
        view->ShowProgressLoading({progress, "", ""}, 0.25f);
        game.Run(0.5f);
        EXPECT_FLOAT_EQ(view->_progressBarValue->Amount(), shown);
    }
    EXPECT_TRUE(view->IsCompleted);
}

TEST_F(OlderScreens, TheLoadingViewShowsOneTipOrAPicture) {
    const auto view = Make<LoadingView>();
    SceneObject& tips = Part(*view, "_tipContainer");
    const int before = tips.ChildCount();
    // Tip 2 is asked for twice but built once: two children are added, the first for tip 2 and the
    // second for tip 1. Asking again shows the first and hides the second.
    for (const int tip : {2, 1, 2}) view->ShowTip(tip, false);
    ASSERT_EQ(tips.ChildCount(), before + 2);
    EXPECT_TRUE(tips.Child(before).IsActiveSelf());
    EXPECT_FALSE(tips.Child(before + 1).IsActiveSelf());
    EXPECT_FALSE(Shows(*view, "_background"));
    // With -1 there is no tip to show, and the flag brings the raid boss picture in place of the
    // plain background.
    view->ShowTip(-1, true);
    EXPECT_TRUE(Shows(*view, "_raidBoss") && !Shows(*view, "_background"));
}

TEST_F(OlderScreens, TheIntroGoesFromTheLogoToTheSplash) {
    const auto view = Make<IntroView>();
    view->Show();
    game.Run(0.5f);
    // The parts stay in the scene and are faded, so their opacity is compared and not whether they
    // are active.
    const auto alpha = [&](const char* name) {
        return Part(*view, name).Get<engine::CanvasGroup>()->Alpha();
    };
    EXPECT_EQ(alpha("_langOptions"), 0);
    // The language options are still invisible at this point; the click brings them, while the
    // change from logo to splash goes on by itself.
    Part(*view, "_languageBtn").Get<engine::Button>()->Click();
    game.Run(3.2f);
    EXPECT_THAT((std::array{alpha("_logo"), alpha("_splash"), alpha("_langOptions")}), ElementsAre(0, 1, 1));
}

TEST_F(OlderScreens, TheMissionPanelRecommendsAGun) {
    const auto panel = Make<ControlMission>();
    // The battle is chosen before Init, so the panel is filled for it from the beginning.
    game.Player().curBattleIDSelect = 22;
    panel->Init();
    panel->ShowMe();
    panel->UpdateChallengeUI();
    EXPECT_EQ(panel->txtX->Text(), "X");
    const auto textOf = [&](const char* label) {
        return std::string(Part(*panel, label).Get<engine::Label>()->Text());
    };
    // Kept as a copy, because the label is written again when the next battle is chosen.
    const std::string cash = textOf("lbcashReward");
    game.Player().curBattleIDSelect = 60;
    panel->UpdateChallengeUI();
    EXPECT_NE(textOf("lbcashReward"), cash) << "the next mission's";
    panel->UpdateGunStartUI(3);
    EXPECT_EQ(panel->addStarNum->Text(), "");
    // The gun he has equipped in slot 0 is offered for an upgrade, while another one is only
    // recommended for a look. The lookup is dereferenced, so that slot must be filled.
    for (const auto& [gun, text] :
         {std::pair(*game.Player().userData->EquipedItems().Find(0), "UPGRADE"), {14, "CHECK IT"}}) {
        panel->SetChallengeGun(gun);
        panel->RefreshBtnRecommend();
        EXPECT_EQ(panel->lbGunRecom->Text(), text);
    }
}

TEST_F(OlderScreens, TheMissionPanelLocksWhatIsNotOpen) {
    const auto panel = Make<ControlMission>();
    panel->Init();
    // A locked mode hides the start button and says so, but the raid boss shows neither the button
    // nor the lock.
    const struct {
        MissionType type;
        bool starts, saysLocked;
    } cases[] = {{MissionType::Normal, true, false},
                 {MissionType::Sniper, false, true},
                 {MissionType::Endless, false, true},
                 {MissionType::RaidBoss, false, false}};
    for (const auto& [type, starts, saysLocked] : cases) {
        game.Player().SetMissiontype(type);
        panel->ShowMe();
        EXPECT_EQ(Shows(*panel, "btnStart"), starts);
        EXPECT_EQ(Shows(*panel, "unlockEndLess"), saysLocked);
        // A finished download brings the start button even where the mode was locked a moment ago;
        // only the raid boss stays without it.
        panel->DownloadSceneDone();
        EXPECT_EQ(Shows(*panel, "btnStart"), type != MissionType::RaidBoss);
    }
    EXPECT_EQ(game.Player().subMapState(), SubMapState::MAP_STATE_BATLE);
    panel->AutoScaleIphoneX(), panel->AutoScale34(), panel->AutoScale85();
    // The panel's own selection reaches the player only when the bot's information reports that it
    // is ready.
    panel->curMissionSelect = 7;
    panel->Object().GetBelow<ControlBotPlayerInfo>(true)->OnReady.Raise();
    EXPECT_EQ(game.Player().curMissionSelect, 7);
    panel->HideMe();
    EXPECT_EQ(game.Player().subMapState(), SubMapState::MAP_STATE_NONE);
}

TEST_F(OlderScreens, ANoticeOfTheFlatMapGoesByItsButton) {
    // Builds a label below an object named like a button, since the notice goes by the name above
    // it. The text is set before the notice is added, so a notice that leaves it alone can be
    // recognised.
    const auto notice = [&](const char* button) {
        const auto label =
            SceneObject::Create("Notice", SceneObject::Create(button).Get())->Add<engine::Label>();
        label->SetText("as it was");
        label->Object().Add<ControlMap2DNotice>();
        return label;
    };
    const auto store = notice("Store"), other = notice("Other");
    game.Run(0.1f);
    // Without a sale the store's notice is emptied, not left with its old text.
    EXPECT_EQ(store->Text(), "");
    // The flag is set before the event is raised, so whoever hears the event already finds the
    // sale running.
    ServerConfigManager::instance()->isSaleOffEventEnable = true;
    game.Player().CheckSaleOffEventNotification.Raise();
    EXPECT_EQ(store->Text(), "Sale");
    EXPECT_EQ(other->Text(), "as it was");
}

TEST_F(OlderScreens, AListClosesWhenTheChoiceLeavesIt) {
    const auto list = SceneObject::Create("List");
    const auto first = game.Add<UIPopupElement>(), second = game.Add<UIPopupElement>();
    first->Init(*list), second->Init(*list);
    // The choice moves to another element of the same list, which keeps it open. Below, it moves
    // to nothing, and the list closes.
    first->OnSelect(false, &second->Object());
    EXPECT_TRUE(list->IsActive());
    second->OnSelect(false, nullptr);
    EXPECT_FALSE(list->IsActive());
}

TEST_F(OlderScreens, TheEndlessCardHearsOnlyOfItsOwnDownload) {
    const auto card = Make<EndlessView>();
    card->EnableObjectsByStatus(false);
    // The check at the head of the second round proves that the download for "MissionInfoView"
    // changed nothing. Only the one for "EndlessView" brings the button.
    for (const std::string view : {"MissionInfoView", "EndlessView"}) {
        EXPECT_FALSE(Shows(*card, "btnStart"));
        GameDirector::Events().HandleEvent(
            DownloadSceneActionEvent(DownloadSceneAction::DownloadDone, {"currentView=" + view}));
    }
    EXPECT_TRUE(Shows(*card, "btnStart"));
    GameDirector::Events().HandleEvent(EndlessViewActionEvent(EnlessViewAction::KeepMissionType));
    EXPECT_TRUE(card->keepmissiontype);
}

TEST_F(OlderScreens, ThePreviewerShowsEachKindOfTheMissionWithItsNotes) {
    const auto controller = Previewer();
    EXPECT_FALSE(controller->GetListIDZB().empty());
    UiZombie3D& screen = *controller->uiZombie3D;
    // The beacon is given last but must come out first. Fields that are not named here keep their
    // defaults.
    screen.Show({{.idZB = 4, .zombieType = 38},
                 {.idZB = 1, .idShield = 1, .zombieType = 1},
                 PreviewZBInfo::Beacon(1)});
    ASSERT_EQ(screen.listIFZB.size(), 3u);
    EXPECT_TRUE(screen.listIFZB.front().IsBeacon());
    // Lets the screen settle, then lists the notes that point at a part, each as its title and the
    // part's name. Notes without a part are left out.
    const auto notesShown = [&] {
        game.Run(0.2f);
        std::vector<std::string> notes;
        for (const auto& note : screen.Object().GetAllBelow<PreviewNote>())
            if (note->part) notes.push_back(note->title->Text() + " " + note->part->Name());
        return notes;
    };
    EXPECT_THAT(notesShown(), ElementsAre("PYLON HEAD"));
    screen.NextZB();
    EXPECT_THAT(notesShown(), ElementsAre("WEAK POINT Shield", testing::StartsWith("VERY DANGER")));
    // Two more steps from index 1 end at 2, the last of three entries, so there is no coming
    // round. The click directly after the drag does not close the screen; the one 0.6 seconds
    // later does.
    screen.NextZB(), screen.NextZB(), screen.OnDrag(10, 0), screen.OnClick();
    EXPECT_EQ(screen.indexShow, 2);
    EXPECT_TRUE(game.Player().isOpenIntroNewZombie);
    game.Run(0.6f);
    screen.OnClick();
    EXPECT_FALSE(game.Player().isOpenIntroNewZombie);
}

TEST_F(OlderScreens, ThePreviewersNotesOnGearComeFirst) {
    // The texts depend on the gear's type and flags, so the test brings its own three rows: 1 for
    // the hat, 2 for the shield and 3 for the energy shield.
    Fill<EquipmentItem>(ConfigManager::instance()->configEquipment,
                        "EquipmentId EquipmentType ApplyBiasHealth IsImmortal",
                        {"1 1 false false", "2 6 false true", "3 15 false false"});
    const auto texts = [](PreviewZBInfo entry) {
        std::vector<std::string> found;
        for (const auto& note : UiZombie3D::NotesOf(entry)) found.push_back(note.text);
        return found;
    };
    EXPECT_THAT(texts({.idHat = 1, .idShield = 2, .idEnergyShield = 3, .zombieType = 1}),
                ElementsAre("Shoot the hat off", "Aim past the shield", "Wear it down first"));
    // There is no row 99, so that shield yields no note, and the note on the zombie's own way of
    // striking appears after the hat's. With three pieces of known gear it did not appear.
    EXPECT_THAT(texts({.idHat = 1, .idShield = 99, .zombieType = 1}),
                ElementsAre("Shoot the hat off", "Strikes at arm's length"));
}

TEST_F(OlderScreens, TheSkipDialogTellsWhatClosedIt) {
    const auto controller = ControllerOf<GuiSkipQuestController>("GuiSkipQuestEvent");
    std::vector<engine::Value> told;
    // Collects the reason given at each closing, in order.
    controller->OnClosed.Add([&](const engine::Value& why) { told.push_back(why); });
    const std::vector<engine::Value> quest{7, true};
    controller->Show(quest);
    EXPECT_EQ(controller->guiEvent->questId, 7);
    // Both calls report, also the second one on a dialog that was already hidden. Without
    // arguments the reason is 0; otherwise it is the first argument, here the quest's number 7.
    controller->Hide({}), controller->Hide(quest);
    EXPECT_THAT(told, ElementsAre(engine::Value(0), engine::Value(7)));
}

TEST_F(OlderScreens, TheAimDialogSetsOneKindOfSmoothing) {
    // The setting ends up in an InputManager, which the last line looks for in the running battle.
    game.StartBattle(23);
    const auto dialog = ControllerOf<GuiMovingSettingController>("GuiMovingSettingEvent")->guiEvent;
    dialog->cbType1->SetOn(true);
    // The boxes exclude each other: turning the third on turns the first off. The choice is read
    // from the InputManager after the OK button.
    dialog->cbType3->SetOn(true);
    EXPECT_FALSE(dialog->cbType1->IsOn());
    Part(*dialog, "BtnOK").Get<engine::Button>()->Click();
    EXPECT_EQ(engine::FindFirst<InputManager>()->smoothType, SmoothType::SMOOTH_TYPE_3);
}

}  // namespace Orvale::test
