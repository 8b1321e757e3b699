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
std::string TableOf(Language language) {
    constexpr std::array kCodes{"EN", "DE", "RU", "FR", "IT", "JP", "TCN", "SCN",
                                "ES", "TH", "KR", "VN", "BR", "TR", "ID"};
    const auto index = static_cast<std::size_t>(engine::Index(language) - 1);
    return std::string("ConfigResourceString_") + (index < kCodes.size() ? kCodes[index] : "");
}

constexpr int kNumberMarksText = 31090;  // "," between thousands and "." before decimals, as one text
}  // namespace

void ResourceStringController::SetLanguage(Language language) {
    _language = language;
    GameHub::instance()->userData->langUse = engine::Index(language);
    engine::SettingsStore::SetInt("langUse2", engine::Index(language));
}

void ResourceStringController::LoadBundleData() {
    engine::Contain(this, [this] {
        const auto bundle = engine::ContentBundle::BuiltIn(BUNDLE);
        if (!bundle->Contains(TableOf(Language::English)))
            throw engine::Error(std::string(BUNDLE) + " can't be read");
        auto& texts = ConfigManager::instance()->ConfigResourceString;
        VAzaveziru::ConfigLoader::LoadConfigDirect(texts, *bundle, TableOf(_language));
        // Better than no texts at all.
        if (!texts()) VAzaveziru::ConfigLoader::LoadConfigDirect(texts, *bundle, TableOf(Language::English));
    });
    Loaded = true;
    if (const std::string marks = GetLocalizedString(kNumberMarksText, ""); marks.size() == 2)
        engine::SetNumberMarks({marks[0], marks[1]});
    engine::Texts::Changed();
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
