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

// The first mode that fits an asset and makes a picture of it is used.
const Mode* const kModes[] = {&kScreens, &kIcons, &kEffects, &kGuns, &kClips, &kThings};
constexpr float kFrame = 1 / 60.0f;  // seconds
// For a folder: the height of each picture in pixels, and the height if there are more than `kManyAssets`.
constexpr int kPictureHeight = 360, kHeightOfMany = 240, kManyAssets = 12;

constexpr const char* kLookHelp =
    R"(./look ASSET      draws a file or a folder of assets/ and prints the picture's path
  --language DE   shows a screen's texts in this language
  --one           draws only the first picture
  --with ASSET    chooses the figure that wears a model or look or plays a clip, or the clip that a gun plays
  --colliders     shows a model's colliders
  --fall          shows how a figure goes limp
  --out FILE      writes the picture to this file, not to build/look/NAME.png
)";

// Turns "assets/UI/Kit/" or "assets/UI/Kit.json" into "UI/Kit".
std::string AssetNamed(std::string path) {
    constexpr std::string_view kRoot = "assets/", kEnding = ".json";
    const auto root = path.rfind(kRoot);
    if (root != path.npos) path.erase(0, root + kRoot.size());
    if (path.ends_with(kEnding)) path.resize(path.size() - kEnding.size());
    if (path.ends_with('/')) path.pop_back();
    return path;
}

std::vector<Picture> DrawAsset(Request request) {
    constexpr int kSeed = 1;  // the same random numbers each time, so that pictures can be compared
    const auto text = engine::Resources::Bytes(request.asset, ".json");
    if (!text) return {};
    std::vector<Picture> pictures;
    engine::FrameLoop::Start(kSeed);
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
    const int height = assets.size() > kManyAssets ? kHeightOfMany : kPictureHeight;
    request.onlyOne = true;
    std::vector<Picture> pictures;
    for (const std::string& asset : assets) {
        request.asset = asset;
        const std::string nameInFolder = asset.substr(folder.size() + 1);
        for (const Picture& picture : DrawAsset(request))
            pictures.push_back({nameInFolder, Shrunk(picture.pixels, height)});
    }
    return pictures;
}

int ShowHelp() {
    std::fputs(kLookHelp, stderr);
    return 1;
}

}  // namespace

void RunFor(float seconds) {
    for (int frame = engine::RoundToInt(seconds * 60); frame > 0; --frame) engine::FrameLoop::Step(kFrame);
}

Picture Snap(std::string caption) { return {std::move(caption), engine::Display::TakeScreenshot()}; }

// Returns the exit code: 0 only if the log has no errors.
int Main(int count, const char* const* arguments) {
    Request request;
    std::string out;
    for (int i = 1; i < count; ++i) {
        const std::string word = arguments[i];
        const bool hasValue = i + 1 < count;
        const auto takeValue = [&] {
            ++i;
            return arguments[i];
        };
        if (word == "--language" && hasValue)
            request.language = engine::ToUpper(takeValue());
        else if (word == "--with" && hasValue)
            request.with = AssetNamed(takeValue());
        else if (word == "--out" && hasValue)
            out = takeValue();
        else if (word == "--colliders")
            request.colliders = true;
        else if (word == "--fall")
            request.fall = true;
        else if (word == "--one")
            request.onlyOne = true;
        else if (!word.starts_with('-') && request.asset.empty())
            request.asset = AssetNamed(word);
        else
            return ShowHelp();
    }
    if (request.asset.empty()) return ShowHelp();

    const engine::TemporaryFolder playerData;  // so that the tool never touches the player's save
    engine::UserFiles::SetFolder(playerData.Path());
    const bool isFile = engine::Resources::Bytes(request.asset, ".json").has_value();
    const std::vector<Picture> pictures = isFile ? DrawAsset(request) : DrawFolder(request);
    engine::SettingsStore::Close();
    if (pictures.empty()) {
        engine::log::Error("there is nothing to see in " + request.asset);
        return 1;
    }

    if (out.empty()) {
        std::filesystem::create_directories("build/look");
        out = "build/look/" + engine::Replace(request.asset, "/", "_") + ".png";
    }
    engine::WritePng(out, MakeSheet(pictures));
    std::puts(std::filesystem::absolute(out).c_str());
    return engine::log::ErrorCount() > 0;
}

}  // namespace Orvale::Look
