#include "ui/parts/tool_tip.h"

#include <algorithm>

#include "engine/core/per_run.h"
#include "engine/input/input.h"
#include "engine/input/screen.h"
#include "engine/scene/template.h"
#include "meta/boxes/screens/gacha_box_tool_tip.h"
#include "meta/skins/gun_skin_tool_tip.h"
#include "ui/rect_transform_extensions.h"

namespace Orvale {

DESCRIBE(ToolTip, _pivot, _gunSkinToolTip, _gachaBoxToolTip, thingToolTip)

namespace {
engine::PerRun<engine::Ref<ToolTip>> sharedToolTip;
// The least distance from a card to the edge of the screen, as a part of the screen's height.
constexpr float kToolTipScreenEdge = 0.02f;

bool AnyTouch(bool (engine::Touch::*is)() const) { return std::ranges::any_of(engine::Input::Touches(), is); }
}  // namespace

engine::Ref<ToolTip> ToolTip::Instance() {
    if (!*sharedToolTip) {
        *sharedToolTip = engine::Template::Named("Prefab/UI/ToolTip")->Clone()->Get<ToolTip>();
        (*sharedToolTip)->Hide();
    }
    return *sharedToolTip;
}

void ToolTip::ShowGunSkinToolTip(engine::SceneObject& parent, engine::SceneObject& cell,
                                 const ToolTipOffset& cardOffset, int gunId, int skinId,
                                 engine::Vec2 centre) {
    Open(*_gunSkinToolTip, parent, cell, cardOffset, centre);
    _gunSkinToolTip->Refresh(gunId, skinId);
    Follow();
}

void ToolTip::ShowBoxToolTip(engine::SceneObject& parent, engine::SceneObject& cell,
                             const ToolTipOffset& cardOffset, int boxId, engine::Vec2 centre) {
    Open(*_gachaBoxToolTip, parent, cell, cardOffset, centre);
    _gachaBoxToolTip->Refresh(boxId, std::exchange(InEvent, std::nullopt));
    Follow();
}

void ToolTip::ShowThingToolTip(engine::SceneObject& parent, engine::SceneObject& cell,
                               const ToolTipOffset& cardOffset, const ThingToolTip::Words& words) {
    Open(*thingToolTip, parent, cell, cardOffset, {});
    thingToolTip->Refresh(words);
    Follow();
}

// If the tooltip opens in the frame in which a touch begins, the player holds the cell, and the tooltip
// closes when he lets go. He couldn't reach the buttons on the card, so they are hidden. A second tap on the
// same cell closes the tooltip.
void ToolTip::Open(const ToolTipFormat& card, engine::SceneObject& parent, engine::SceneObject& cell,
                   const ToolTipOffset& cardOffset, engine::Vec2 centre) {
    const bool isTappedAgain = Object().IsActive() && closesNext && followingRT == &cell;
    screenCenter = centre == engine::Vec2{} ? engine::Screen::Size() / 2 : centre;
    followingRT = &cell;
    offset = cardOffset;
    closesNext = AnyTouch(&engine::Touch::Began);
    for (const auto& button : card.Object().GetAllBelow<engine::Button>(/*withInactive=*/true))
        button->SetActive(!closesNext);
    _gunSkinToolTip->Object().SetActive(&card == _gunSkinToolTip.Get());
    _gachaBoxToolTip->Object().SetActive(&card == _gachaBoxToolTip.Get());
    thingToolTip->Object().SetActive(&card == thingToolTip.Get());
    Object().SetParent(&parent);
    Object().SetLocalScale(engine::Vec3::One());
    Object().SetActive(!isTappedAgain);
}

// Keeps the card beside its cell, on the side towards the middle of the screen.
void ToolTip::Follow() {
    const engine::Vec3 place = followingRT->Position();
    const bool isRight = place.x >= screenCenter.x, isTop = place.y >= screenCenter.y;
    SetPosition(place);
    _pivot->Get<engine::Box>()->SetOffset(
        {isRight ? offset.leftX : offset.rightX, isTop ? offset.bottomY : offset.topY});
    for (const auto& card : _pivot->GetAllBelow<ToolTipFormat>(/*withInactive=*/false)) {
        card->RefreshPivot(/*showLeft=*/isRight, /*showBottom=*/isTop);
        KeepOnScreen(*card->Get<engine::Box>());
    }
}

void ToolTip::KeepOnScreen(const engine::Box& card) {
    engine::Canvas::LayoutNow();
    const engine::Rect screen = engine::Rect::Between({}, engine::Screen::Size());
    const engine::Rect allowed = screen.Grown(-kToolTipScreenEdge * screen.height);
    const engine::Vec2 move = RectTransformExtensions::WayInto(card.AreaOnScreen(), allowed);
    SetPosition(Position() + engine::Vec3(move));
}

void ToolTip::OnFrame() {
    const bool hasLetGo = closesNext && AnyTouch(&engine::Touch::Ended);
    if (!followingRT || hasLetGo) return Hide();
    if (AnyTouch(&engine::Touch::Began)) closesNext = true;
    Follow();
}

}  // namespace Orvale
