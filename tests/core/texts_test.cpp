/*
 * Checks the text helpers: game texts by id, country and language codes, skin and product names,
 * markup, number parsing, Base64 and saved lists. Many checks run through tables of input and
 * expected result. A Game is made only where texts are loaded or a label is written to. Bad input
 * is handled in different ways, as some helpers answer with a fallback, some with nullopt, and
 * others throw.
 */
#include <gmock/gmock.h>

#include "config/config_manager.h"
#include "config/tables/screens/config_resource_string.h"
#include "core/util/countries.h"
#include "core/util/markup.h"
#include "core/util/parsing.h"
#include "core/util/product_ids.h"
#include "core/util/skin_names.h"
#include "engine/core/error.h"
#include "engine/render/rich_text.h"
#include "engine/render/world_text.h"
#include "engine/test/game.h"
#include "game/helpers/effect_paths.h"
#include "game/helpers/game_text.h"
#include "unused/core/util/lists.h"

using engine::test::Game;
using testing::ElementsAre, testing::Optional;
using namespace Orvale;

TEST(GameText, IsFoundById) {
    Game game;
    EXPECT_EQ(DUtil::GetString(7), "");  // no texts yet
    auto& texts = ConfigManager::instance()->ConfigResourceString;
    // The doubled backslash puts a backslash and an n into the table itself. GetString turns them
    // into a line break and GetLogString leaves them, so that text stays on one line.
    texts.NewTable().LoadFromString("id\tVal\n7\tOne\\nTwo\n8\t\n9\t{1} of {0}\n");
    EXPECT_EQ(DUtil::GetString(7), "One\nTwo");
    EXPECT_EQ(DUtil::GetLogString(7), "One\\nTwo");
    // A known id with an empty text gives the empty text, while an id missing from the table gives
    // the E: mark.
    EXPECT_EQ(DUtil::GetString(8), "");
    EXPECT_EQ(DUtil::GetString(12345), "E:12345");
    EXPECT_EQ(DUtil::GetLocalizedText(12345), "E:12345");
    EXPECT_EQ(DUtil::ParseString(9, 10, "three"), "three of 10");
    EXPECT_EQ(DUtil::GetString("CLOSE", false), "CLOSE");
}

TEST(Countries, StandForLanguages) {
    using enum CountryUseLanguages;
    struct Case {
        std::string code, name;
        CountryUseLanguages language;
    };
    // The two lookups know different codes: BRA_POR and TUR have a name but fall back to US as
    // language. Case counts, so "de" is treated as unknown.
    const Case cases[] = {{"DE", "German", DE},          {"CN", "Chinese (S)", CNS},
                          {"CNT", "Chinese (T)", CNT},   {"BR", "Portuguese", BRA_POR},
                          {"BRA_POR", "Portuguese", US}, {"TR", "Turkish", TUR},
                          {"TUR", "Turkish", US},        {"ID", "Indonesian", ID},
                          {"de", "English", US},         {"", "English", US}};
    for (const Case& country : cases) {
        EXPECT_EQ(DUtil::GetNameCountryByCode(country.code), country.name) << country.code;
        EXPECT_EQ(DUtil::GetLangCountryByCode(country.code), country.language) << country.code;
    }
    for (const auto& [phone, code] :
         {std::pair(0, "US"), {1, "DE"}, {7, "CNS"}, {14, "ID"}, {15, "US"}, {-1, "US"}})
        EXPECT_EQ(DUtil::GetCountryCodeByPhoneLang(PermissionLanguage(phone)), code);
    // These numbers run one ahead of the phone's: German is 1 there and 2 here, so the two must
    // not be mixed.
    for (const auto& [language, code] :
         {std::pair(1, ""), {2, "de"}, {12, "tw"}, {15, "id"}, {16, ""}, {-1, ""}})
        EXPECT_EQ(DUtil::GetUniqueCountryCode(language), code);
}

