#pragma once

namespace Orvale {

// Which skins the player's guns wear.
class GunSkinManager {
public:
    static int GetCurSkinIndex(int gunId);  // 0 for none
};

}  // namespace Orvale
