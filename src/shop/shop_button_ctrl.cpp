#include "shop/shop_button_ctrl.h"

#include "effects/sound_manager.h"
#include "engine/ui/palette.h"
#include "game/helpers/numbers.h"
#include "terms/effect_id.h"
#include "ui/gui_manager.h"

namespace Orvale {

DESCRIBE(ShopButtonCtrl, _btn, _mainText, _subText, _lockText, _icon, _lockIcon, _subTextHolder, _lockV2,
         _lockCover)

namespace {
// An empty name hides the icon.
void ShowButtonIcon(engine::Image& icon, const std::string& name) {
    icon.SetActive(!name.empty());
    if (!name.empty()) icon.SetPicture(GUIManager::instance()->GetSpriteRGBA(name));
}
}  // namespace

ShopButtonCtrl::Data& ShopButtonCtrl::Data::WithPrice(const Price& price) {
    IconName = price.IsCash() ? "Icon_Money0" : price.IsGold() ? "Icon_Gold0" : "";
    SubText = DUtil::GetStringFormatNum(price.amount);
    return *this;
}

void ShopButtonCtrl::Init(const Data& data) {
    shown = data;
    _mainText->SetText(data.MainText);
    _mainText->SetActive(!data.MainText.empty());
    _subTextHolder->SetActive(!data.SubText.empty());
    _subText->SetText(data.SubText);
    _subText->SetColour(data.SubtextColor);
    ShowButtonIcon(*_icon, data.IconName);
    _lockV2->SetActive(data.IsLock);
    _lockText->SetText(data.LockText);
    ShowButtonIcon(*_lockIcon, data.LockIcon);
    if (_lockCover) _lockCover->SetActive(data.IsLock && data.UseLockCover);

    // "btn_green" gives a green button (`Easy` is a green). Any other name gives an ordinary button.
    if (!data.Background.empty())
        _btn->SetColour(data.Background == "btn_green" ? engine::Palette::Easy : engine::Palette::Plain);
    _btn->SetInteractable(data.Interactable);
    _btn->SetClick([this] {
        // The action can call Init, which replaces `shown`. So a copy of the action runs.
        const auto action = shown.OnClick;
        if (action) action();
        // In spite of the name, buttons that claim or unlock something also make this sound.
        SoundManager::instance()->PlayAudio2D(EffectID::N_Buy_Gun);
    });
}

}  // namespace Orvale
