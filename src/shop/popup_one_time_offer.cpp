#include "shop/popup_one_time_offer.h"

#include "effects/sound_manager.h"
#include "game/helpers/game_text.h"
#include "game/helpers/numbers.h"
#include "shop/offer_popups.h"
#include "shop/one_time_offer_controller.h"
#include "terms/effect_id.h"
#include "ui/dialogs/d_message_box_cortana.h"

namespace Orvale {

DESCRIBE(PopupOneTimeOffer, btnPack, imgPack, txtPackValue, OnButtonCloseClick)

namespace {
constexpr int kKeepOpenText = 102670;
}

void PopupOneTimeOffer::Render(UIState*) {
    const auto [first, second] = OneTimeOfferController::GetOfferRecord();
    const OneTimeOfferController::Record packs[] = {first, second};
    for (std::size_t i = 0; i < std::size(packs); ++i) {
        txtPackValue.at(i)->SetText(
            DUtil::GetStringFormatNum(IntExtensions::ScaleByProgress(packs[i].PackValue)));
        btnPack.at(i)->Offer(packs[i].Sku, packs[i].Price, [picture = engine::Ref(imgPack.at(i)->Object())] {
            MoneyButton::ShowGoodsFrom(picture);
            OfferPopups::Close();
        });
    }
}

// The sale won't come again today, so the player is asked whether he wants to keep it open.
void PopupOneTimeOffer::OnButtonCloseClick() {
    SoundManager::instance()->PlayAudio2D(EffectID::N_Back);
    const auto stay = [] { DMessageBoxCortana::instance()->Hide(); };
    const auto leave = [stay] {
        stay();
        OfferPopups::Close();
    };
    DMessageBoxCortana::instance()->Show(DUtil::GetString(kKeepOpenText), /*onYes=*/stay, /*onNo=*/leave);
}

}  // namespace Orvale
