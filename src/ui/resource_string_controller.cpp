#include "ui/resource_string_controller.h"

#include "config/config_loader.h"
#include "config/config_manager.h"
#include "config/tables/screens/config_resource_string.h"
#include "engine/core/contain.h"
#include "engine/data/settings_store.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "engine/ui/texts.h"
#include "game/game_hub.h"
#include "game/user_data.h"

namespace Orvale {

DESCRIBE(ResourceStringController, SetLanguage, LoadBundleData)

namespace {
// The name of the table with the texts of this language.
std::string TableOf(Language language) {
    constexpr std::array kCodes{"EN", "DE", "RU", "FR", "IT", "JP", "TCN", "SCN",
                                "ES", "TH", "KR", "VN", "BR", "TR", "ID"};
    // The first language has the number 1.
    const auto index = static_cast<std::size_t>(engine::Index(language) - 1);
    return std::string("ConfigResourceString_") + (index < kCodes.size() ? kCodes[index] : "");
}

// This text has two characters: the one between thousands, and the one before decimals. In English it is
// ",.".
constexpr int kNumberMarksText = 31090;
}  // namespace

void ResourceStringController::SetLanguage(Language language) {
    _language = language;
    GameHub::instance()->userData->langUse = engine::Index(language);
    // DSystem::SetLanguage reads this at the next start of the game.
    engine::SettingsStore::SetInt("langUse2", engine::Index(language));
}

void ResourceStringController::LoadBundleData() {
    engine::Contain(this, [this] {  // an error is only logged, and the game keeps the texts that it has
        const auto bundle = engine::ContentBundle::BuiltIn(BUNDLE);
        if (!bundle->Contains(TableOf(Language::English)))
            throw engine::Error(std::string(BUNDLE) + " can't be read");
        auto& texts = ConfigManager::instance()->ConfigResourceString;
        VAzaveziru::ConfigLoader::LoadConfigDirect(texts, *bundle, TableOf(_language));
        // If the language can't be read and nothing was loaded before, the game uses English.
        if (!texts()) VAzaveziru::ConfigLoader::LoadConfigDirect(texts, *bundle, TableOf(Language::English));
    });
    Loaded = true;
    const std::string marks = GetLocalizedString(kNumberMarksText, "");
    if (marks.size() == 2) engine::SetNumberMarks({marks[0], marks[1]});
    engine::Texts::Changed();  // so that open screens show the new texts
}

std::string ResourceStringController::GetLocalizedString(std::string_view id, std::string_view withoutTexts) {
    if (!ConfigManager::instance()->ConfigResourceString()) return std::string(withoutTexts);
    const auto number = engine::ParseInt(id);
    return number ? GetLocalizedString(*number, id) : std::string(id);
}

std::string ResourceStringController::GetLocalizedString(int id, std::string_view missing) {
    const auto* texts = ConfigManager::instance()->ConfigResourceString();
    const ResourceStringRecord* text = texts ? texts->GetConfigByID(id) : nullptr;
    return text && !text->Val.empty() ? engine::Replace(text->Val, "\\n", "\n") : std::string(missing);
}

}  // namespace Orvale
