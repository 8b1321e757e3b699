/*
 * Checks how texts are found by key and language, from one table with a column per language or
 * from one asset per language. Setting the language property loads the texts and tells the
 * subscribers. A missing text yields its key.
 */
#include "engine/data/resources.h"
#include "engine/test/game.h"
#include "ui/framework/config/config_game.h"
#include "ui/framework/localization/localization_system.h"

namespace {

using namespace PimLibs;

class FrameworkTexts : public testing::Test {
protected:
    // Writes the UTF-16 little-endian mark and a zero byte after each letter, which is correct for
    // ASCII only.
    static std::string Utf16(std::string_view ascii) {
        std::string bytes = "\xFF\xFE";
        for (const char letter : ascii) bytes += {letter, '\0'};
        return bytes;
    }
    static void Speak(const std::string& code) { SystemProperties::Language->SetValue(code); }

    engine::test::Game game;
};

TEST_F(FrameworkTexts, OneTableHoldsAllLanguagesAndAddedOnesFollowIt) {
    ConfigGame::Instance()->UsePO = false;
    engine::Resources::Mount("Languages/texts.txt", Utf16("KEY\ten\tde\r\nhi\tHello {0}\tHallo\\n{0}\r\n"));
    std::vector<std::string> told;
    LocalizationSystem& texts = LocalizationSystem::Instance();
    texts.Subscribe([&](const std::string& code) { told.push_back(code); });
    EXPECT_EQ(LOC::GetText("hi"), "hi");
    EXPECT_FALSE(texts.IsReady());

    Speak("en");
    game.ExpectError("Dup: hi");
    EXPECT_TRUE(LOC::LoadCDNTexts("More", Utf16("KEY\ten\tde\nhi\tNo\tNein\nbye\tBye\tCiao\n")));
    EXPECT_FALSE(LOC::LoadCDNTexts("Missing"));
    EXPECT_EQ(LOC::GetText("hi", 7), "Hello 7");

    // The added table is applied again with the new language, so its duplicate is reported again;
    // the first table's text wins.
    game.ExpectError("Dup: hi");
    for (const char* code : {"de", "de", "", "fr"}) Speak(code);
    EXPECT_EQ(LOC::GetText("hi", 7), "Hallo\n7");
    EXPECT_EQ(LOC::GetText("bye"), "Ciao");
    // Subscribing tells the current code at once. Repeated, empty and unknown codes tell nothing.
    EXPECT_EQ(told, (std::vector<std::string>{"", "en", "de"}));
}

TEST_F(FrameworkTexts, AnAssetForEachLanguageTellsTextsApartByTheirContext) {
    engine::Resources::Mount("Languages/de.json", R"({"rows": [
        {"Key": "fire", "Values": ["Feuer"]}, {"Key": "fire", "Values": ["Schuss"], "Context": "gun"}]})");
    const LocalizationSystem& texts = LocalizationSystem::Instance();
    Speak("de");
    Speak("fr");
    EXPECT_EQ(texts.CurLang(), "de");
    EXPECT_EQ(texts.GetText("fire"), "Feuer");
    EXPECT_EQ(texts.GetText("fire", "gun"), "Schuss");
    EXPECT_EQ(texts.GetText("water"), "water");
}

}  // namespace
