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

// Each language by all the names and numbers that it goes by.
struct KnownLanguage {
    std::string_view code;  // of the system
    Language text;
    CountryUseLanguages country;
    PermissionLanguage phone;
};

using Country = CountryUseLanguages;
using Phone = PermissionLanguage;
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
    if (language == Language::Thai && !engine::Application::IsPhone()) language = Language::English;
    language = static_cast<Language>(engine::SettingsStore::GetInt("langUse2", static_cast<int>(language)));
    ResourceStringController::Instance()->SetLanguage(language);
    ResourceStringController::Instance()->LoadBundleData();
}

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

// This way of asking knows only one Chinese.
PermissionLanguage DSystem::getCrtSystemLanguageByNativeCode() {
    return LanguageOfSystem().code.starts_with("zh") ? Phone::SChinese : getCrtSystemLanguage();
}

void DSystem::ResetLang() {
    const bool isChoosing = goLangChoose && goLangChoose->IsActiveSelf();
    if (!isLoadedCountry || !isAutoCountry || isChoosing || !userData->countryCode.empty()) return;
    userData->countryCode = countryAutoDetect;
    if (!countryAutoDetect.empty())
        SetLangUseByCountry(static_cast<int>(DUtil::GetLangCountryByCode(countryAutoDetect)));
}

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
    if (langUseByCountry() < std::ssize(arrLangOB)) LangClick(arrLangOB[langUseByCountry()]);
}

void DSystem::LangClick(engine::Ref<engine::SceneObject> button) {
    const auto found = std::ranges::find(arrLangOB, button);
    if (!button || found == arrLangOB.end()) return;
    if (found == arrLangOB.begin()) {
        goLangChoose->SetActive(false);
        ResourceStringController::Instance()->SetLanguage(static_cast<Language>(userData->langUse));
        ResourceStringController::Instance()->LoadBundleData();
        return engine::SettingsStore::SetText("Language",
                                              engine::ToText(static_cast<Language>(userData->langUse)));
    }
    ChangeLang(static_cast<int>(found - arrLangOB.begin()));
    engine::Tween::CompleteAllOf(*goOver);
    engine::Tween::Move(*goOver, button->Position(), 0.1f).Ease(engine::Ease::Linear);
    // The highlight lies over all buttons but the chosen one.
    goOver->SetPlaceAmongSiblings(static_cast<int>(goOver->Parent()->Children().size()) - 1);
    button->SetPlaceAmongSiblings(static_cast<int>(button->Parent()->Children().size()) - 1);
}

void DSystem::RefreshAllLabelInGuiManager() { engine::Texts::Changed(); }

}  // namespace Orvale
