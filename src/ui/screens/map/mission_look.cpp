#include "ui/screens/map/mission_look.h"

#include "ui/gui_manager.h"

namespace Orvale {

// The icons are named after difficulties, but stand for moods.
const MissionLook* MissionLook::Of(int difficulty) {
    static constexpr MissionLook kLooks[] = {{"btn_battle_easy", 101838, 0xFFFF00},
                                             {"btn_battle_medium", 101839, 0xFFBF00},
                                             {"btn_battle_hard", 101840, 0xFF7F00},
                                             {"btn_battle_hell", 101841, 0xFF8CC8},
                                             {"btn_battle_rip", 101842, 0xC89CFF}};
    return difficulty >= 1 && difficulty <= std::ssize(kLooks) ? &kLooks[difficulty - 1] : nullptr;
}

engine::Ref<engine::Picture> MissionLook::Sprite(std::string_view name) {
    return name.find('/') == name.npos ? GUIManager::instance()->GetSpriteRGBA(name)
                                       : engine::Picture::Named(name);
}

}  // namespace Orvale
