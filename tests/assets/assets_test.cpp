#include <filesystem>
#include <map>
#include <regex>
#include <set>

#include "config/config_manager.h"
#include "config/tables/battles/config_eff.h"
#include "debug/look/name_checks.h"
#include "debug/look/screen_samples.h"
#include "engine/audio/sound_clip.h"
#include "engine/data/files.h"
#include "engine/data/resources.h"
#include "engine/test/game.h"
#include "terms/effect_id.h"

using engine::Resources;
using Orvale::Look::CheckAsset;

TEST(Assets, EveryFileLoadsAndEveryNameLeadsSomewhere) {
    engine::test::Game game;
    Orvale::Look::LoadTextsOf("EN");
    int files = 0;
    for (const auto& entry : std::filesystem::recursive_directory_iterator("assets")) {
        const std::string path = entry.path().lexically_relative("assets").replace_extension();
        if (entry.path().extension() == ".json") ++files, CheckAsset(path);
        if (entry.path().extension() == ".wav")
            EXPECT_TRUE(engine::Assets::Load<engine::SoundClip>(path)) << path;
    }
    EXPECT_GT(files, 300);
}

TEST(Assets, EveryEffectAndSoundOfTheTableIsThere) {
    engine::test::Game game;
    for (const Orvale::EffConfig* row : Orvale::ConfigManager::instance()->configEff()->GetAllConfig())
        EXPECT_NE(Resources::File(row->path, {".json", ".wav"}), "") << row->id << " " << row->path;
}

namespace {

// The text of each source file of the game, without its comments and includes.
template <class Look>
void EachSource(const Look& look) {
    static const std::regex left(R"(//[^\n]*|#include[^\n]*)");
    for (const auto& entry : std::filesystem::recursive_directory_iterator("src"))
        if (entry.is_regular_file())
            look(entry.path().string(),
                 std::regex_replace(*engine::ReadFile(entry.path().string()), left, ""));
}

template <class Look>
void EachMatch(const std::string& text, const std::regex& pattern, const Look& look) {
    for (std::sregex_iterator match(text.begin(), text.end(), pattern), end; match != end; ++match)
        look((*match)[1].str());
}

}  // namespace

TEST(Assets, TheTableHasEveryEffectThatTheCodeNames) {
    engine::test::Game game;
    std::map<std::string, std::int64_t> ids;
    for (const auto& [name, id] : DescribedEnum(Orvale::EffectID{}).members) ids[name] = id;
    ids.erase("None");
    std::set<std::int64_t> rows;
    for (const auto* row : Orvale::ConfigManager::instance()->configEff()->GetAllConfig())
        rows.insert(row->id);
    EachSource([&](const std::string& file, const std::string& text) {
        const bool isShort = text.find("using enum EffectID") != text.npos;
        EachMatch(text, std::regex(isShort ? R"(\b([A-Za-z]\w+)\b)" : R"(EffectID::(\w+))"),
                  [&](const std::string& name) {
                      const auto id = ids.find(name);
                      EXPECT_TRUE(id == ids.end() || rows.contains(id->second)) << file << ": " << name;
                  });
    });
}

// Gear that no enemy wears, and what skins of events bring.
constexpr const char* kNotMade[] = {"Prefab/Equipment/", "Effects/BombCarpet/", "Guns/AC12/Skins/"};

// What a bundle holds is asked for without its name.
bool LiesInABundle(const std::string& name) {
    const std::string file = name.substr(name.rfind('/')) + ".json";
    return std::ranges::any_of(
        std::filesystem::directory_iterator("assets/bundles"),
        [&](const auto& bundle) { return std::filesystem::exists(bundle.path().string() + file); });
}

