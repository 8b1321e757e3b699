#pragma once

#include <string>
#include <vector>

#include "config/config_manager.h"
#include "config/tables/guns/config_weapon.h"
#include "engine/core/time.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "guns/bullet_controller.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "tests/support/real_game.h"
#include "ui/screens/hud/main_ui_event.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"

namespace Orvale::test {

// A real battle, with the guns that a test wants in the player's hands.
class GunBattle : public RealGame {
public:
    explicit GunBattle(const std::string& profile = "mission3", std::string_view entries = "{}")
        : RealGame(profile, entries) {
        GoToMap();
    }

    // Before the battle.
    static void Equip(int slot, const std::string& picName, int skin = 0) {
        DSystem& system = *DSystem::instance();
        const int id = ConfigManager::instance()->configItem()->GetConfigByName(picName)->idItem;
        if (!system.CheckHaveGun(id)) system.InventoryUpdate(id, system.userData->GunLevel(), true);
        if (skin > 0) system.UnlockGunSkinOnly(picName, skin, true);
        system.EquipedItems(slot, id);
    }
    // From now on the bot is an average player, and has this gun and the power that the card of each mission
    // ticks.
    static void PlayAsPerson(const std::string& picName);
    void Begin(int mission = 3) {
        StartBattle(mission);
        WaitUntilReady();
    }

    static PlayerController& Player() { return *DSystem::instance()->player; }
    static GunController& Gun() { return *Player().gun; }
    static int Bullets() { return Player().bulletController->curBullet(); }
    static MainUIEvent& Hud() { return *MainUIEvent::Current(); }

    void WaitUntilReady() {
        RunUntil([] { return Gun().handStatus == TwoHandStatus::Idle && Gun().gunLoader; }, "the gun", 10);
    }
    static void PullTrigger(bool isPulled) { Hud().OnFireBtnPressEvent(isPulled, Player()); }
    void FireOneBullet() {
        const int before = Bullets();
        PullTrigger(true);
        RunUntil([&] { return Bullets() < before; }, "a shot", 5);
        PullTrigger(false);
    }
    // One shot, up to its arrival.
    void Shoot() {
        FireOneBullet();
        Run(0.6f);
        WaitUntilReady();
    }
    static void AimAt(engine::Vec3 point) {
        Player().Object().LookAt(point);
        Player().SetPlayerRotation(Player().Turn());
    }
    static void AimAtTheSky() {
        AimAt(Player().Position() + Player().Object().Forward().Flat() + engine::Vec3::Up());
    }

    // The first enemies to come, held still in a row before the player, and too tough to die.
    std::vector<engine::Ref<ZombieBase>> LineUp(std::size_t count) {
        const auto acting = [] { return ZombiePoolManager::Instance()->ZombiesActive(); };
        RunUntil([&] { return acting().size() >= count; }, "enemies");
        std::vector<engine::Ref<ZombieBase>> row = acting();
        row.resize(count);
        Run(3);  // the last has appeared
        const engine::Vec3 ahead =
            engine::Rotation::Euler(0, Player().PlayerRotationDefaltY, 0) * engine::Vec3::Forward();
        engine::Vec3 place =
            Player().Position() - engine::Vec3::Up() * PlayerController::PlayerStandHeight + ahead * 3;
        for (const auto& enemy : row) Hold(*enemy, place += ahead * 1.5f);
        Frame();
        AimAt(row.back()->bodyPart->Position());
        Frame();
        return row;
    }

    static void Hold(ZombieBase& enemy, engine::Vec3 place);
    static void MakeTough(ZombieBase& enemy);  // too tough to die
};

}  // namespace Orvale::test
