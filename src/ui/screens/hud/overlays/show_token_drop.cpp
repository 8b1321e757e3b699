#include "ui/screens/hud/overlays/show_token_drop.h"

#include "core/util/markup.h"
#include "engine/core/time.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/hud/overlays/on_screen.h"

namespace Orvale {

DESCRIBE(ShowTokenDrop, _text, _icon, _scaleCurve, _alphaCurve, moveYVecCurve, _timeHideMultiplier,
         _moveYMultiplier, _scaleMultiplier)
DESCRIBE(ShowTokenDropController, pool, drop)

void ShowTokenDrop::Init(std::string_view text, const engine::Ref<engine::Picture>& sprite,
                         engine::Vec3 position) {
    _counter = 0;
    _root = position;
    // `Heal` only gives the text the colour of healing.
    _text->SetText(DUtil::MapText("x" + std::string(text), DamageType::Heal));
    _icon->SetPicture(sprite);
}

void ShowTokenDrop::OnLateFrame() {
    _counter += engine::Time::Delta();
    if (_counter >= _timeHideMultiplier) return Despawn();
    const float lived = _counter / _timeHideMultiplier;
    Object().SetLocalScale(engine::Vec3::One() * (_scaleMultiplier * _scaleCurve.At(lived)));
    _text->SetAlpha(_alphaCurve.At(lived));
    PutOnScreen(Object(), ScreenPointOf(_root), {0, moveYVecCurve.At(lived) * _moveYMultiplier});
}

void ShowTokenDrop::Despawn() { GuiManager::instance()->showTokenDropController->Despawn(Object()); }

void ShowTokenDropController::OnSceneStart() {
    constexpr int kReadyNumbersOfTokens = 10;  // copies that are made before the battle
    for (int i = 0; i < kReadyNumbersOfTokens; ++i) pool->Spawn(drop);
    DespawnAll();
}

void ShowTokenDropController::ShowTokenDrop(int amount, const engine::Ref<engine::Picture>& sprite,
                                            engine::Vec3 position) {
    pool->Spawn(drop)->Get<Orvale::ShowTokenDrop>()->Init(std::to_string(amount), sprite, position);
}

}  // namespace Orvale
