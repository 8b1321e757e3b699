#include "meta/profile/change_name_view.h"

#include "config/config_manager.h"
#include "config/tables/screens/config_bad_words.h"
#include "effects/sound_manager.h"
#include "engine/text/text.h"
#include "game/game_hub.h"
#include "game/helpers/game_text.h"
#include "game/helpers/numbers.h"
#include "game/trade.h"
#include "game/user_data.h"
#include "terms/effect_id.h"
#include "ui/d_message_box.h"
#include "ui/gui_manager.h"
#include "ui/screens/wrappers/screens.h"

namespace Orvale {

DESCRIBE(ChangeNameView, inputName, btnLater, btnAccept, btnChangeByGold, txtRule, OnButtonAccept,
         OnButtonChangeByGold, OnButtonLater)

namespace {
constexpr int kNameRuleText = 102420, kNameRefusedText = 102417, kNameNoticeTitle = 5178;
}

bool ChangeNameView::IsValidName(std::string_view name) {
    const std::u32string letters = engine::ToCodePoints(engine::Replace(name, " ", ""));
    const auto isWordSign = [](char32_t sign) {
        return sign >= 0xC0 || sign == '_' || std::isalnum(static_cast<int>(sign));
    };
    if (letters.size() < kShortest || engine::ToCodePoints(name).size() > kLongest ||
        !std::ranges::all_of(letters, isWordSign))
        return false;
    const auto* badWords = ConfigManager::instance()->ConfigBadWords();
    return !badWords || !badWords->FindFirst([&](const ConfigBadWordsRecord& bad) {
        return name.find(bad.restriction) != name.npos;
    });
}

void ChangeNameView::Render(UIState*) {
    const bool hasName = IsValidName(GameHub::instance()->userData->playerName);
    txtRule->SetTextId(kNameRuleText, kShortest, kLongest);
    btnAccept->SetActive(!hasName);
    btnChangeByGold->SetActive(hasName);
    btnChangeByGold->SetText(DUtil::GetStringFormatNum(changePrice));
}

void ChangeNameView::OnFrame() {
    const bool isBehindStore = GUIManager::instance()->IsCurrentView<Screen_ShopBankView>();
    CanvasGroup().SetAlpha(isBehindStore ? 0 : 1);
    CanvasGroup().SetBlocksTouches(!isBehindStore);
}

void ChangeNameView::Choose(int price) {
    SoundManager::instance()->PlayAudio2D(EffectID::ClickNormal);
    const std::string name(engine::Trim(inputName->Text()));
    if (!IsValidName(name))
        return DMessageBox::instance()->ShowNotice(DUtil::GetString(kNameNoticeTitle),
                                                   DUtil::GetString(kNameRefusedText));
    const bool isBought = Trade{.price = Price::Gold(price)}.Make(
        [&] { GameHub::instance()->userData->playerName = name; });
    if (isBought) Close();
}

void ChangeNameView::OnButtonLater() {
    SoundManager::instance()->PlayAudio2D(EffectID::N_Back);
    Close();
}

void ChangeNameView::Close() {
    GUIManager::instance()->BackHandle(ViewLayerType::Topmost);
    if (const auto onHide = std::exchange(*OnHide, nullptr)) onHide();
}

}  // namespace Orvale
