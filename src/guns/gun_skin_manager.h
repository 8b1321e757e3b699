#pragma once

namespace Orvale {

// Which skins the player's guns wear.
class GunSkinManager {
public:
    static int GetCurSkinIndex(int gunId);  // 0 for none
    static float GetFreezeTime(int gunId);  // seconds
};

}  // namespace Orvale
