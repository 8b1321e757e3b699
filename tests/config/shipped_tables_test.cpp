/*
 * Checks the content that ships: that cells naming rows, texts or assets find them, that keys,
 * headers and registry agree with the files, and that the languages have the same texts. Most of
 * the tests share a fixture that loads the tables of ConfigManager's slots and files them by name.
 * To compare tables of different types, cells are read through the fields of their record types
 * and turned into text. A null table stands for one without files, and the checks pass over it.
 * The tests of animation variables and of languages load their own data without the fixture.
 */
#include <gmock/gmock.h>

#include <algorithm>
#include <functional>
#include <map>
#include <regex>
#include <set>

#include "config/config_data_table.h"
#include "config/config_loader.h"
#include "config/config_manager.h"
#include "config/table_text.h"
#include "config/tables/enemies/animation_tables.h"
#include "config/tables/enemies/config_zombie.h"
#include "config/tables/screens/config_resource_string.h"
#include "engine/data/content_bundle.h"
#include "engine/data/resources.h"
#include "engine/test/game.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "meta/encyclopedia/zombie_portrait.h"

namespace {

using Orvale::ConfigManager;
using VAzaveziru::ConfigSlotBase, VAzaveziru::ConfigSlots, VAzaveziru::IConfigDataTable;

// What the tables say of each other. Add a line for each column that names rows of another table:
//     {"ConfigPosition.idScene", "ConfigLoadScene.ID"},
// Tables are named by their files. A cell can hold several values, separated by ";", "|" or ",". Cells that
// are empty, 0, -1 or "E" name nothing. Lines of tables that don't ship yet wait for them.
constexpr std::string_view kText = "ConfigResourceString.id";  // a text of the game
// This is not a table and column: it holds no dot, so ReferToWhatThereIs must compare a target
// with it before it goes looking for a table.
constexpr std::string_view kAsset = "assets";                  // a file below assets/, without its extension
// Read a pair from left to right: the values on the left must be found on the right, while rows on
// the right that nothing names are fine. Asking for both directions takes two lines, as for the
// picName columns of ConfigWeapon_4.92 and ConfigWeaponSkin. The last dot parts table and column,
// because names such as ConfigWeapon_4.92 hold a dot themselves.
const std::pair<std::string_view, std::string_view> kReferences[] = {
    {"ConfigEff.path", kAsset},
    {"ConfigBattleUpBurningTown_4.43.idPosition", "ConfigPosition.idPosition"},
    {"ConfigBattleUpBurningTown_4.43.missionID", "ConfigMission.Mission"},
    {"ConfigBattleUpBurningTown_4.43.suggestGun", "ConfigWeapon_4.92.idItem"},
    {"ConfigBattleUpBurningTown_4.43.PlayerPos", "ConfigPlayerPosition.PosIndex"},
    {"ConfigLoopMission.LoopStart", "ConfigBattleUpBurningTown_4.43.battleInfoID"},
    {"ConfigLoopMission.LoopEnd", "ConfigBattleUpBurningTown_4.43.battleInfoID"},
    {"ConfigTowerMode.idPosition", "ConfigPosition.idPosition"},
    {"ConfigTowerMode.missionID", "ConfigMission.Mission"},
    {"ConfigTowerMode.suggestGun", "ConfigWeapon_4.92.idItem"},
    {"ConfigLoopTowerMode.LoopEnd", "ConfigTowerMode.battleInfoID"},
    {"ConfigBattleFarmMode.bossId", "ConfigZombie.zombieId"},
    {"ConfigBattleFarmMode.idPosition", "ConfigPosition.idPosition"},
    {"ConfigBeforeLoadingPylon.ZombieID", "ConfigZombie.zombieId"},
    {"ConfigMission.IDZombie", "ConfigZombie.zombieId"},
    {"ConfigBeforeLoadingNormal.ZombieID", "ConfigZombie.zombieId"},
    {"ConfigPlayerArmor.image", kAsset},
    {"ConfigPlayerPosition.SceneId", "ConfigLoadScene.ID"},
    {"ConfigZombieCategory.ZombieModel", "ConfigZombie.zombieType"},
    {"ConfigZombieCategory.Description", kText},
    {"ConfigPosition.idScene", "ConfigLoadScene.ID"},
    {"ConfigPosition.idScene", "ConfigPlayerPosition.SceneId"},
    {"ConfigPosition.nameIDAtPos", kText},
    {"ConfigDefaultIcon.iconID", "ConfigIconOnMapUI.iconID"},
    {"ConfigDefaultIcon.idPosition", "ConfigPosition.idPosition"},
    {"ConfigDefaultIcon.nameMapID", kText},
    {"ConfigIconOnMapUI.iconName", kAsset},
    {"ConfigAfterLoadingNormal.KeyResourceString", kText},
    {"ConfigDailyBonus_v3.icon", kAsset},
    {"ConfigDailyQuest_0Default.descId", kText},
    {"ConfigDailyQuest_1Easy.descId", kText},
    {"ConfigDailyQuest_2Normal.descId", kText},
    {"ConfigDailyQuest_3Hard.descId", kText},
    {"ConfigQuestv2.descId", kText},
    {"ConfigRankIcon.back1", kAsset},
    {"ConfigRankIcon.back2", kAsset},
    {"ConfigRankIcon.icon1", kAsset},
    {"ConfigWeapon_4.92.idName", kText},
    {"ConfigWeapon_4.92.idDes", kText},
    {"ConfigWeapon_4.92.idItem", "ConfigUpgradeWeapon_4.43.idItem"},
    {"ConfigWeapon_4.92.idItem", "ConfigWeaponAnimation.id"},
    {"ConfigWeapon_4.92.idItem", "ConfigWeaponFullModelAnimation.id"},
    {"ConfigWeapon_4.92.idItem", "ConfigWeaponExtent.idItem"},
    {"ConfigWeapon_4.92.idItem", "ConfigGunTransform.gunId"},
    {"ConfigGunReworkNewStat.gunId", "ConfigWeapon_4.92.idItem"},
    {"ConfigWeapon_4.92.idItem", "ConfigGunRotationDelay.gunId"},
    {"ConfigWeapon_4.92.picName", "ConfigWeaponSkin.picName"},
    {"ConfigWeaponSkin.picName", "ConfigWeapon_4.92.picName"},
    {"ConfigWeaponSkin.nameID", kText},
    {"ConfigSkinForSale.picName", "ConfigWeapon_4.92.picName"},
    {"ConfigSkinCollection.NameLocalize", kText},
    {"ConfigFreeSkin.TutorialDesc", kText},
    {"ConfigWeaponAnimation.soundShoot", "ConfigEff.id"},
    {"ConfigWeaponAnimation.soundReload", "ConfigEff.id"},
    {"ConfigWeaponAnimation.soundLoad", "ConfigEff.id"},
    {"ConfigCard.strCardRarity", "ConfigCardRarity.strCardRarity"},
    {"ConfigPromotionPacks.title", kText},
    {"ConfigPromotionPacks.des", kText},
    {"ConfigPromotionPacksItems.sku", "ConfigPromotionPacks.sku"},
    {"ConfigPassRule.Rule", kText},
    {"ConfigPassBenefits.Description", kText},
    {"ConfigQuestPass.Description", kText},
    {"ConfigRaidPass.Description", kText},
    {"ConfigShopBankView.categoryName", kText},
    {"ConfigShopBankCashItem.purchaseId", "ConfigSKU.id"},
    {"ConfigShopBankGoldItem.purchaseId", "ConfigSKU.id"},
    {"ConfigCashGoldFirstPurchase.sku", "ConfigSKU.sku"},
    {"ConfigCashGoldPromotion.sku", "ConfigSKU.sku"},
    {"ConfigPromotionOfferOnMap.Sku", "ConfigPromotionPacks.sku"},
    {"ConfigPiggyBankInfo.Sku", "ConfigSKU.sku"},
    {"ConfigShopBankCashItem.title", kText},
    {"ConfigShopBankGoldItem.title", kText},
    {"RaidbossConfig.sceneId", "ConfigLoadScene.ID"},
    {"RaidbossConfig.rewardScaleId", "ConfigRewardScaleRaidBoss.id"},
    {"RaidbossConfig.sceneId", "ConfigRaidBossScene.SceneId"},
    {"RaidbossConfig.battleId", "ConfigBattleRaidBoss.battleInfoID"},
    {"RaidbossConfig.bossId", "ConfigZombieRaidBossV2.zombieId"},
    {"ConfigBattleRaidBoss.missionID", "RaidbossConfigMission.Mission"},
    {"RaidbossConfigMission.IDZombie", "ConfigZombieRaidBossV2.zombieId"},
    {"ConfigZombieRaidBossV2.zombieType", "ConfigZombie.zombieType"},  // where their templates are found
};

// All tables, by the names of their files: loaded, or nothing for those that don't ship. An error in one
// fails the test.
class ShippedTables : public testing::Test {
protected:
    // Declared first, so it is built before the maps below and before SetUp asks ConfigManager for
    // its slots, and it goes away after the maps.
    engine::test::Game game;
    // The key is the last part of a slot's path. Null means that the table is registered but has
    // no files, so look before you follow a pointer. The fixture doesn't delete these tables.
    std::map<std::string, IConfigDataTable*> tables;
    // The files that make up a table, since one table can be spread over several. SetUp adds no
    // files for the texts it takes from the bundle, and HaveEachKeyOnce relies on that to leave
    // them out.
    std::map<std::string, std::vector<std::string>> filesOfTable;

