#include "ui/screens/hud/unused/boost_roulette.h"

#include "core/list_extensions.h"
#include "effects/sound_manager.h"
#include "engine/core/timer.h"
#include "engine/text/text.h"

namespace Orvale {

DESCRIBE(BoostItemID, ItemID)
DESCRIBE(BoostHint, Name, Hint)
DESCRIBE(BoostEndlessPopup)
DESCRIBE(BoostEndlessItem, _imgIcon, _iconDic)
DESCRIBE(BoostEndlessElement, _btnGet, _btnItem, _spinBoosts, _rtfSpin, InitReward, StartSpin)

void BoostHint::OnSceneStart() {
    Name->SetText(engine::ToUpper(Name->Text()));
    const std::string& hint = Hint->Text();
    std::size_t second = std::min<std::size_t>(1, hint.size());
    while (second < hint.size() && (hint[second] & 0xC0) == 0x80)
        ++second;  // the rest of a letter of several bytes
    Hint->SetText(hint.substr(0, second) + engine::ToLower(hint.substr(second)));
}

void BoostEndlessItem::Init(BoostEndlessType type) {
    model = type;
    UpdateUI();
}

void BoostEndlessItem::UpdateUI() { _imgIcon->SetPicture(_iconDic[engine::ToText(model)]); }

void BoostEndlessElement::OnSceneStart() {
    _btnItem->SetClick([this] {
        if (OnClickItem && _btnGet->IsInteractable()) OnClickItem(model, _btnItem->Box());
    });
}

void BoostEndlessElement::InitReward(BoostEndlessType type) {
    _btnGet->SetInteractable(false);
    _btnGet->SetText("GET");
    model = type;
    std::vector<BoostEndlessType> others;
    for (int kind = 0; kind <= static_cast<int>(BoostEndlessType::RefillRage); ++kind)
        others.push_back(BoostEndlessType{kind});
    ListExtensions::Shuffle(others);
    for (std::size_t i = 0; i < _spinBoosts.size(); ++i)
        _spinBoosts[i]->Init(i + 1 < _spinBoosts.size() ? others.at(i) : model);
}

void BoostEndlessElement::StartSpin(bool isAdsAvailable) {
    _btnGet->SetInteractable(false);
    _rtfSpin->SetOffset({});
    const float height = _rtfSpin->Height();
    _rtfSpin->SlideTo({0, height - height / static_cast<float>(_spinBoosts.size())}, 1)
        .Ease(engine::Ease::InOutBack)
        .OnEnd([=, this] {
            UpdateButtonStatus(isAdsAvailable);
            engine::Timer::After(
                0.2f, [] { SoundManager::instance()->PlayAudio2D(EffectID::Spin); }, this);
        });
}

void BoostEndlessElement::UpdateButtonStatus(bool isAdsAvailable) {
    constexpr int kNoAdText = 5254;
    _btnGet->SetInteractable(isAdsAvailable);
    isAdsAvailable ? _btnGet->SetText("GET") : _btnGet->SetTextId(kNoAdText);
}

}  // namespace Orvale