// Tables may be missing: theirs is the config manager's business. A path that ends with a sign is a
// beginning.
TEST(Assets, EveryPathThatTheCodeNamesIsThere) {
    const std::regex path(
        R"re("((?:Animation|Effects|Guns|Icons|Looks|Materials|Models|Prefab|Scenes|Skeletons|Sound|UI)/[\w./ -]*\w)")re");
    EachSource([&](const std::string& file, const std::string& text) {
        if (file.find("/unused/") != file.npos) return;
        EachMatch(text, path, [&](const std::string& name) {
            const bool isNotMade = std::ranges::any_of(
                kNotMade, [&](const char* beginning) { return name.starts_with(beginning); });
            EXPECT_TRUE(isNotMade || name.ends_with('_') || LiesInABundle(name) ||
                        std::filesystem::is_directory("assets/" + name) ||
                        Resources::File(name, {".json", ".wav", ".txt"}) != "")
                << file << ": " << name;
        });
    });
}

TEST(Assets, NoMistakePassesInSilence) {
    const struct {
        const char *path, *text, *message;
    } cases[] = {
        {"Prefab/A", R"({"Solids": {"model": "Models/Arm"}, "children": [{"name": "Arn"}]})",
         "no bone \"Arm\""},
        {"Prefab/A", R"({"Solids": {"model": "Models/Arm"}, "children": [{"name": "Arm"}, {"name": "Arm"}]})",
         "two bones"},
        {"Prefab/A", R"({"ClipPlayer": {"clips": ["Clips/Nod"]}})", "no bone \"Head\""},
        {"Prefab/A", R"({"ClipPlayer": {"clips": ["Clips/Call"]}})", "event \"OnStpe\""},
        {"Prefab/A", R"({"ClipPlayer": {"start": "Nod"}})", "no clip \"Nod\""},
        {"Prefab/A", R"({"template": "Prefab/Base", "children": [{"name": "Haed"}]})", "\"Haed\" is new"},
        {"Prefab/A", R"({"template": "Prefab/Base", "bones": {"Haed": {}}})", "no object \"Haed\""},
        {"Prefab/A", R"({"skeleton": {"bones": {"Arm": {"on": "Chest"}}}})",
         "Arm: there is no bone \"Chest\""},
        {"UI/A", R"({"Canvas": {}, "children": [{"Button": {}, "click": "Clsoe"}]})",
         "nothing can do \"Clsoe\""},
        {"Materials/A", R"({"colours": {"_Colour": "#FFFFFF"}})", "property \"_Colour\""},
        {"Models/A", R"({"parts": [{"model": "Models/Arm", "colours": {"skn": "#FFFFFF"}}]})",
         "no colour \"skn\""},
        {"Models/A", R"({"parts": [{"box": 1}, {"box": 1, "colour": "skn"}]})", "Models/A: part 2"},
        {"Models/A", R"({"parts": [{"box": 1, "repeat": 255}]})", "part 1: repeat"},
        {"Models/A", R"({"parts": [{"wall": 1, "cells": 255}]})", "part 1: cells"},
        {"Clips/A", R"({"length": 1e6})", "Clips/A: length"},
        {"Clips/A", R"({"length": 1, "turn": {"ArmR": {"like": "AmrL"}}})", "\"AmrL\""},
        {"Icons/A", R"({"shapes": [{"disc": [0, 1e30, 5]}]})", "Icons/A"},
        {"Effects/A", R"({"look": "Model"})", "needs a \"model\""},
    };
    for (const auto& [path, text, message] : cases) {
        SCOPED_TRACE(text);
        const engine::TemporaryFolder files;
        const auto write = [&](const std::string& name, const char* json) {
            engine::WriteFile(files.Path() + "/" + name + ".json", json);
        };
        write("Models/Arm", R"({"colours": {"skin": "#9CC069"}, "optional": ["Hat"],
            "parts": [{"on": "Arm", "box": 1, "colour": "skin"}, {"on": "Hat", "box": 1}]})");
        write("Clips/Nod", R"({"length": 1, "optional": ["Jaw"], "turn": {"Head": 5, "Jaw": 5}})");
        write("Clips/Call", R"({"length": 1, "events": [{"call": "OnStpe"}]})");
        write("Prefab/Base", R"({"children": [{"name": "Head"}]})");
        write(path, text);
        Resources::SetRoot(files.Path());
        {
            engine::test::Game game;
            game.ExpectError(message);
            CheckAsset(path);
        }
        Resources::SetRoot("");
    }
}
