#include "ui/user_manager.h"

#include "game/d_system.h"
#include "ui/game_director.h"

namespace Orvale {

UserManager::UserManager() { GameDirector::Events().AddEventHandler<&UserManager::Dispatch>(this); }
UserManager::~UserManager() { GameDirector::Events().RemoveEventHandler<&UserManager::Dispatch>(this); }

DataNetworkTransfer::UserData& UserManager::UserData() const { return *DSystem::instance()->userData; }

bool UserManager::LoadLocalUserData() { return DSystem::instance()->LoadGameLocal(); }

void UserManager::Dispatch(const UserDataActionEvent&) {
    DSystem::instance()->SaveGameLocal();
    GameDirector::Events().HandleEvent(OnUserDataChangeEvent{});
}

}  // namespace Orvale
