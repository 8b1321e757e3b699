/*
 * Takes a script from the choice of a boss to the start of a raid battle. ChooseBoss opens the
 * selection screen and Fill clones the lobby template; neither calls the other. Fill starts
 * GatherSquad on the clone, which resets the shared player lists, enters the user, fills the other
 * places and shows the lobby. Its ready signal then destroys the lobby and starts the battle.
 */
#include "unused/liveops/raid_boss/squad_lobby.h"

#include "engine/host/script_target.h"
#include "engine/scene/template.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "liveops/raid_boss/raid_boss_controller.h"
#include "ui/gui_manager.h"
#include "ui/host/older_gui_manager.h"
#include "unused/game/helpers/username_generator.h"
#include "unused/liveops/raid_boss/control_bot_player_info.h"
#include "unused/liveops/raid_boss/raidboss_selection.h"

namespace Orvale {

DESCRIBE(SquadLobby, ChooseBoss, Fill)

namespace {

const engine::ScriptTarget squadLobbyInScripts([] { return &SquadLobby::Instance(); });

constexpr double kArmourOfOthers = 50;

engine::Routine<> GatherSquad(engine::Ref<ControlBotPlayerInfo> lobby) {
    // These lists are static and outlive a lobby, so without the clearing an earlier squad would
    // still be in them.
    RaidbossPlayerInfo::raidbossPlayerInfos->clear();
    RaidbossPlayerInfo::raidbossPlayerInfoList->clear();
    const auto user = std::make_shared<RaidbossPlayerInfo>();
    const RaidBossController::Guns guns = RaidBossController::GetUserInfo();
    const std::string& name = DSystem::instance()->userData->playerName;
    user->name = name.empty() ? "Player" : name;
    user->mainGunId = guns.mainGunId, user->gundLv = guns.gundLv, user->skinId = guns.skinId;
    user->subGunId = guns.subGunId, user->subGundLv = guns.subGundLv, user->subSkinId = guns.subSkinId;
    RaidbossPlayerInfo::Join(user);
    lobby->Init();
    co_await UsernameGenerator::GenerateName();
    // Counting starts at 1 because the user has already joined: a squad of 4 gets ids 1, 2 and 3,
    // a squad of 1 gets nobody else.
    for (int id = 1; id < lobby->SquadSize(); ++id) lobby->AddPlayer(id, kArmourOfOthers, false, false);
    // Added before ShowSync is awaited, so that a ready signal given during it is heard.
    lobby->OnReady.Add([lobby] {
        lobby->Object().Destroy();
        RaidBossController::Instance().StartBattle();
    });
    co_await lobby->ShowSync();
}

}  // namespace

SquadLobby& SquadLobby::Instance() {
    static SquadLobby lobby;
    return lobby;
}

void SquadLobby::ChooseBoss() { GUIManager::instance()->ShowView<Screen_RaidbossSelectionView>(); }

void SquadLobby::Fill() {
    GuiManager& host = *GuiManager::instance();
    const auto lobby = engine::Template::Named("Prefab/UI/Raid/Lobby")->Clone(&host.UIRoot());
    lobby->Get<ControlBotPlayerInfo>()->StartRoutine(GatherSquad(lobby->Get<ControlBotPlayerInfo>()));
}

}  // namespace Orvale
