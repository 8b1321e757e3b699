#pragma once

namespace Orvale {

// The developers' console.
class FastPlay {
public:
    static bool& localConfig();  // tables come from the built-in assets, not from bundles

    static bool IsCheatSkill();  // skills trigger whenever they may. Never in live builds
    static void SetIsCheatSkill(bool on);
};

}  // namespace Orvale
