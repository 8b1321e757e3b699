#include "meta/profile/change_name_view.h"

#include <algorithm>
#include <cctype>
#include <utility>

#include "config/config_manager.h"
#include "config/tables/screens/config_bad_words.h"
#include "effects/sound_manager.h"
#include "engine/render/font.h"
#include "engine/text/text.h"
#include "game/game_hub.h"
#include "game/helpers/game_text.h"
#include "game/helpers/numbers.h"
#include "game/trade.h"
#include "game/user_data.h"
#include "terms/effect_id.h"
#include "ui/d_message_box.h"
#include "ui/gui_manager.h"
#include "ui/parts/back_hw_ugui.h"
#include "ui/screens/wrappers/screens.h"

namespace Orvale {

DESCRIBE(ChangeNameView, inputName, btnLater, btnAccept, btnChangeByGold, txtRule, OnButtonAccept,
         OnButtonChangeByGold, OnButtonLater)

namespace {
constexpr int kNameRuleText = 102420, kNameRefusedText = 102417;

// Whether a name may contain this character: a letter, a digit or an underscore. The font must have it, or
// other players would see a gap.
bool IsWordSign(char32_t sign) {
    // Characters from 0xC0 on that are no letters: multiplication and division, punctuation, arrows, other
    // symbols and emoji.
    constexpr std::pair<char32_t, char32_t> kNoLetters[] = {
        {0xD7, 0xD7},     {0xF7, 0xF7},     {0x2000, 0x2BFF}, {0x2E00, 0x2E7F},
        {0x3000, 0x303F}, {0xFE00, 0xFE6F}, {0xFF00, 0xFF0F}, {0x1F000, 0x1FBFF}};
    if (sign < 0xC0) return sign == '_' || std::isalnum(static_cast<int>(sign));
    return engine::font::Has(sign) && std::ranges::none_of(kNoLetters, [sign](const auto& range) {
               return sign >= range.first && sign <= range.second;
           });
}

}  // namespace

bool ChangeNameView::IsValidName(std::string_view name) {
    const std::u32string letters = engine::ToCodePoints(engine::Replace(name, " ", ""));
    const bool isTooShort = letters.size() < kShortest;
    if (isTooShort || engine::ToCodePoints(name).size() > kLongest) return false;
    if (!std::ranges::all_of(letters, IsWordSign)) return false;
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
    // True while the bank is open, where players buy gold.
    const bool isBehindStore = GUIManager::instance()->IsCurrentView<Screen_ShopBankView>();
    CanvasGroup().SetAlpha(isBehindStore ? 0 : 1);
    CanvasGroup().SetBlocksTouches(!isBehindStore);
    btnLater->SetActive(!isBehindStore);
    // While the bank is open, the device's back key must close the bank and not this popup.
    Get<BackHWUGUI>()->SetEnabled(!isBehindStore);
}

void ChangeNameView::Choose(int price) {
    SoundManager::instance()->PlayAudio2D(EffectID::ClickNormal);
    const std::string name(engine::Trim(inputName->Text()));
    if (!IsValidName(name)) return DMessageBox::Tell(kNameRefusedText);
    const bool isBought =
        Trade{.price = Price::Gold(price)}.Make([&] { GameHub::instance()->userData->playerName = name; });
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
