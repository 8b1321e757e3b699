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
    // Goes to the map. RealGame explains `profile` and `entries`.
    explicit GunBattle(const std::string& profile = "mission3", std::string_view entries = "{}")
        : RealGame(profile, entries) {
        GoToMap();
    }

    // Gives the player this gun and its skin, if he lacks them, and puts the gun into one of his two slots (0
    // or 1). To be called before the battle. `picName` is the gun's name, such as "AK47". Skin 0 is its usual
    // look.
    static void Equip(int slot, const std::string& picName, int skin = 0) {
        DSystem& system = *DSystem::instance();
        const int id = ConfigManager::instance()->configItem()->GetConfigByName(picName)->idItem;
        if (!system.CheckHaveGun(id))
            system.InventoryUpdate(id, system.userData->GunLevel(), /*unlock=*/true);
        if (skin > 0) system.UnlockGunSkinOnly(picName, skin, /*autoEquip=*/true);
        system.EquipedItems(slot, id);
    }
    // From now on the bot aims and reacts like an average player. He holds this gun, and has exactly the
    // power that the map recommends for each mission.
    static void PlayAsPerson(const std::string& picName);
    void Begin(int mission = 3) {
        StartBattle(mission);
        WaitUntilReady();
    }

    static PlayerController& Player() { return *DSystem::instance()->player; }
    static GunController& Gun() { return *Player().gun; }
    // How many bullets are left in the gun before it has to be reloaded.
    static int Bullets() { return Player().bulletController->curBullet(); }
    static MainUIEvent& Hud() { return *MainUIEvent::Current(); }

    void WaitUntilReady() {  // until the gun can fire
        RunUntil([] { return Gun().handStatus == TwoHandStatus::Idle && Gun().gunLoader; }, "the gun", 10);
    }
    static void PullTrigger(bool isPulled) { Hud().OnFireBtnPressEvent(isPulled, Player()); }
    void FireOneBullet() {
        const int before = Bullets();
        PullTrigger(true);
        RunUntil([&] { return Bullets() < before; }, "a shot", 5);
        PullTrigger(false);
    }
    // Fires once, and waits until the bullet has arrived and the gun is ready again.
    void Shoot() {
        FireOneBullet();
        Run(0.6f);  // seconds of a bullet's flight
        WaitUntilReady();
    }
    static void AimAt(engine::Vec3 point) {
        Player().Object().LookAt(point);
        Player().SetPlayerRotation(Player().Turn());
    }
    static void AimAtTheSky() {
        AimAt(Player().Position() + Player().Object().Forward().Flat() + engine::Vec3::Up());
    }

    // Takes the next enemies that appear, and puts them in a row before the player, one behind the other.
    // They don't move, and are too tough to die. The player aims at the last of them.
    std::vector<engine::Ref<ZombieBase>> LineUp(std::size_t count) {
        constexpr float kAppears = 3;  // seconds in which the last enemy has appeared completely
        constexpr float kNearest = 3, kBetween = 1.5f;  // metres
        const auto active = [] { return ZombiePoolManager::Instance()->ZombiesActive(); };
        RunUntil([&] { return active().size() >= count; }, "enemies");
        std::vector<engine::Ref<ZombieBase>> row = active();
        row.resize(count);
        Run(kAppears);
        // The direction in which the player began the battle.
        const engine::Vec3 ahead =
            engine::Rotation::Euler(0, Player().PlayerRotationDefaltY, 0) * engine::Vec3::Forward();
        engine::Vec3 place =
            Player().Position() - engine::Vec3::Up() * PlayerController::PlayerStandHeight + ahead * kNearest;
        for (const auto& enemy : row) {
            place += ahead * kBetween;
            Hold(*enemy, place);
        }
        Frame();
        AimAt(row.back()->bodyPart->Position());
        Frame();
        return row;
    }

    // Puts the enemy at this place, where he stands still, faces the player and is too tough to die.
    static void Hold(ZombieBase& enemy, engine::Vec3 place);
    // Gives the enemy and each of his limbs so much health that no gun can kill him.
    static void MakeTough(ZombieBase& enemy);
};

}  // namespace Orvale::test
