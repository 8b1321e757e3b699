/*
 * Fetches pictures by pack from a web folder and puts them on materials in place of placeholders.
 * downloadPack takes the pack's names from "Config/CDN", matches them with the server's "data.txt"
 * and stores the files that are out of date. updateTextures is a separate call that works from the
 * stored files alone, so a new picture shows only if it was stored before. The two halves meet in
 * the file's name, which is the placeholder's name plus kPictureSuffix.
 */
#include "unused/loading/cdn_controller.h"

#include <fcntl.h>
#include <sys/stat.h>

#include <algorithm>
#include <set>

#include "engine/core/contain.h"
#include "engine/core/log.h"
#include "engine/data/resources.h"
#include "engine/data/user_files.h"
#include "engine/net/web_request.h"
#include "engine/render/read_png.h"
#include "engine/render/render_texture.h"
#include "engine/render/visual.h"
#include "engine/scene/scene.h"
#include "net/network_infos.h"

namespace Orvale {

DESCRIBE(CDNPackInfo, name, pack)
DESCRIBE(CDNData, name, time)
DESCRIBE(CDNController, buildInfo, LoadInfos, downloadPack, updateTextures)

namespace {

constexpr auto kPictureSuffix = "@qz1.png", kPlaceholderMark = "CDN@", kPictureFolder = "QZ1/";
constexpr float kPictureTimeout = 60;
constexpr std::int64_t kSecondsTo1970 = 62'135'596'800;

// A picture's version is the time of its file.
bool IsPictureCurrent(const std::string& path, std::int64_t time) {
    // Whole seconds must match exactly, so a lower time from the server also replaces the file. A
    // time of 63000000000 becomes 63000000000 - 62135596800 = 864403200 on the file. A missing
    // file counts as out of date.
    struct stat file {};
    return stat(path.c_str(), &file) == 0 && file.st_mtim.tv_sec == time - kSecondsTo1970;
}
void SetPictureVersion(const std::string& path, std::int64_t time) {
    const timespec version{time - kSecondsTo1970, 0}, both[] = {version, version};
    utimensat(AT_FDCWD, path.c_str(), both, 0);
}

std::string PictureProblem(const engine::WebRequest& answer) {
    return answer.Error().empty() ? "status " + std::to_string(answer.Status()) : answer.Error();
}

}  // namespace

void CDNController::OnCreate() { Object().Root().Persist(); }

void CDNController::OnSceneStart() {
    if (NetworkInfos::HasCdnServer()) serverUrl = NetworkInfos::CdnUrl(kPictureFolder);
}

void CDNController::LoadInfos() {
    if (const auto text = engine::Resources::Text(buildInfo)) jsonInfo = engine::Value::ParseJson(*text);
}

// Root is cut off by its length alone, so path must begin with it. With root "Assets/",
// "Assets/UI/Big Wall.png" becomes "UI_Big_Wall". A dot at the very start of what is left doesn't
// count as an extension.
std::string CDNController::GetResourceName(std::string path, const std::string& root) {
    path.erase(0, root.size());
    if (const std::size_t dot = path.rfind('.'); dot != path.npos && dot > 0) path.resize(dot);
    std::ranges::replace_if(
        path, [](char letter) { return letter == '/' || letter == ' '; }, '_');
    return path;
}

// ---- Packs

void CDNController::downloadPack(const std::string& pack) {
    if (packDownloading.contains(pack)) return;
    // Entered before the routine starts, so that a second call for the same pack finds it and
    // returns.
    packDownloading[pack] = 0;
    StartRoutine(CDNDownloadPack(pack));
}

float CDNController::getDownloadingProgress(const std::string& pack) const {
    const float* progress = packDownloading.Find(pack);
    return progress ? *progress : 1;
}

// The pack's name is taken by value because the routine can go on after the caller's string is
// gone.
engine::Routine<> CDNController::CDNDownloadPack(std::string pack) {
    const auto packs = engine::Resources::Text("Config/CDN");
    if (packs && !packInfo.isLoaded())
        engine::Contain(this, [&] { packInfo.LoadFromString(*packs, "Config/CDN"); });
    // After a failed request the table is still unloaded, so the next pack asks for it again.
    if (!data.isLoaded() && !serverUrl.empty()) co_await LoadData();

    std::set<std::string> names;
    for (const CDNPackInfo* info : packInfo)
        if (info->pack == pack) names.insert(info->name);
    const auto files = data.FindAll([&](const CDNData& file) { return names.contains(file.name); });
    float handled = 0;
    for (const CDNData* file : files) {
        try {
            co_await FetchPicture(file);
        } catch (const std::exception& error) {  // also a name that leads out of the player's folder
            engine::log::Error(std::string("Download error :") + error.what());
        }
        // Failed pictures count as handled too. Names that the server doesn't list are in the
        // divisor alone: with 4 names and 3 files progress ends at 0.75, and erasing the entry
        // below then makes it 1.
        packDownloading[pack] = ++handled / static_cast<float>(names.size());
    }
    packDownloading.erase(pack);
}

engine::Routine<> CDNController::LoadData() {
    const auto answer =
        engine::WebRequests::Send({.url = serverUrl + "data.txt", .timeout = kPictureTimeout});
    while (!answer->IsDone()) co_await engine::NextFrame();
    try {
        if (!answer->Succeeded()) throw engine::Error(PictureProblem(*answer));
        data.LoadFromString(answer->Body(), "data.txt");
    } catch (const std::exception& error) {
        engine::log::Error(std::string("version file error :") + error.what());
    }
}

engine::Routine<> CDNController::FetchPicture(const CDNData* file) {
    const std::string name = file->name + kPictureSuffix, path = engine::UserFiles::Path(name);
    engine::log::Info("We will cached file " + path);
    if (IsPictureCurrent(path, file->time)) co_return;
    const auto answer = engine::WebRequests::Send(
        {.url = serverUrl + engine::EscapeForUrl(file->name) + ".png", .timeout = kPictureTimeout});
    while (!answer->IsDone()) co_await engine::NextFrame();
    // The error ends this picture only; CDNDownloadPack logs it and goes on with the next.
    if (!answer->Succeeded()) throw engine::Error(PictureProblem(*answer));
    engine::log::Info("Downloaded new file " + file->name);
    engine::UserFiles::Write(name, answer->Body());
    // Writing stamps the file with the present time, so the version has to be set afterwards, or
    // the next check would fetch the picture again.
    SetPictureVersion(path, file->time);
    co_await engine::NextFrame();
}

// ---- Materials

void CDNController::updateTextures() {
    if (!textureUpdating) StartRoutine(CDNUpdateTextures());
}

// Empty for a picture that stands for no other.
std::string CDNController::PlaceholderOf(const engine::Ref<engine::Picture>& texture) const {
    // A material that was changed earlier holds a stored picture and not its placeholder, so shown
    // is searched first. This lets a later update put a newer file in its place.
    for (const auto& [name, picture] : shown)
        if (picture == texture) return name;
    // Without a slash rfind gives npos, and npos + 1 is 0, so the whole path is taken as the name.
    const std::string name = texture->Path().substr(texture->Path().rfind('/') + 1);
    return name.starts_with(kPlaceholderMark) ? name : "";
}

engine::Routine<> CDNController::CDNUpdateTextures() {
    textureUpdating = true;
    std::set<engine::Ref<engine::Material>> materials;
    std::set<engine::Ref<engine::Picture>> textures;
    for (const auto& visual : engine::FindAll<engine::Visual>(true))
        if (visual->SharedMaterial()) materials.insert(visual->SharedMaterial());
    for (const auto& material : materials)
        for (const char* property : TextureProperties)
            if (const auto texture = material->Texture(property)) textures.insert(texture);

    // The sets name a shared picture once, so its file is read and decoded once. A frame passes
    // before each picture, which spreads the work.
    for (const auto& texture : textures) {
        co_await engine::NextFrame();
        const std::string name = PlaceholderOf(texture);
        if (name.empty()) continue;
        const auto file = engine::UserFiles::Read(name + kPictureSuffix);
        if (!file) {
            engine::log::Info("file doens't cached =>" + name);
            continue;
        }
        try {
            engine::Pixels pixels = engine::ReadPng(*file);
            const auto picture =
                engine::RenderTexture::Make(pixels.width, pixels.height, std::move(pixels.data));
            // All gathered materials with this placeholder get the same new picture. Decoding
            // comes first, so a file that can't be read leaves them as they were.
            for (const auto& material : materials)
                for (const char* property : TextureProperties)
                    if (material->Texture(property) == texture) material->Set(property, picture);
            shown[name] = picture;
        } catch (const std::exception& error) {
            engine::log::Error(std::string("cached error :") + error.what());
        }
    }
    textureUpdating = false;
}

}  // namespace Orvale
