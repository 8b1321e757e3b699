#include "unused/meta/medals/medal_item_ctrl.h"

#include "core/event_manager.h"
#include "effects/sound_manager.h"
#include "game/d_system.h"
#include "terms/effect_id.h"
#include "ui/actions/gear_actions.h"
#include "ui/game_director.h"
#include "unused/meta/medals/medal_system_helper.h"

namespace Orvale {

DESCRIBE(MedalItemCtrl, _icon, _lbBonus, _lbBonusInactive, _lbValue, _lbValueInactive, _selected, _notice,
         _enhanceEffect, _activeEffect, OnClick)

namespace {

std::string MedalBuffName(MedalBuff buff) {
    switch (buff) {
        case MedalBuff::FIRE_POWER:
            return "FIRE POWER";
        case MedalBuff::HEALTH:
            return "HEALTH";
        case MedalBuff::CASH_REWARD:
            return "CASH REWARD";
        case MedalBuff::RAGE_POWER:
            return "RAGE POWER";
        default:
            return {};
    }
}

}  // namespace

void MedalItemCtrl::Init(const MedalRecord& medal, int index) {
    _selected->SetActive(false);
    _index = index;
    medalId = medal.id;
    Object().SetName(medal.name);
    _icon->SetSpriteName(medal.icon);
    for (const auto& label : {_lbBonus, _lbBonusInactive}) label->SetText(MedalBuffName(medal.buff));
}

void MedalItemCtrl::Refresh(int selectedIndex, double buffValue, bool hasNotice) {
    const bool isWon = buffValue > 0;
    for (const auto& label : {_lbValue, _lbValueInactive}) label->SetText("+{0}%", buffValue);
    for (const auto& label : {_lbBonus, _lbValue}) label->SetActive(isWon);
    for (const auto& label : {_lbBonusInactive, _lbValueInactive}) label->SetActive(!isWon);
    _selected->SetActive(selectedIndex == _index);
    _icon->Get<engine::Image>()->SetColour(isWon ? engine::Colour::White()
                                                 : engine::Colour{0.5f, 0.5f, 0.5f, 1});
    _notice->SetActive(hasNotice);
}

void MedalItemCtrl::OnClick() {
    GameDirector::Events().HandleEvent(
        MedalSystemUIActionEvent(MedalSystemUIAction::ItemClick, {engine::Format("index={0}", _index)}));
}

void MedalItemCtrl::PlayEffect() {
    const auto& effect =
        MedalSystemHelper::Instance()->GetMedalBuffValue(medalId) > 0 ? _enhanceEffect : _activeEffect;
    effect->SetActive(false);  // from its beginning
    effect->SetActive(true);
    SoundManager::instance()->PlayAudio2D(EffectID::MedalEnhance, 1);
    StartRoutine(RefreshAfterEffect());
}

engine::Routine<> MedalItemCtrl::RefreshAfterEffect() {
    co_await engine::Seconds(1);
    GameDirector::Events().HandleEvent(
        MedalSystemUIActionEvent(MedalSystemUIAction::RefrestMedal, {engine::Format("index={0}", _index)}));
    DSystem::instance()->SaveGameLocal();
}

}  // namespace Orvale