    // Loads the English texts first, then one table for each slot that has files. A test body runs
    // only if this ends without a fatal failure, so the tests needn't ask again whether loading
    // worked.
    void SetUp() override {
        const auto texts = engine::ContentBundle::BuiltIn("ResourceString.qzobj");
        auto& text = ConfigManager::instance()->ConfigResourceString;
        VAzaveziru::ConfigLoader::LoadConfigDirect(text, *texts, "ConfigResourceString_EN");
        tables["ConfigResourceString"] = text.Table();

        for (ConfigSlotBase* slot : ConfigManager::instance()->Slots()) {
            // Without a slash rfind gives npos, and npos + 1 wraps around to 0, so the whole path
            // becomes the name. With one, "a/b/ConfigSKU" becomes "ConfigSKU".
            const std::string name = slot->Path().substr(slot->Path().rfind('/') + 1);
            // Looking the name up creates a null entry at once, even if the table turns out to
            // have no files. This is how ReferToWhatThereIs tells a table that doesn't ship yet
            // from a misspelled name. The reference stays good, since a std::map doesn't move its
            // elements.
            IConfigDataTable*& table = tables[name];
            filesOfTable[name] = VAzaveziru::TableFiles(slot->Path());
            // Leaves the entry as it is instead of setting it to null, so a table that was put
            // under this name before the loop would stay.
            if (filesOfTable[name].empty()) continue;
            // A failed ASSERT returns from SetUp, so the slots after this one are not loaded and
            // the test body is skipped. It has to come before LoadTable, which needs a type to
            // load into.
            ASSERT_TRUE(slot->HasType()) << slot->Path() << " has no class";
            table = slot->LoadTable();
        }
    }
};

// The text of one cell, whatever its type. A type that can be read as a number is written as that
// number, so an id compares equal in two tables even if their fields have different types. Other
// values are written by their type: text is taken as it is, without the quotes JSON would add, and
// the rest becomes JSON.
std::string CellOf(const IConfigDataTable& table, int row, const engine::Field& field) {
    const void* cell = field.In(table.Row(row));
    if (field.type->number) return std::to_string(field.type->number(cell));
    const engine::Value value = field.type->write(cell);
    return value.IsText() ? value.AsText() : value.ToJson();
}

// The distinct values in a column, with lists taken apart at ";", then "|", then ",". The cells
// "3|6", "6;0" and "E" give {"3", "6"}. It serves both sides of a reference, so a target column
// may hold lists too.
std::set<std::string> ValuesIn(const IConfigDataTable& table, std::string_view column) {
    const engine::Field* field = table.RecordType().FindField(column);
    // A mistyped column has to fail the test. An empty set in its place would let a wrong line of
    // kReferences pass without checking a thing.
    if (!field) throw engine::Error(table.GetName() + " has no column " + std::string(column));
    std::set<std::string> values;
    for (int i = 0; i < table.count(); ++i)
        for (const std::string& some : engine::Split(CellOf(table, i, *field), ";"))
            for (const std::string& part : engine::Split(some, "|"))
                for (const std::string& value : engine::Split(part, ",")) values.insert(value);
    // Taken out after the split, so that a "0" or an empty part inside a list goes as well. A
    // target column loses these values too, which does no harm, because no source value can ask
    // for them any more.
    for (const char* nothing : {"", "0", "-1", "E"}) values.erase(nothing);
    return values;
}

// Follows the pairs of kReferences in order. A value that isn't found is reported and the check
// goes on, but a wrong table or column name throws and ends the test there.
TEST_F(ShippedTables, ReferToWhatThereIs) {
    // None while the table doesn't ship.
    const auto valuesOf = [&](std::string_view column) -> std::optional<std::set<std::string>> {
        // Must be the last dot: "ConfigWeapon_4.92.idItem" is the column idItem of
        // ConfigWeapon_4.92. Cut at the first dot, it would ask for a table ConfigWeapon_4.
        const std::size_t dot = column.rfind('.');
        const auto table = tables.find(std::string(column.substr(0, dot)));
        // SetUp made an entry for each slot, so a name that is missing here is registered nowhere.
        // That is an error in kReferences and not a table that has yet to ship.
        if (table == tables.end()) throw engine::Error("there is no table for " + std::string(column));
        if (!table->second) return std::nullopt;
        return ValuesIn(*table->second, column.substr(dot + 1));
    };
    // The cells leave out the extension, so the path is tried with these four. An asset of another
    // kind needs its extension added here before a column can name it.
    const auto isAsset = [](const std::string& path) {
        return !engine::Resources::File(path, {".json", ".wav", ".txt", ".png"}).empty();
    };
    for (const auto& [from, to] : kReferences) {
        // For assets an empty set stands in, so that the pair isn't skipped below. Handing kAsset
        // to valuesOf would throw, as there is no such table.
        const auto known = to == kAsset ? std::set<std::string>() : valuesOf(to);
        if (!known) continue;
        // If the naming table doesn't ship, the empty set leaves nothing to check. value_or
        // returns a set of its own, which the loop keeps alive; a reference into the temporary
        // optional could dangle.
        for (const std::string& value : valuesOf(from).value_or(std::set<std::string>()))
            EXPECT_TRUE(to == kAsset ? isAsset(value) : known->contains(value))
                << from << " names " << value << ", which is not in " << to;
    }
}

// A table's rows are found by its first column, or by the first two. Of two rows with one key the second
// never comes.
const std::set<std::string_view> kFoundByTwoColumns = {
    "ConfigCardAwaken",         "ConfigEventCalendar",
    "ConfigPlayerMoveInBattle", "ConfigRaidBossHPContributeOnWave",
    "ConfigSkinForSale",        "ConfigSupplyBox",
    "ConfigWeaponSkin",         "ConfigWeaponSkinExtend",
    "ConfigZombieCategory",     "ConfigZombieCategoryStats"};

// The files of a table in which a row begins with this key.
std::string FilesWithRow(const std::string& key, const std::vector<std::string>& files) {
    // Searches the raw text for a line break, the key and a tab. The line break keeps the header
    // and cells further along a row from matching, and the tab keeps key 1 from matching row 12. A
    // key of two columns must come joined by a tab, as it stands in the file.
    std::vector<std::string> found;
    for (const std::string& file : files)
        if (engine::Resources::Text(file).value().find("\n" + key + "\t") != std::string::npos)
            found.push_back(file);
    return engine::Join(found, " and ");
}

// What to take in place of a number that is used twice.
int NextFreeNumber(int taken, const std::function<bool(int)>& isUsed) {
    // Counts up from the number in question, so gaps below it are not offered. With 3, 4, 5 and 7
    // in use and 3 taken twice, it gives 6.
    int number = taken + 1;
    while (isUsed(number)) ++number;
    return number;
}

// Reads the keys of a whole table before it reports, because the number it suggests must be free
// in the rows further down as well.
TEST_F(ShippedTables, HaveEachKeyOnce) {
    for (const auto& [name, table] : tables) {
        if (!table || filesOfTable[name].empty()) continue;  // GameTexts looks at the texts
        // The first one or two fields in the order of the record type. These are the first columns
        // of the file as long as HaveHeadersThatNameTheirColumns passes.
        std::vector<const engine::Field*> key;
        table->RecordType().EachField([&](const engine::Field& field) {
            if (key.size() < (kFoundByTwoColumns.contains(name) ? 2 : 1)) key.push_back(&field);
        });
        std::set<std::string> seen;
        // Holds one entry for each row after the first with its key, so a key found in three rows
        // is reported twice.
        std::vector<std::string> usedTwice;
        for (int i = 0; i < table->count(); ++i) {
            std::vector<std::string> cells;
            for (const engine::Field* field : key) cells.push_back(CellOf(*table, i, *field));
            // Joined by a tab as in the file, since FilesWithRow searches the text for just this.
            // The tab also keeps the pair "1", "23" apart from "12", "3".
            const std::string value = engine::Join(cells, "\t");
            if (!seen.insert(value).second) usedTwice.push_back(value);
        }
        for (const std::string& value : usedTwice) {
            // Only a key that parses as an int gets a suggestion. For others the message ends with
            // the names of the files.
            const auto number = engine::ParseInt<int>(value);
            const auto isUsed = [&](int other) { return seen.contains(std::to_string(other)); };
            ADD_FAILURE() << name << " has two rows " << value << ", in "
                          << FilesWithRow(value, filesOfTable[name])
                          << (number ? ". The next free number is " +
                                           std::to_string(NextFreeNumber(*number, isUsed))
                                     : "");
        }
    }
}

// Those who play animations load this one themselves.
TEST(AnimationVariables, AreDeclared) {
    engine::test::Game game;
    VAzaveziru::ConfigSlot<Orvale::VariableData> variables;
    // Loads into a slot of its own by an explicit path, so nothing depends on what ConfigManager
    // has loaded.
    VAzaveziru::ConfigLoader::LoadDataConfig(variables, {"Config/Animation/Variables"});
    for (const char* name : {"CurrentState", "Speed"})
        EXPECT_TRUE(variables()->GetConfigGunByName(name)) << name;
}

// Compares the whole first line with the fields of the record type, so a column that is missing,
// added, renamed or moved fails. Loading alone wouldn't tell: the shop tests load tables whose
// first line is just "header".
TEST_F(ShippedTables, HaveHeadersThatNameTheirColumns) {
    for (ConfigSlotBase* slot : ConfigManager::instance()->Slots()) {
        if (!slot->Table()) continue;
        std::vector<std::string> columns;
        slot->Table()->RecordType().EachField(
            [&](const engine::Field& field) { columns.push_back(field.name); });
        for (const std::string& file : VAzaveziru::TableFiles(slot->Path())) {
            const std::string text = engine::Resources::Text(file).value();
            // The line ends at the first CR or LF, so files with either kind of line break pass. A
            // file without a line break is compared as a whole.
            EXPECT_EQ(text.substr(0, text.find_first_of("\r\n")), engine::Join(columns, "\t")) << file;
        }
    }
}

// Looks for files that were added without a slot. Paths are compared in lower case, so the two
// written out here must be in lower case too. What is left out below is matched with its case, and
// "Config/ListBundle" has no slash at its end, so it covers every path that begins that way.
TEST_F(ShippedTables, AreAllKnownToTheRegistry) {
    std::set<std::string> known{
        "config/promotion/configpromotionpacksitemsoverride",  // have no slot of their own
        "config/battlepass/configquestpassgunskin"};
    for (ConfigSlotBase* slot : ConfigManager::instance()->Slots())
        for (const std::string& file : VAzaveziru::TableFiles(slot->Path()))
            known.insert(engine::ToLower(file));
    for (const std::string& path : engine::Resources::TextsBelow("Config"))
        if (!path.starts_with("Config/MissionV3/") && !path.starts_with("Config/Animation/") &&
            !path.starts_with("Config/ListBundle"))
            EXPECT_TRUE(known.contains(engine::ToLower(path))) << "nothing reads " << path;
}

// An enemy's template is found by its kind, in the first row.
TEST_F(ShippedTables, NameOneTemplateForEachKindOfEnemy) {
    // Filled while the rows are walked, so it depends on their order in the table.
    std::map<int, const Orvale::ZombieRecord*> first;  // by kind
    for (const Orvale::ZombieRecord* row : *ConfigManager::instance()->configZombie()) {
        // emplace doesn't replace an entry, so this gives the first row of the kind, or the row
        // itself if it is the first. If rows 10, 11 and 12 are of one kind, both 11 and 12 are
        // compared with 10.
        const Orvale::ZombieRecord* known = first.emplace(row->zombieType, row).first->second;
        EXPECT_EQ(row->assetDatabasePath, known->assetDatabasePath)
            << "rows " << known->zombieId << " and " << row->zombieId << " are of one kind";
    }
}

TEST_F(ShippedTables, NameEachEnemy) {
    // A name that can't be found comes back as text beginning with "E:", so it's the beginning
    // that is tested and not whether the name is empty.
    for (const Orvale::ZombieRecord* row : *ConfigManager::instance()->configZombie())
        EXPECT_FALSE(Orvale::ZombiePortrait::NameOf(*row).starts_with("E:"))
            << "EnemyNames.txt lacks " << row->name;
}

// Texts that may be the same in English and in another language. If any other text is the same, its
// translation was forgotten.
const std::set<std::string> kSameInAll = {"+{0}",        "AC12",
                                          "AK47",        "BUS",
                                          "Blaster",     "Bonus",
                                          "Booster",     "Boss",
                                          "Broken Thor", "COUNTDOWN",
                                          "Chance",      "Club",
                                          "Downloads",   "Event",
                                          "Events",      "Fallout",
                                          "Gecko",       "Gold",
                                          "LAVA",        "Laser",
                                          "Lotus",       "M1911",
                                          "M249",        "M3S90",
                                          "M4A1",        "MGL",
                                          "MP5",         "Magnum",
                                          "McMilan CS5", "Minigun",
                                          "Mission",     "Mission {0}",
                                          "Normal",      "OK",
                                          "P90",         "Pantheon",
                                          "Patient",     "Piranhas",
                                          "Punk",        "ROYAL FLUSH",
                                          "Radius",      "Raid",
                                          "Rocky",       "Royal Flush",
                                          "Skins",       "Smoking Horizon",
                                          "Supernova",   "TORNADO",
                                          "Tickets",     "Troll",
                                          "VIP",         "VIRUS",
                                          "Video",       "Vulcan",
                                          "XM1014"};

// Every language has the same texts, with the same placeholders; no two files share an id.
TEST(GameTexts, AreTheSameInEveryLanguage) {
    engine::test::Game game;
    // By language, then by id. Where an id comes twice, the first text stays.
    std::map<std::string, std::map<int, std::string>> languages;
    std::map<std::string, std::map<int, std::string>> files;  // of each text, by language
    // The message is the key, so the same clash of two files over an id is reported once, and the
    // reports come sorted.
    std::map<std::string, int> usedTwice;                     // the text's id, by what is wrong with it
    for (const std::string& path : engine::Resources::TextsBelow("bundles/ResourceString")) {
        Orvale::ConfigResourceString part;
        part.LoadFromString(engine::Resources::Text(path).value(), path);
        for (const auto* text : part) {
            // The third part of the path names the language:
            // "bundles/ResourceString/ConfigResourceString_EN/a" belongs to
            // ConfigResourceString_EN. Files directly below the folder would each count as a
            // language.
            const std::string language = engine::Split(path, "/")[2];
            // Kept apart by language, because the same id has to appear in each of them. Only a
            // second use within one language is a fault.
            const auto [file, isNew] = files[language].emplace(text->id, path);
            if (!isNew)
                usedTwice[file->second + " and " + path + " both have text " + std::to_string(text->id)] =
                    text->id;
            languages[language].emplace(text->id, text->Val);
        }
    }
    // Asks all languages, so the suggested number can be used in each. If 7 is used twice, 8 is
    // taken in English and 9 in another language, the answer is 10.
    const auto isUsed = [&](int id) {
        return std::ranges::any_of(languages,
                                   [&](const auto& language) { return language.second.contains(id); });
    };
    for (const auto& [fault, id] : usedTwice)
        ADD_FAILURE() << fault << ". The next free number is " << NextFreeNumber(id, isUsed);
    // A brace followed by a digit, up to the closing brace: "{0}" and "{1:N0}" match, "{name}"
    // doesn't.
    const std::regex placeholder(R"(\{\d[^}]*\})");
    // A translation may put the placeholders in another order but must use each as often. "{1}:
    // {0}" agrees with "{0} of {1}", while "{0} {0}" doesn't agree with "{0}".
    const auto placeholders = [&](const std::string& text) {
        return std::multiset<std::string>(std::sregex_token_iterator(text.begin(), text.end(), placeholder),
                                          {});
    };
    // If English is missing, this adds an empty entry, and the first text of another language then
    // fails the ASSERT below.
    const auto& english = languages["ConfigResourceString_EN"];
    // Keeps the test from passing when no texts are found, or only the English ones.
    EXPECT_GE(languages.size(), 2u);
    for (const auto& [language, texts] : languages) {
        for (const auto& [id, text] : texts) {
            // Must stop the test, since english.at(id) below would throw for an id that English
            // lacks.
            ASSERT_TRUE(english.contains(id)) << id << " is in " << language << " only";
            EXPECT_EQ(placeholders(text), placeholders(english.at(id))) << id << " in " << language;
            // The addresses are compared to leave English out, as its texts are of course equal to
            // themselves.
            if (&texts != &english && !kSameInAll.contains(text))
                EXPECT_NE(text, english.at(id)) << id << " is English in " << language
                                                << ". If this is right, add the text to kSameInAll";
        }
        // The loop has shown that these ids are all in English too, so equal sizes mean equal sets
        // of ids. A smaller one means that some texts are missing here.
        EXPECT_EQ(texts.size(), english.size()) << language << " lacks some texts";
    }
}

}  // namespace
