/*
 * Keeps a text on a rising point of the world for a second. Init sets the point and the time, and
 * each frame lifts the point, projects it to the screen again and fades the label with the time
 * left.
 */
#include "unused/ui/screens/hud/text_3d.h"

#include "engine/core/time.h"
#include "game/game_hub.h"
#include "ui/screens/hud/overlays/on_screen.h"

namespace Orvale {

DESCRIBE(Text3D, label, icon, icons)

void Text3D::Init(std::string_view text, engine::Vec3 position, const engine::Colour& colour, int iconIndex) {
    label->SetText(text);
    label->SetColour(colour);
    posWorld = position;
    timeUp = 1;
    icon->SetActive(iconIndex != -1);
    if (iconIndex == -1) return;
    // An index past the list falls back to the first picture.
    SetSprite(icons.at(iconIndex < std::ssize(icons) ? iconIndex : 0));
    icon->Box().SetOffset(iconIndex == 5 ? engine::Vec2{26, 7} : engine::Vec2{45, 0});
}

void Text3D::OnFrame() {
    // The time starts at 0, so nothing moves before Init; the IGM state freezes the text without
    // using up its time.
    if (timeUp <= 0 || GameHub::instance()->gameCurState == GameState::GAME_STATE_IGM) return;
    timeUp -= engine::Time::Delta();
    posWorld.y += 0.015f;
    PutOnScreen(Object(), ScreenPointOf(posWorld));
    label->SetAlpha(engine::Clamp01(timeUp));
}

}  // namespace Orvale
