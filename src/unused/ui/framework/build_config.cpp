/*
 * Loads the build settings of stores from XML and writes build messages to the log. A load begins
 * with default stores, then parses the text and fills the records through their type description,
 * with a table that pairs XML elements with field names. The reporters share one route: Log()
 * filters by severity and hands over to LogInternal(), where the two server reporters add their
 * own markers around the console's output.
 */
#include "unused/ui/framework/build_config.h"

#include <pugixml.hpp>

#include "engine/core/error.h"
#include "engine/core/log.h"
#include "engine/core/per_run.h"
#include "engine/data/files.h"
#include "engine/text/text.h"

namespace PimLibs::Build {

// A field named in kElements has to be listed here too, since ReadStore() looks it up by that name
// and uses the result at once.
DESCRIBE(ConfigStore, bundleIdentifier, bundleVersion, bundleVersionCode, buildName, buildVersion,
         deviceFilter, isDebug, timeStamp, isGoldSpin, isRateInStore, linkRateInStore, idFanpapeFacebook,
         isTapjoy, defaultLanguage, isChoiseLanguage, splitBuild, isLowRes, isAab)

namespace {

constexpr struct {
    const char *element, *field;
    // A missing optional element leaves its field as it was; any other missing element ends the
    // load with an error.
    bool isOptional = false;
} kElements[] = {{"bundle_identifier", "bundleIdentifier"},
                 {"bundle_version", "bundleVersion"},
                 {"bundle_version_code", "bundleVersionCode"},
                 {"apk_name", "buildName"},
                 {"build_version", "buildVersion"},
                 {"device_filter", "deviceFilter"},
                 {"is_debug", "isDebug"},
                 {"split_build", "splitBuild", true},
                 {"low_res", "isLowRes", true},
                 {"aab_file", "isAab", true},
                 {"time_stamp", "timeStamp"},
                 {"is_goldspin", "isGoldSpin"},
                 {"is_rateinstore", "isRateInStore"},
                 {"linkrateinstore", "linkRateInStore"},
                 {"idfanpapefacebook", "idFanpapeFacebook"},
                 {"is_tapjoy", "isTapjoy"},
                 {"defaultlanguage", "defaultLanguage"},
                 {"ischoiselanguage", "isChoiseLanguage"}};

// Only a missing element raises the error. One that is there but empty gives an empty string.
std::string TextOf(const pugi::xml_node& parent, const char* element) {
    const pugi::xml_node child = parent.child(element);
    if (!child) throw engine::Error(std::string("Field ") + element + " not found!");
    return child.text().get();
}

void ReadStore(const pugi::xml_node& node, ConfigStore& store) {
    for (const auto& [element, name, isOptional] : kElements) {
        // This has to come before TextOf(), which would throw for the missing element.
        if (isOptional && !node.child(element)) continue;
        const engine::Field& field = *ConfigStore::DescribedType().FindField(name);
        // The field's own type converts the text, so one loop serves strings, numbers and flags
        // alike.
        field.type->readCell(field.In(&store), TextOf(node, element));
    }
}

}  // namespace

// ---- The stores

void BuildConfig::InitData() {
    // Drops the stores of an earlier load, so that none of them mix with the next one.
    dicConfigStore = {};
    // The keys are the names of the enum's members, so "Google" and "Apple" exist even before
    // anything is read.
    for (const auto& [name, value] : DescribedEnum(AppStores{}).members)
        dicConfigStore[name] = {.bundleIdentifier = DEFAULT_BUNDLE_IDENTIFER,
                                .bundleVersion = DEFAULT_BUNDLE_VERSION,
                                .bundleVersionCode = DEFAULT_BUNDLE_VERSION_CODE,
                                .buildName = DEFAULT_BUILD_NAME,
                                .buildVersion = DEFAULT_VERSION,
                                .timeStamp = DEFAULT_TIME_STAMP};
    // This must name a key of the map, because CurrentConfigStore() uses at(), which throws for an
    // unknown one.
    currentStore = engine::ToText(AppStores::Google);
}

void BuildConfig::LoadConfig(const std::string& path) {
    const auto text = engine::ReadFile(path);
    text ? LoadConfig(path, *text) : InitData();
}

void BuildConfig::LoadConfig(const std::string& name, std::string_view text) {
    // With the defaults in place first, a text that fails to parse still leaves a usable current
    // store.
    InitData();
    try {
        ParseXMLContent(text);
    } catch (const std::exception& error) {
        engine::log::Error("Fail to read configuration file: " + name);
        engine::log::Error(error.what());
    }
}

void BuildConfig::ParseXMLContent(std::string_view text) {
    pugi::xml_document document;
    const pugi::xml_parse_result result = document.load_buffer(text.data(), text.size());
    if (!result) throw engine::Error(result.description());
    const pugi::xml_node root = document.document_element();
    // Read before the stores, so a document without "curstore" fails while the defaults are still
    // untouched.
    const std::string current = TextOf(root, "curstore");
    // A known ID is written over its default record in place, and a new one adds a record. Records
    // are filled field by field, so an error halfway keeps the fields already read.
    for (const pugi::xml_node& store : root.children("store"))
        ReadStore(store, dicConfigStore[TextOf(store, "ID")]);
    // Set last and only to a store that exists; otherwise the choice of InitData() stands.
    if (dicConfigStore.contains(current)) currentStore = current;
}

void BuildConfig::ReadDataField(const pugi::xml_document& document, const std::string& fieldName,
                                std::string& result) {
    if (const pugi::xml_node field = document.document_element().child(fieldName.c_str()))
        result = field.text().get();
    else
        engine::log::Error("Field " + fieldName + " not found!");
}

// ---- Reporters

namespace {

class ConsoleReporter : public BuildReporter {
protected:
    void LogInternal(const std::string& message, MessageSeverity severity) override {
        const std::string line = "[pimlibs] " + message;
        switch (severity) {
            case MessageSeverity::Debug:
            case MessageSeverity::Info:
                return engine::log::Info(line);
            case MessageSeverity::Warning:
                return engine::log::Warning(line);
            case MessageSeverity::Error:
                return engine::log::Error(line);
        }
        // Every named severity has returned by now, so only a number cast from outside the enum
        // gets here.
        throw engine::Error("severity: Severity out of bounds");
    }
};

constexpr auto kSuccess = "Successful build ~0xDEADBEEF";

class TeamCityReporter : public ConsoleReporter {
    // Goes directly to the log, so it has no "[pimlibs] " prefix and MinimumSeverity doesn't hold
    // it back.
    void IndicateSuccessfulBuild() override { engine::log::Info(kSuccess); }
    void LogInternal(const std::string& message, MessageSeverity severity) override {
        ConsoleReporter::LogInternal(message, severity);
        if (severity == MessageSeverity::Error)
            engine::log::Info("##teamcity[message text='" + message + "'status='ERROR']");
    }
};

class VisualStudioReporter : public ConsoleReporter {
    void IndicateSuccessfulBuild() override { LogInternal(kSuccess, MessageSeverity::Info); }
    void LogInternal(const std::string& message, MessageSeverity severity) override {
        const std::string name = engine::ToLower(engine::ToText(severity));
        // Passed on as Debug, so this line is logged as information whatever its severity, which
        // shows only in the marker.
        ConsoleReporter::LogInternal("##[" + name + "]" + message, MessageSeverity::Debug);
        // Relies on the enum's rising order. A warning "m" gives "##[warning]m" as information and
        // then "##vso[task.logissue type=warning]m" as a warning.
        if (severity >= MessageSeverity::Warning)
            ConsoleReporter::LogInternal("##vso[task.logissue type=" + name + "]" + message, severity);
    }
};

}  // namespace

// Returns the owning pointer itself: assigning to it replaces the reporter and destroys the old
// one. If it is emptied, the next call makes a console reporter again.
std::unique_ptr<BuildReporter>& BuildReporter::Current() {
    static engine::PerRun<std::unique_ptr<BuildReporter>> current;
    if (!*current) *current = std::make_unique<ConsoleReporter>();
    return *current;
}

// The match is exact, so "console" in small letters gives null.
std::unique_ptr<BuildReporter> BuildReporter::CreateReporterByName(std::string_view name) {
    if (name == "TeamCity") return std::make_unique<TeamCityReporter>();
    if (name == "VisualStudio") return std::make_unique<VisualStudioReporter>();
    return name == "Console" ? std::make_unique<ConsoleReporter>() : nullptr;
}

}  // namespace PimLibs::Build
