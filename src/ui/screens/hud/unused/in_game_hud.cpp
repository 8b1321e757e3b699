#include "ui/screens/hud/unused/in_game_hud.h"

#include <algorithm>
#include <array>

#include "battle/gameplay.h"
#include "core/is_one_of.h"
#include "game/d_system.h"
#include "guns/gun_controller.h"
#include "meta/medals/medal_system_helper.h"
#include "player/player_controller.h"
#include "ui/game_director.h"

namespace Orvale {

using engine::Ease;

DESCRIBE(InGameHUDItem)
DESCRIBE(HUDTechCtrl, _techLiteTemplate, _techRoot)
DESCRIBE(HUDMedalCtrl, _medalLiteTemplate, _medalRoot)
DESCRIBE(InGameHUD, hudRoot, huds)
DESCRIBE(TechEffectCtrl, _canvasGroup, _lbValue, _timer, _mask, _glow, _glowRect, SetItem, ShowEffect,
         HideEffect)

void InGameHUD::OnCreate() {
    View::OnCreate();
    GameDirector::Events().AddEventHandler<&InGameHUD::Dispatch>(this);
}

void InGameHUD::OnDestroy() {
    GameDirector::Events().RemoveEventHandler<&InGameHUD::Dispatch>(this);
    View::OnDestroy();
}

void InGameHUD::Dispatch(const InGameHudActionEvent& event) {
    if (event.ActionType == InGameHudAction::ActiveMedalHUD) ShowHUD(InGameHUDType::MedalInfo);
}

void InGameHUD::Show() {
    View::Show();
    HideAllHUDs();
    if (MedalSystemHelper::Instance()->IsShowMedalIconHUD()) ShowHUD(InGameHUDType::MedalInfo);
    ShowHUD(InGameHUDType::TechInBattle);
}

void InGameHUD::ShowHUD(InGameHUDType type, const std::function<void(InGameHUDItem&)>& prepare) {
    const auto item = GetHUD(type);
    if (!item) return;
    if (prepare) prepare(*item);
    item->Show();
}

engine::Ref<InGameHUDItem> InGameHUD::GetHUD(InGameHUDType type) {
    if (const auto made = hudItemsCached.find(type); made != hudItemsCached.end()) return made->second;
    const auto asset = std::ranges::find(huds, type, &InGameHUDAssetRef::hudType);
    if (asset == huds.end()) return {};
    const auto item = asset->AssetRef->Clone();
    item->SetParent(hudRoot.Get(), engine::SceneObject::Keep::Local);
    return hudItemsCached[type] = item->Get<InGameHUDItem>();
}

void InGameHUD::HideAllHUDs() {
    for (const auto& [type, item] : hudItemsCached) item->Hide();
}

// ---- A badge

void TechEffectCtrl::SetItem(const std::string& icon, int rarity, int) {
    constexpr std::array<std::uint32_t, 5> rarityColorGlow{0xC0C0C0, 0x00FF00, 0x00FFFF, 0xFF40FF, 0xFFD040};
    _glow->SetColour(engine::Colour::Hex(rarityColorGlow.at(rarity - 1)));
    _checkPauseWhenReload = icon == "tech_1_1" || icon == "tech_2_1";
}

engine::Tween TechEffectCtrl::Resize(engine::Box& box, engine::Vec2 from, engine::Vec2 to, float seconds) {
    box.SetSize(from);
    return engine::Tween::Run(box, seconds,
                              [&box, from, to](float t) { box.SetSize(from + (to - from) * t); });
}

void TechEffectCtrl::ShowEffect(const std::string& value, float seconds, bool isShowTimer,
                                bool isPersistant) {
    constexpr engine::Vec2 kStrip{500, 40};
    playing.Kill();
    Object().SetActive(true);
    _canvasGroup->SetAlpha(1);
    _lbValue->SetText(value);
    _timer->SetAmount(0);
    engine::Sequence all(*this);
    if (isShowTimer) {
        all.Append(_timer->FillTo(1, seconds).Ease(Ease::Linear))
            .Join(Resize(*_mask, kStrip, {kStrip.x, 0}, seconds).Ease(Ease::Linear))
            .Join(Resize(*_glowRect, {0, kStrip.y}, kStrip, 1).Ease(Ease::OutCirc))
            .Join(_canvasGroup->FadeTo(0, seconds).Ease(Ease::InCubic));
    } else {
        _mask->SetSize(kStrip);
        _glow->SetAlpha(1);
        all.Append(Resize(*_glowRect, {100, kStrip.y}, kStrip, 2).Ease(Ease::OutCirc))
            .Join(_glow->FadeTo(0, 2));
        if (!isPersistant) all.Join(_canvasGroup->FadeTo(0, 2).Ease(Ease::InCubic));
    }
    playing = all.Play();
}

void TechEffectCtrl::HideEffect() {
    playing.Kill();
    playing = _canvasGroup->FadeTo(0, 0.25f).OnEnd([this] { Object().SetActive(false); });
}

void TechEffectCtrl::OnFrame() {
    if (const auto& player = DSystem::instance()->player; player && _checkPauseWhenReload)
        playing.Pause(player->gun->handStatus == TwoHandStatus::Reloading);
}

}  // namespace Orvale
