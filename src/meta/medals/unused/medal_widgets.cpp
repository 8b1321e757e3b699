#include "meta/medals/unused/medal_widgets.h"

#include <algorithm>
#include "effects/sound_manager.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "meta/medals/medal_system_helper.h"
#include "terms/effect_id.h"
#include "ui/actions/gear_actions.h"
#include "ui/game_director.h"
#include "ui/gui_manager.h"
#include "ui/ui_state.h"

namespace Orvale {

DESCRIBE(MedalItemCtrl, _icon, _lbBonus, _lbBonusInactive, _lbValue, _lbValueInactive, _selected, _notice,
         _enhanceEffect, _activeEffect, OnClick)
DESCRIBE(MedalDetailCrtl, _lbName)
DESCRIBE(FeatItemCtrl, _active, _inProgress, _unacquired, _highlight, _notice, _fill, _highlightSlider,
         _progressIcon, _unacquiredIcon, OnClick)
DESCRIBE(TierItemCtrl)
DESCRIBE(FeatQuestItem, _lbGo, Claim, Go)
DESCRIBE(PopupFeatQuest, _leftItem, _rightItem, _clickables)
DESCRIBE(MedalInfoHelpCtrl, _lbFirst, _lbSecond, _lbThird, _lbTier)
DESCRIBE(MedalSystemComingSoonCtrl, _lbUnlock)

// ---- Medals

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

void MedalItemCtrl::Init(const MedalRecord& medal, int index) {
    _selected->SetActive(false);
    _index = index;
    _id = medal.id;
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
        MedalSystemHelper::Instance()->GetMedalBuffValue(_id) > 0 ? _enhanceEffect : _activeEffect;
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

void MedalDetailCrtl::ShowMedalInfo(const MedalRecord& medal) {
    _lbName->SetText(medal.name);
    StartRoutine(CheckActiveEffect());
}

engine::Routine<> MedalDetailCrtl::CheckActiveEffect() {
    isShowEffect = true;
    co_await engine::EndOfFrame();
    co_await engine::EndOfFrame();
    isShowEffect = false;
}

engine::Routine<> TierItemCtrl::RefreshDelay(float delay) { co_await engine::Seconds(delay); }

// ---- Feats

void FeatItemCtrl::ShowFeat(const FeatRecord& feat, const std::string& icon, bool isTierActive) {
    _feat = feat;
    Refresh(isTierActive);
    const auto progress = static_cast<float>(MedalSystemHelper::Instance()->GetFeatProgress(feat.id));
    const float share = isTierActive || feat.counter <= 0 ? 1 : progress / feat.counter;
    _fill->SetAmount(share);
    _highlightSlider->SetValueSilently(share);
    _progressIcon->SetSpriteName(icon);
    _unacquiredIcon->SetSpriteName(icon);
}

void FeatItemCtrl::Refresh(bool isTierActive) {
    const MedalSystemHelper& medals = *MedalSystemHelper::Instance();
    const int progress = medals.GetFeatProgress(_feat.id);
    const bool isBegun = progress >= 1 && progress < _feat.counter && !isTierActive;
    _active->SetActive(isTierActive);
    _inProgress->SetActive(true);
    _unacquired->SetActive(!isTierActive);
    _highlight->SetActive(isBegun ||
                          (progress == 0 && medals.GetFeatGoText(_feat.questType, _feat.objectId) == "GO"));
    _notice->SetActive(medals.IsNotiFeat(_feat.id));
}

void FeatQuestItem::Claim() {
    MedalSystemHelper& medals = *MedalSystemHelper::Instance();
    if (!feat || medals.GetFeatStatus(feat->id) == FeatSaveData::kClaimed) return;
    DSystem::instance()->AddPayMoney(feat->goldReward, TradeFeature::MedalSystem);
    medals.SetFeatStatus(feat->id, FeatSaveData::kClaimed);
    GUIManager::instance()->BackHandle(ViewLayerType::Topmost);
    GameDirector::Events().HandleEvent(MedalSystemUIActionEvent(MedalSystemUIAction::RefreshCurrentMedal));
    SoundManager::instance()->PlayAudio2D(EffectID::FeatClaim);
}

void FeatQuestItem::Go() {
    GUIManager::instance()->BackHandle(ViewLayerType::Topmost);
    if (feat) MedalSystemHelper::Instance()->GoAction(_lbGo->Name(), feat->objectId);
    SoundManager::instance()->PlayAudio2D(EffectID::FeatGO);
}

void PopupFeatQuest::Render(UIState* state) {
    const bool isFirst = !_item;
    _position = state->PopupFeatQuestData.popupPosition;
    const bool isLeft = _position.x > 0;
    _leftItem->Object().SetActive(isLeft);
    _rightItem->Object().SetActive(!isLeft);
    _item = isLeft ? _leftItem : _rightItem;
    _item->SetPosition(_position);
    _item->ShowQuest(state->PopupFeatQuestData.featId);
    if (isFirst) StartRoutine(PlaceOnceLaidOut());
}

engine::Routine<> PopupFeatQuest::PlaceOnceLaidOut() {
    for (int i = 0; i < 3; ++i) co_await engine::EndOfFrame();
    _item->SetPosition(_position);
}

void PopupFeatQuest::OnFrame() {
    const auto& touches = engine::Input::Touches();
    if (!IsActive() || touches.empty() || !touches.front().Began()) return;
    const auto isHit = [&](const auto& box) {
        return box->AreaOnScreen().Contains(touches.front().position);
    };
    if (std::ranges::none_of(_clickables, isHit)) GUIManager::instance()->BackHandle(ViewLayerType::Topmost);
}

// ---- Panels

void MedalInfoHelpCtrl::OnSceneStart() {
    const auto write = [](engine::Label& label, int text) {
        label.SetTextId(8347, "", engine::ToUpper(DUtil::GetString(text)));
    };
    write(*_lbFirst, 5194);
    write(*_lbSecond, 1007);
    write(*_lbThird, 1005);
    _lbTier->SetTextId(5663, 3);
}

void MedalSystemComingSoonCtrl::OnSceneStart() {
    _lbUnlock->SetTextId(10510, MedalSystemHelper::MISSION_UNLOCK_MEDAL_SYSTEM);
}

}  // namespace Orvale
