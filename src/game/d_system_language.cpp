#include <algorithm>

#include "core/util/countries.h"
#include "engine/core/tween.h"
#include "engine/data/settings_store.h"
#include "engine/host/application.h"
#include "engine/ui/button.h"
#include "engine/ui/texts.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "terms/language.h"
#include "ui/resource_string_controller.h"

namespace Orvale {

namespace {

// One language in each of the numberings that the game uses.
struct KnownLanguage {
    std::string_view code;        // how the device's system calls it
    Language text;                // the game's texts, and the player's record
    CountryUseLanguages country;  // the chooser, and everything about countries
    PermissionLanguage phone;     // getCrtSystemLanguage
};

using Country = CountryUseLanguages;
using Phone = PermissionLanguage;
// The first row whose code fits is taken, so "zh" has to follow the other Chinese codes. The first row also
// stands for unknown languages.
constexpr KnownLanguage kKnownLanguages[] = {
    {"en", Language::English, Country::US, Phone::English},
    {"de", Language::German, Country::DE, Phone::German},
    {"ru", Language::Russian, Country::RU, Phone::Russian},
    {"fr", Language::French, Country::FR, Phone::French},
    {"it", Language::Italian, Country::IT, Phone::Italian},
    {"ja", Language::Japanese, Country::JP, Phone::Japan},
    {"zh_TW", Language::TraditionalChinese, Country::CNT, Phone::TChinese},
    {"zh_HK", Language::TraditionalChinese, Country::CNT, Phone::TChinese},
    {"zh_CN", Language::SimplifiedChinese, Country::CNS, Phone::SChinese},
    // English is only for getCrtSystemLanguage. ResetLangByPhoneLang still takes simplified Chinese.
    {"zh", Language::SimplifiedChinese, Country::CNS, Phone::English},
    {"es", Language::Spanish, Country::ES, Phone::Spanish},
    {"th", Language::Thai, Country::TH, Phone::Thai},
    {"ko", Language::Korean, Country::KR, Phone::Korean},
    {"vi", Language::Vietnamese, Country::VN, Phone::Vietnam},
    {"pt", Language::BrazilianPortuguese, Country::BRA_POR, Phone::Brazil},
    {"tr", Language::Turkish, Country::TUR, Phone::Turkish},
    {"id", Language::Indonesian, Country::ID, Phone::Indonesia},
};

const KnownLanguage& LanguageWhere(const auto& holds) {
    const auto found = std::ranges::find_if(kKnownLanguages, holds);
    return found == std::end(kKnownLanguages) ? kKnownLanguages[0] : *found;
}

const KnownLanguage& LanguageOfSystem() {
    const std::string system = engine::Application::SystemLanguage();
    return LanguageWhere([&](const KnownLanguage& known) { return system.starts_with(known.code); });
}

}  // namespace

void DSystem::SetLanguage() {
    Language language = LanguageOfSystem().text;
    // On computers Thai is only used if the player has chosen it.
    if (language == Language::Thai && !engine::Application::IsPhone()) language = Language::English;
    language = static_cast<Language>(engine::SettingsStore::GetInt("langUse2", static_cast<int>(language)));
    ResourceStringController::Instance()->SetLanguage(language);
    ResourceStringController::Instance()->LoadBundleData();
}

// The record stores a Language, and the chooser uses CountryUseLanguages. The next three functions translate
// between the two.

int DSystem::langUseByCountry() const {
    const auto language = static_cast<Language>(userData->langUse);
    return static_cast<int>(
        LanguageWhere([&](const KnownLanguage& known) { return known.text == language; }).country);
}

void DSystem::SetLangUseByCountry(int country) {
    userData->langUse = static_cast<int>(
        LanguageWhere([&](const KnownLanguage& known) { return known.country == Country{country}; }).text);
}

void DSystem::ChangeLang(int country) {
    SetLangUseByCountry(country);
    userData->countryCode = engine::ToText(Country{country});
}

PermissionLanguage DSystem::getCrtSystemLanguage() { return LanguageOfSystem().phone; }

// The device's language, except that every kind of Chinese counts as simplified Chinese.
PermissionLanguage DSystem::getCrtSystemLanguageByNativeCode() {
    return LanguageOfSystem().code.starts_with("zh") ? Phone::SChinese : getCrtSystemLanguage();
}

// Takes the language of the country that was detected, unless the player has a country already or is just
// choosing.
void DSystem::ResetLang() {
    const bool isChoosing = goLangChoose && goLangChoose->IsActiveSelf();
    if (!isLoadedCountry || !isAutoCountry || isChoosing || !userData->countryCode.empty()) return;
    userData->countryCode = countryAutoDetect;
    if (!countryAutoDetect.empty())
        SetLangUseByCountry(static_cast<int>(DUtil::GetLangCountryByCode(countryAutoDetect)));
}

// Takes the language and the country of the device. For the code "zh" getCrtSystemLanguage says English, so
// the other function is asked, too.
void DSystem::ResetLangByPhoneLang() {
    const Phone phone = getCrtSystemLanguage() == Phone::English ? getCrtSystemLanguageByNativeCode()
                                                                 : getCrtSystemLanguage();
    userData->countryCode = DUtil::GetCountryCodeByPhoneLang(phone);
    SetLangUseByCountry(static_cast<int>(DUtil::GetLangCountryByCode(userData->countryCode)));
}

// ---- The chooser of the first scene

void DSystem::ChooseLangClick() {
    goLangChoose->SetActive(true);
    for (const auto& button : arrLangOB)
        button->Get<engine::Button>()->SetClick([this, button] { LangClick(button); });
    // Marks the button of the current language, as if the player had tapped it.
    if (langUseByCountry() < std::ssize(arrLangOB)) LangClick(arrLangOB[langUseByCountry()]);
}

void DSystem::LangClick(engine::Ref<engine::SceneObject> button) {
    const auto found = std::ranges::find(arrLangOB, button);
    if (!button || found == arrLangOB.end()) return;
    const bool isCloseButton = found == arrLangOB.begin();
    if (isCloseButton) {
        goLangChoose->SetActive(false);
        RefreshAllLabelInGuiManager();
        return engine::SettingsStore::SetText("Language",
                                              engine::ToText(static_cast<Language>(userData->langUse)));
    }
    constexpr float kHighlightMove = 0.1f;  // seconds
    ChangeLang(static_cast<int>(found - arrLangOB.begin()));
    engine::Tween::CompleteAllOf(*goOver);
    engine::Tween::Move(*goOver, button->Position(), kHighlightMove).Ease(engine::Ease::Linear);
    // The highlight covers all buttons except the chosen one, so both become the last children, in this
    // order.
    goOver->SetPlaceAmongSiblings(static_cast<int>(goOver->Parent()->Children().size()) - 1);
    button->SetPlaceAmongSiblings(static_cast<int>(button->Parent()->Children().size()) - 1);
}

void DSystem::RefreshAllLabelInGuiManager() {
    ResourceStringController::Instance()->SetLanguage(static_cast<Language>(userData->langUse));
    ResourceStringController::Instance()->LoadBundleData();
}

}  // namespace Orvale