TEST(SkinNames, LeadToEffectsAndMaterials) {
    EXPECT_EQ(DUtil::ConvertSkinNameToEffectName("AK47"), "AK47_effect");
    EXPECT_EQ(DUtil::ConvertSkinNameToEffectName("AK47_gold"), "AK47_effect_gold");
    // The ending moves behind _effect when the name has a single underscore; with two, _effect is
    // simply appended.
    EXPECT_EQ(DUtil::ConvertSkinNameToEffectName("a_b_c"), "a_b_c_effect");
    EXPECT_THAT(DUtil::ConvertSkinNameToMaterialName("AC12_gold"),
                Optional(ElementsAre("AC12_Diff_gold", "Mat_EF_AC13_gold")));
    EXPECT_EQ(DUtil::ConvertSkinNameToMaterialName("AC12"), std::nullopt);
    EXPECT_EQ(DUtil::ConvertSkinNameToMaterialName("Spoon_gold"), std::nullopt);
    EXPECT_THAT(DUtil::ConvertDroneSkinNameToMaterialName("Hawk"), Optional(ElementsAre("DiffHawk")));
}

TEST(ProductIds, LoseTheirMarks) {
    EXPECT_EQ(DUtil::TrimAppleStorePurchaseId("gold.1.appleappstore"), "gold.1");
    EXPECT_EQ(DUtil::TrimAppleStorePurchaseId("gold.1"), "gold.1");
    EXPECT_EQ(DUtil::TrimEventLowPricePurchaseId("a.b.evtlowprice.c"), "a.b");
    EXPECT_EQ(DUtil::TrimEventLowPricePurchaseId("a..b.evtlowprice"), "ab");
    EXPECT_EQ(DUtil::TrimEventLowPricePurchaseId("a.b"), "a.b");
    EXPECT_EQ(DUtil::makePurchaseSkuSimple("com.pellix.zombie.torvane.gold;com.other.gold;"), "rvane.gold;");
}

TEST(EffectPaths, KnowTheHolesOfEachPosition) {
    EXPECT_EQ(DUtil::GetPathGroundHole(145), "Prefab/EffectEnviroment/GroundHole2");
    // The argument's type picks the answer: the byte 1 leads to GroundHole, but true leads to
    // GroundHole2.
    EXPECT_EQ(DUtil::GetPathGroundHole(std::uint8_t{1}), "Prefab/EffectEnviroment/GroundHole");
    EXPECT_EQ(DUtil::GetPathGroundHole(true), "Prefab/EffectEnviroment/GroundHole2");
    EXPECT_EQ(DUtil::GetPathCeilingHole(145), "Prefab/EffectEnviroment/Hole2");
}

TEST(Markup, DrawsDamageWithGlyphs) {
    EXPECT_EQ(DUtil::ReplaceWithText('5', DamageType::Critical), "<sprite=53>");
    EXPECT_EQ(DUtil::ReplaceWithText('Z', DamageType::Heal), "<sprite=239>");
    EXPECT_EQ(DUtil::ReplaceWithText('a', DamageType::Critical), "a");
    EXPECT_EQ(DUtil::ReplaceWithText('5', DamageType::Bomb), "5");

    Game game;
    // Each sign becomes a glyph tag, and the engine's own tag reader has to turn it back into the
    // same sign.
    for (const char sign : std::string("09()$%#*+-x/.,AZ"))
        EXPECT_EQ(engine::ParseTags(DUtil::ReplaceWithText(sign, DamageType::Heal), {}).front().text,
                  std::string(1, sign));
    const auto label = game.Add<engine::WorldText>();
    DUtil::MapText(*label, "1K", DamageType::Normal);
    DUtil::MapText(*label, "", DamageType::Normal);
    EXPECT_EQ(label->Text(), "<sprite=1><sprite=32>");
    // An empty text leaves the label as it was, and the prefix goes before what is there. The
    // second voffset returns the height to 0, so that only the prefix is raised.
    DUtil::MapTextWithPrefix(*label, "", 'x', 0.1f, DamageType::Normal);
    EXPECT_EQ(label->Text(), "<voffset=0.1><sprite=18><voffset=0><sprite=1><sprite=32>");
}

