#pragma once

#include <optional>

namespace Orvale {

// The switches of the developers' console. In a live build they all stay as they begin.
class FastPlay {
public:
    static bool localConfig();  // tables come from the built-in assets, not from bundles
    static void SetLocalConfig(bool on);

    static bool IsCheatSkill();  // skills trigger whenever they may
    static void SetIsCheatSkill(bool on);

    static int CheatDamage();  // 0: every hit does 1; the largest number: every hit kills
    static void SetCheatDamage(int mode);
    static std::optional<double> ForcedDamage();  // what that makes of a hit

    static bool UnhideSkin();  // the shop shows all skins
    static void SetUnhideSkin(bool on);

    static int missionID();  // takes the place of the chosen mission; 0 for none
    static void SetMission(int id);
    static void SetUseCheatSaveMission(bool on);  // it is the one that the settings store has
};

}  // namespace Orvale
