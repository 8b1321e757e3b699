#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

#include "engine/core/describe.h"
#include "engine/core/ordered_map.h"

namespace pugi {
class xml_document;
}

// For the build pipeline: what each store's package is to be, and how builds report. The game itself asks
// BuildInfo.
namespace PimLibs::Build {

DESCRIBED_ENUM(AppStores, int, Google = 0, Apple = 1)

struct ConfigStore {
    DESCRIBED_RECORD()
    std::string bundleIdentifier, bundleVersion, bundleVersionCode, buildName, buildVersion;
    std::uint32_t deviceFilter = 0;
    bool isDebug = false;
    std::string timeStamp;
    bool isGoldSpin = false, isRateInStore = false;
    std::string linkRateInStore, idFanpapeFacebook;
    bool isTapjoy = false;
    int defaultLanguage = 0;
    bool isChoiseLanguage = false;
    int splitBuild = 0, isLowRes = 0, isAab = 0;
};

// Reads an XML document: a root with one "curstore" and a "store" for each, whose "ID" names it. A failure is
// logged and ends the load; what was read before it stays.
class BuildConfig {
public:
    static constexpr auto DEFAULT_BUNDLE_IDENTIFER = "com.example.orvale", DEFAULT_BUNDLE_VERSION = "1.0.0",
                          DEFAULT_BUNDLE_VERSION_CODE = "1", DEFAULT_BUILD_NAME = "Orvale",
                          DEFAULT_VERSION = "000", DEFAULT_TIME_STAMP = "0.0";

    BuildConfig() { InitData(); }
    void InitData();                           // a plain store for each of AppStores
    void LoadConfig(const std::string& path);  // only those when there is no such file
    void LoadConfig(const std::string& name, std::string_view text);

    // The text of the root's child with that name; an error line, and nothing changed, without one.
    static void ReadDataField(const pugi::xml_document& document, const std::string& fieldName,
                              std::string& result);

    const ConfigStore& CurrentConfigStore() const { return dicConfigStore.at(currentStore); }
    engine::OrderedMap<std::string, ConfigStore> dicConfigStore;

private:
    void ParseXMLContent(std::string_view text);

    std::string currentStore;
};

DESCRIBED_ENUM(MessageSeverity, int, Debug = 0, Info = 1, Warning = 2, Error = 3)

// Tells the console, or a server that builds, how a build goes.
class BuildReporter {
public:
    virtual ~BuildReporter() = default;
    static std::unique_ptr<BuildReporter>& Current();  // the console's, unless it is replaced
    // "Console", "TeamCity" or "VisualStudio"; none for any other.
    static std::unique_ptr<BuildReporter> CreateReporterByName(std::string_view name);

    void Log(const std::string& message, MessageSeverity severity) {
        if (severity >= MinimumSeverity) LogInternal(message, severity);
    }
    virtual void IndicateSuccessfulBuild() {}

    MessageSeverity MinimumSeverity = MessageSeverity::Debug;

protected:
    virtual void LogInternal(const std::string& message, MessageSeverity severity) = 0;
};

}  // namespace PimLibs::Build
