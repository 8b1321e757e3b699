#include <filesystem>

#include "config/config_manager.h"
#include "config/tables/battles/config_eff.h"
#include "debug/look/name_checks.h"
#include "debug/look/screen_samples.h"
#include "engine/audio/sound_clip.h"
#include "engine/data/resources.h"
#include "engine/test/game.h"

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