TEST(Markup, ReadsOlderColourCodes) {
    // Square brackets count as a colour only with six hex digits, so [1] stays, and an opening
    // code with no [-] after it is left alone.
    const std::pair<const char*, const char*> cases[] = {
        {"[ff0000]Hot[-]", "<color=#ff0000>Hot</color>"},
        {"[1] [00FF00]ok[-] [", "[1] <color=#00FF00>ok</color> ["},
        {"[ff0000]Hot", "[ff0000]Hot"},
        {"[ff00zz]x[-]", "[ff00zz]x</color>"},
        {"", ""}};
    for (const auto& [text, tags] : cases) EXPECT_EQ(DUtil::GetColorTextFromUGUI(text), tags);
    EXPECT_EQ(DUtil::GetColorText("Hot", "ff0000"), "<color=#ff0000>Hot</color>");

    // A leading alpha byte is accepted but has no effect on the colour.
    for (const char* green : {"00ff00", "#00ff00", "0x00ff00", "AA00ff00"})
        EXPECT_EQ(DUtil::HexToColor(green), engine::Colour::Hex(0x00FF00)) << green;
    for (const char* wrong : {"", "#", "green", "-1", "0x123456789"})
        EXPECT_THROW(DUtil::HexToColor(wrong), engine::Error) << wrong;
}

TEST(Parsing, CleansAndPacksTexts) {
    EXPECT_EQ(DUtil::StringReplace("\"a\"b"), "ab");
    EXPECT_EQ(DUtil::ToStringJNode("red"), "red");
    EXPECT_EQ(DUtil::AntiSpace(" a b\t\nc "), "abc");
    EXPECT_EQ(DUtil::MyEscapeURL("a b&c+d"), "a%20b%26c%2Bd");
    // The highest byte comes first: 258 = 1 * 256 + 2.
    EXPECT_THAT(DUtil::IntToBytes(258), ElementsAre(0, 0, 1, 2));
    EXPECT_TRUE(DUtil::IsNumber("-12"));
    // One more than the largest 32-bit int.
    EXPECT_FALSE(DUtil::IsNumber("2147483648"));
    EXPECT_EQ(DUtil::FloatParse("1.5"), 1.5f);
    EXPECT_THROW(DUtil::FloatParse("1,5"), engine::Error);
}

TEST(Parsing, Base64TakesEveryLength) {
    // Lengths 0 to 4 cover each amount of padding, and the last row has bytes above 127 and the
    // slash of the standard alphabet.
    const std::pair<const char*, const char*> cases[] = {
        {"", ""},        {"f", "Zg=="},        {"fo", "Zm8="},
        {"foo", "Zm9v"}, {"foob", "Zm9vYg=="}, {"\xC3\xBC?>", "w7w/Pg=="}};
    for (const auto& [text, packed] : cases) {
        EXPECT_EQ(DUtil::GetBase64Encode(text), packed);
        EXPECT_EQ(DUtil::GetBase64Decode(packed), text);
    }
    // Padding that is missing, short or followed by more data is refused, as is a sign outside the
    // alphabet.
    for (const char* wrong : {"Zg", "Zg=", "Z===", "Zm9v!A==", "Zg==Zg=="})
        EXPECT_THROW(DUtil::GetBase64Decode(wrong), engine::Error) << wrong;
}

TEST(Lists, AreSavedAsTexts) {
    EXPECT_EQ(DUtil::List2String({"a", "b"}), "a;b;");
    EXPECT_THAT(DUtil::String2List("a;b;"), ElementsAre("a", "b"));
    EXPECT_EQ(DUtil::ListInt2String({1, -2}), "1;-2;");
    // Empty pieces are skipped, which also lets the closing semicolon of a saved list pass.
    EXPECT_THAT(DUtil::String2ListInt("1;;-2"), ElementsAre(1, -2));
    EXPECT_THAT(DUtil::String2ListInt(""), ElementsAre());
    EXPECT_THROW(DUtil::String2ListInt("1;x"), engine::Error);
    EXPECT_EQ(DUtil::ConvertListStringToArray({}), std::nullopt);
}
