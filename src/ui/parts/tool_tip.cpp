#include "ui/parts/tool_tip.h"

#include "engine/core/per_run.h"
#include "engine/input/input.h"
#include "engine/input/screen.h"
#include "engine/scene/template.h"
#include "meta/boxes/box_gacha_manager.h"
#include "meta/cards/card_system_controller.h"
#include "meta/cards/item_card_info.h"
#include "meta/skins/gun_skin_tool_tip.h"

namespace Orvale {

DESCRIBE(GachaBoxToolTip, _txtBoxName, txt_TotalCardAmount, img_boxIcon, lst_ItemCardInfo)
DESCRIBE(ToolTip, _pivot, _gunSkinToolTip, _gachaBoxToolTip)

namespace {
engine::PerRun<engine::Ref<ToolTip>> sharedToolTip;
}

void GachaBoxToolTip::Refresh(int boxId, std::optional<bool> inEvent) {
    const auto generate = inEvent.value_or(true) ? BoxGachaManager::GenerateNewBoxData
                                                 : BoxGachaManager::GenerateNewBoxDataMainMission;
    const BoxItemData box = generate(boxId, 0, BoxEarnLocation::SHOP, 0);
    std::vector<ItemCardInfoData> guaranteed;
    for (const CardRarity rarity : kCardRarities)
        if (box.Of(rarity).guarantee >= 1) guaranteed.push_back({rarity, box.Of(rarity).guarantee});
    lst_ItemCardInfo.Show(guaranteed,
                          [](ItemCardInfo& slot, const ItemCardInfoData& cards) { slot.Init(cards); });
    const Space space = !inEvent ? Space::Current : *inEvent ? Space::Event : Space::Normal;
    img_boxIcon->SetPicture(CardSystemController::GetSpriteRGBA(box.boxImage));
    txt_TotalCardAmount->SetText("x{0}", BoxGachaManager::CalculateTotalCard(boxId, 0, space));
    _txtBoxName->SetText(box.boxName);
}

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
}

void ToolTip::ShowBoxToolTip(engine::SceneObject& parent, engine::SceneObject& cell,
                             const ToolTipOffset& cardOffset, int boxId, engine::Vec2 centre) {
    Open(*_gachaBoxToolTip, parent, cell, cardOffset, centre);
    _gachaBoxToolTip->Refresh(boxId, std::exchange(InEvent, std::nullopt));
}

void ToolTip::Open(const ToolTipFormat& card, engine::SceneObject& parent, engine::SceneObject& cell,
                   const ToolTipOffset& cardOffset, engine::Vec2 centre) {
    screenCenter = centre == engine::Vec2{} ? engine::Screen::Size() / 2 : centre;
    followingRT = &cell;
    offset = cardOffset;
    _gunSkinToolTip->Object().SetActive(&card == _gunSkinToolTip.Get());
    _gachaBoxToolTip->Object().SetActive(&card == _gachaBoxToolTip.Get());
    Object().SetParent(&parent);
    Object().SetLocalScale(engine::Vec3::One());
    Object().SetActive(true);
    Follow();
}

void ToolTip::Follow() {
    const engine::Vec3 place = followingRT->Position();
    const bool isRight = place.x >= screenCenter.x, isTop = place.y >= screenCenter.y;
    SetPosition(place);
    _pivot->Get<engine::Box>()->SetOffset(
        {isRight ? offset.leftX : offset.rightX, isTop ? offset.bottomY : offset.topY});
    for (const auto& card : _pivot->GetAllBelow<ToolTipFormat>(false)) card->RefreshPivot(isRight, isTop);
}

void ToolTip::OnFrame() {
    const auto& touches = engine::Input::Touches();
    if (!followingRT || (!touches.empty() && touches.front().Ended())) return Hide();
    Follow();
}

}  // namespace Orvale
