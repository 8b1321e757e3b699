#include "skills/frame/skill_buff.h"

#include "guns/gun_buffs.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"

namespace Orvale {

using namespace engine;

DESCRIBE(SkillBuff)

void SkillBuff::Begin(GunController& buffed, const std::string& name, const Numbers& next) {
    End();
    gun = buffed;
    source = name;
    numbers = next;
    cycle = StartRoutine(ComeAndGo());
}

void SkillBuff::End() {
    cycle.Stop();
    if (gun) Switch(false);
}

Routine<> SkillBuff::ComeAndGo() {
    for (;;) {
        Switch(true);
        co_await Seconds(numbers.seconds);
        Switch(false);
        co_await Seconds(numbers.pause);
    }
}

void SkillBuff::Switch(bool isOn) {
    // A factor of 1 ends the buff.
    GunBuffs::SetInterval(*gun, source, isOn ? numbers.pace : 1);
    GunBuffs::SetCriticals(*gun, source, isOn ? numbers.criticals : 1);
    GunBuffs::SetDamage(*gun, source, isOn ? numbers.damage : 1);
    for (const auto& effect : Object().Children()) effect->SetActive(isOn);
}

void SkillBuff::OnLateFrame() {
    if (gun) Object().SetPlace(gun->OBFire().Position(), gun->playerController->Turn());
}

}  // namespace Orvale
