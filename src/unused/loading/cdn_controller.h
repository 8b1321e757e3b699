#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "config/config_data_table.h"
#include "core/singleton_mono.h"
#include "engine/core/ordered_map.h"
#include "engine/render/material.h"

namespace Orvale {

// Which pack a picture belongs to, by its file's name without extension: a row of "Config/CDN".
struct CDNPackInfo {
    DESCRIBED_RECORD()
    static constexpr std::string_view kComment = "//";
    std::string name, pack;
};
class CDNPacks : public VAzaveziru::GConfigDataTable<CDNPackInfo> {};

// A picture that the server has: a line of its "data.txt".
struct CDNData {
    DESCRIBED_RECORD()
    static constexpr int kHeaderLines = 0;
    std::string name;
    std::int64_t time = 0;  // its version: seconds since the start of the year 1
};
class CDNFiles : public VAzaveziru::GConfigDataTable<CDNData> {};

// Keeps pictures of a web folder among the player's files, in packs, and shows them in the place of the
// pictures of materials whose names begin with "CDN@".
class CDNController : public SingletonMono<CDNController> {
    DESCRIBED(SingletonMono)
public:
    static constexpr const char* TextureProperties[] = {"_MainTex", "_BumpMap"};

    void LoadInfos();
    // "Assets/Wall 1.png" below "Assets/" is "Wall_1".
    static std::string GetResourceName(std::string path, const std::string& root);

    void downloadPack(const std::string& pack);
    float getDownloadingProgress(const std::string& pack) const;  // 1 for one that is not on its way
    bool isDownloading() const { return !packDownloading.empty(); }
    void updateTextures();
    bool isUpdating() const { return textureUpdating; }

    std::string serverUrl;  // ends in "/"; empty: nothing is asked
    std::string buildInfo;  // a text asset
    engine::Value jsonInfo;

private:
    void OnCreate() override;
    void OnSceneStart() override;

    engine::Routine<> CDNDownloadPack(std::string pack);
    engine::Routine<> LoadData();
    engine::Routine<> FetchPicture(const CDNData* file);
    engine::Routine<> CDNUpdateTextures();
    std::string PlaceholderOf(const engine::Ref<engine::Picture>& texture) const;

    CDNPacks packInfo;
    CDNFiles data;
    engine::OrderedMap<std::string, float> packDownloading;
    bool textureUpdating = false;
    std::map<std::string, engine::Ref<engine::Picture>> shown;  // by the placeholder's name
};

}  // namespace Orvale
