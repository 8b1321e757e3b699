#include "debug/look/look.h"

#include <cstdio>
#include <filesystem>

#include "debug/look/name_checks.h"
#include "debug/look/screen_samples.h"
#include "engine/core/frame_loop.h"
#include "engine/core/log.h"
#include "engine/data/files.h"
#include "engine/data/resources.h"
#include "engine/data/settings_store.h"
#include "engine/data/user_files.h"
#include "engine/render/display.h"
#include "engine/text/text.h"

namespace Orvale::Look {

namespace {

// The first one that fits an asset draws it.
const Mode* const kModes[] = {&kScreens, &kIcons, &kEffects, &kGuns, &kClips, &kThings};

constexpr const char* kLookHelp =
    R"(./look ASSET      draws a file or a folder of assets/ and prints the picture's path
  --language DE   shows a screen's texts in this language
  --one           draws only the first picture
  --with ASSET    chooses the figure that wears a model or look or plays a clip, or the clip that a gun plays
  --colliders     shows a model's colliders
  --fall          shows how a figure goes limp
  --out FILE      writes the picture to this file, not to build/look/NAME.png
)";

// "assets/UI/Kit/" and "UI/Kit" are the same.
std::string AssetNamed(std::string path) {
    if (const auto root = path.rfind("assets/"); root != path.npos) path.erase(0, root + 7);
    if (path.ends_with(".json")) path.resize(path.size() - 5);
    if (path.ends_with('/')) path.pop_back();
    return path;
}

std::vector<Picture> DrawAsset(Request request) {
    const auto text = engine::Resources::Bytes(request.asset, ".json");
    if (!text) return {};
    std::vector<Picture> pictures;
    engine::FrameLoop::Start(1);
    try {
        request.data = engine::Value::ParseJson(*text);
        LoadTextsOf(request.language);
        CheckAsset(request.asset);
        for (const Mode* mode : kModes)
            if (pictures.empty() && mode->fits(request)) pictures = mode->draw(request);
    } catch (const std::exception& error) {
        engine::log::Error(request.asset + ": " + error.what());
    }
    engine::FrameLoop::End();
    if (request.onlyOne && pictures.size() > 1) pictures.resize(1);
    return pictures;
}

std::vector<Picture> DrawFolder(Request request) {
    const std::string folder = request.asset;
    const std::vector<std::string> assets = engine::Resources::TextsBelow(folder);
    request.onlyOne = true;
    std::vector<Picture> all;
    for (const std::string& asset : assets) {
        request.asset = asset;
        for (const Picture& picture : DrawAsset(request))
            all.push_back(
                {asset.substr(folder.size() + 1), Shrunk(picture.pixels, assets.size() > 12 ? 240 : 360)});
    }
    return all;
}

}  // namespace

void RunFor(float seconds) {
    for (int frame = engine::RoundToInt(seconds * 60); frame > 0; --frame) engine::FrameLoop::Step(1 / 60.0f);
}

Picture Snap(std::string caption) { return {std::move(caption), engine::Display::TakeScreenshot()}; }

int Main(int count, const char* const* arguments) {
    Request request;
    std::string out;
    for (int i = 1; i < count; ++i) {
        const std::string word = arguments[i];
        const bool hasValue = i + 1 < count;
        if (word == "--language" && hasValue)
            request.language = engine::ToUpper(arguments[++i]);
        else if (word == "--with" && hasValue)
            request.with = AssetNamed(arguments[++i]);
        else if (word == "--out" && hasValue)
            out = arguments[++i];
        else if (word == "--colliders")
            request.colliders = true;
        else if (word == "--fall")
            request.fall = true;
        else if (word == "--one")
            request.onlyOne = true;
        else if (!word.starts_with('-') && request.asset.empty())
            request.asset = AssetNamed(word);
        else
            return std::fputs(kLookHelp, stderr), 1;
    }
    if (request.asset.empty()) return std::fputs(kLookHelp, stderr), 1;

    const engine::TemporaryFolder playerData;
    engine::UserFiles::SetFolder(playerData.Path());
    const bool isFile = engine::Resources::Bytes(request.asset, ".json").has_value();
    const std::vector<Picture> pictures = isFile ? DrawAsset(request) : DrawFolder(request);
    engine::SettingsStore::Close();
    if (pictures.empty()) return engine::log::Error("there is nothing to see in " + request.asset), 1;

    if (out.empty()) {
        std::filesystem::create_directories("build/look");
        out = "build/look/" + engine::Replace(request.asset, "/", "_") + ".png";
    }
    engine::WritePng(out, MakeSheet(pictures));
    std::puts(std::filesystem::absolute(out).c_str());
    return engine::log::ErrorCount() > 0;
}

}  // namespace Orvale::Look
