#include <algorithm>

#include "core/fps_manager.h"
#include "core/util/countries.h"
#include "debug/cheats/fast_play.h"
#include "debug/commands/command.h"
#include "engine/core/frame_loop.h"
#include "engine/core/log.h"
#include "engine/core/timer.h"
#include "engine/data/files.h"
#include "engine/data/settings_store.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "game/performance/optimize_controller.h"
#include "game/user_data.h"
#include "loading/download_manager.h"
#include "net/d_client.h"
#include "terms/country_use_languages.h"
#include "terms/shared_text.h"
#include "ui/d_message_box.h"
#include "ui/framework/view_layer.h"
#include "ui/framework/view_manager.h"
#include "ui/popup_controller.h"
#include "ui/screen_wrapper.h"
#include "ui/screens/map/control_map_helper.h"

namespace Orvale::Commands {

using engine::Format, engine::SettingsStore;

namespace {

// ---- Overlays and the log

void ToggleLog() { FastPlay::instance()->ToggleLogWindow(); }
void LogEverything() { engine::log::SetLeast(engine::log::Level::Info); }
void LogErrorsOnly() { engine::log::SetLeast(engine::log::Level::Error); }
void ShowFrameRate() { FastPlay::instance()->hudFps->SetActive(true); }
// Writes what RecordFrameRates has recorded to a file.
void ExportFrameRates() { FPSManager::Instance()->ExportFPSLog(); }
void ToggleGraph() {
    FastPlay::instance()->frameGraph->SetActive(!FastPlay::instance()->frameGraph->IsActiveSelf());
}
// At the end of each command, the console calls ShowHide, which closes it. This earlier call closes it
// already, so that the later one opens it again.
void KeepConsoleOpen() { FastPlay::instance()->ShowHide(); }
void ToggleOptimizer() { OptimizeController::Instance()->OnCheat(); }  // a panel with graphics settings

// Has no effect but the answer. The command -hudfps shows the frame rate.
Answer SwitchFps(const Line& line) {
    if (!line.Flag()) return "Fail! Wrong params!";
    FastPlay::instance()->showFps = *line.Flag();
    return *line.Flag() ? "show fps" : "hide fps";
}

// With 1, the frame rates of battles are recorded from now on.
Answer RecordFrameRates(const Line& line) {
    FPSManager::Instance()->SetActive(line.Int() > 0);
    return {};
}

// While this is on, each "back" button writes a line to the log when it appears.
Answer SwitchMapLog(const Line& line) {
    if (!line.Flag()) return {};
    ControlMapHelper::IsLog() = *line.Flag();
    return "The map's UI log is " + line.Text(1);
}

// ---- Screens

// Popups lie on the layer `Topmost`, and all other screens on `Main`.
Answer ListAllScreens(const Line&) {
    const auto ofLayer = [](ViewLayerType layer) {
        std::vector<const engine::TypeInfo*> types;
        for (const WrapperKind& kind : WrapperKind::All())
            if (kind.layer() == layer) types.push_back(&kind.type());
        std::ranges::sort(types, {}, &engine::TypeInfo::name);
        return types;
    };
    FastPlay::instance()->CrateViewManagerPanel(ofLayer(ViewLayerType::Main),
                                                ofLayer(ViewLayerType::Topmost));
    return "Show GUI!";
}

// Writes the answer to the log, too.
Answer AlsoLogged(const Answer& answer) {
    engine::log::Info("--> gui: " + answer);
    return answer;
}

// Names the screens or popups that are open now.
Answer ListViews(ViewLayerType layer) {
    std::string names;
    for (const auto& view : PimLibs::UI::ViewManager::GetInstance()->GetViewLayer(layer).GetListViews())
        names += view->GetViewName() + ", ";
    return AlsoLogged(Format("List {0} = {{{1}}}", layer, names));
}

// The next two commands are about the queue of popups that open by themselves on the map (PopupController).
// Each popup opens when the one before it has been closed.
Answer NameCurrentPopup(const Line&) {
    const auto& popup = PopupController::Instance()->CurPopup;
    return AlsoLogged("PopupController.Intance.CurPopup = " +
                      (popup ? engine::ToText(popup->PopupName) : ""));
}

Answer ListPopups(const Line&) {
    std::string names;
    for (const auto& popup : PopupController::Instance()->PopupList)
        names += Format("{0}, ", popup->PopupName);
    return AlsoLogged("PopupController.Intance.PopupList = {" + names + "}");
}

// The next two commands only show what a message box looks like.
Answer ShowFailureBox(const Line&) {
    DMessageBox::instance()->Show(
        DMessageType::OKBtnOnly, DMessageBox::NoticeTitle(), DUtil::GetString(SharedText::kPurchaseCancelled),
        [] { DMessageBox::instance()->Hide(); }, /*noAction=*/{}, engine::Align::Centre,
        /*showItem=*/false, /*showCloseBtn=*/true);
    return "DMessageBox show";
}

Answer ShowBlankBox(const Line&) {
    DMessageBox::instance()->Show(DMessageType::Blank, DMessageBox::NoticeTitle(),
                                  DUtil::GetString(SharedText::kLoading) + "...");
    return "DMessageBox show";
}

// ---- Languages

Answer ChangeLanguage(CountryUseLanguages language) {
    DSystem& system = *DSystem::instance();
    system.ChangeLang(static_cast<int>(language));
    system.RefreshAllLabelInGuiManager();
    return Format("Change lang {0} success!", DUtil::GetNameCountryByCode(system.userData->countryCode));
}

// Goes through the languages up to Turkish, and then begins again with English. Indonesian is left out.
Answer NextLanguage(const Line&) {
    constexpr CountryUseLanguages kFirst = CountryUseLanguages::US, kLast = CountryUseLanguages::TUR;
    const CountryUseLanguages next{DSystem::instance()->langUseByCountry() + 1};
    return ChangeLanguage(next > kLast ? kFirst : next);
}

// The argument is a language's name or number in CountryUseLanguages. An empty one stands for the next
// language.
Answer NamedLanguage(const Line& line) {
    if (line.Text(1).empty()) return NextLanguage(line);
    for (const auto& [name, number] : DescribedEnum(CountryUseLanguages{}).members)
        if (number > 0 && (name == line.Text(1) || number == line.Int()))
            return ChangeLanguage(static_cast<CountryUseLanguages>(number));
    return "Not found lang " + line.Text(1) + "!";
}

// ---- Settings and content

// Only ends the game, although the command is called "-restart".
void RestartSoon() {
    constexpr float kSeconds = 0.1f;
    DSystem::instance()->RestartGame(kSeconds);
}
// Unloads all downloaded bundles. Their files, and the assets that are in use, stay.
void ClearBundles() { DownloadManager::Instance()->ClearAll(); }

void LogBundleVersions() {
    for (const BundleBuildState& state : DownloadManager::Instance()->BuildStates())
        engine::log::Info(Format("---->Bundle Version {0} : {1}", state.bundleName, state.version));
}

// Tables come from the built-in assets from now on, also after a restart.
void UseLocalTables() {
    FastPlay::SetLocalConfig(true);
    SettingsStore::SetInt(FastPlay::CheatLocalConfig, 1);
}

// When the map is loaded the next time, the game frees the memory of everything that it can make again.
Answer TriggerLowMemory(const Line&) {
    DSystem::instance()->TriggerLowMemory = true;
    return "Trigger low memory";
}

// The first argument is the kind of the value: "f" (a number with decimals), "i" (an integer)
// or "s" (a text).
Answer ReadSetting(const Line& line) {
    const std::string &kind = line.Text(1), &key = line.Text(2);
    if (!SettingsStore::Has(key)) return "Don't have key " + key;
    if (kind == "f") return engine::ToText(SettingsStore::GetFloat(key));
    if (kind == "i") return engine::ToText(SettingsStore::GetInt(key));
    return kind == "s" ? SettingsStore::GetText(key) : Answer();
}

// Replaces the table that has the same name as the file. The settings store keeps the file's text, and the
// game reads it instead of the table from the table's next load on.
Answer LoadVariant(const Line& line) {
    const std::string path = line.Rest();
    const auto text = engine::ReadFile(path);
    if (!text) return "Fail! There is no file " + path;
    const std::string file = path.substr(path.find_last_of("/\\") + 1);
    SettingsStore::SetText("config variant: " + engine::ToLower(file), *text);
    return {};
}

// Has no effect but the answer, because the game doesn't read these names.
Answer ReplaceBundle(const Line& line) {
    FastPlay::instance()->cheatBundleNames[line.Text(1)] = line.Text(2);
    return Format("Replace bundle {0} with {1}", line.Text(1), line.Text(2));
}

// Stores the argument as it is. `forOne` is the answer if it is "1".
Answer StoreWord(std::string_view key, const Line& line, const char* forOne, const char* otherwise) {
    SettingsStore::SetText(key, line.Text(1));
    return line.Text(1) == "1" ? forOne : otherwise;
}

// With 1, the game takes the time from the device, and otherwise from the server.
Answer UseDeviceTime(const Line& line) {
    return StoreWord("use_device_time", line, "Used device time - plz restart",
                     "Used server time - plz restart");
}
// The game reads neither of the next two settings, nor "ppDebug". The commands only store them.
Answer FakeNetworkState(const Line& line) {
    return StoreWord("fakeNetworkState", line, "Net available!", "Net not available!");
}
Answer UseFakeNetwork(const Line& line) {
    return StoreWord("usefakeNetwork", line, "Used fake network - plz restart",
                     "Used device network - plz restart");
}

Answer SwitchEffectDebug(const Line& line) {
    SettingsStore::SetInt("ppDebug", line.Flag().value_or(line.Int() > 0));
    return {};
}

// Loads the backup of the player whose id (`ggid`) is the argument, and then ends the game. At its next
// start, the game has this save.
Answer RestoreBackup(const Line& line) {
    FastPlay::instance()->Answer("Load data");
    const std::string ownId = std::exchange(DSystem::instance()->userData->ggid, line.Text(1));
    DClient::LoadUserData([ownId](int code) {
        if (code == DClient::kDone) {
            SettingsStore::Freeze();  // so that the game can't write over the loaded save before it ends
            engine::Timer::AfterReal(/*seconds=*/1, engine::FrameLoop::Quit);
            return;
        }
        DSystem::instance()->userData->ggid = ownId;
        if (FastPlay::instance())
            FastPlay::instance()->Answer("Fail! There is no backup; the player keeps his id");
    });
    return {};
}

}  // namespace

Family Diagnostics() {
    using enum Rule;
    using enum Count;
    return {
        {"-log", {}, Quietly<ToggleLog>},
        {"-logon", {}, Quietly<LogEverything>},
        {"-logoff", {}, Quietly<LogErrorsOnly>},
        {"-fps", {Text}, SwitchFps},
        {"-hudfps", {}, Quietly<ShowFrameRate>},
        {"-logfps", {Strict}, RecordFrameRates},
        {"-fpstool", {}, Quietly<ExportFrameRates>},
        {"-graph", {}, Quietly<ToggleGraph>},
        {"-console", {}, Quietly<KeepConsoleOpen>},
        {"-opt", {}, Quietly<ToggleOptimizer>},
        {"-maplog", {Text}, SwitchMapLog},
        {"-gui", {}, ListAllScreens},
        {"-viewmanager_main", {}, [](const Line&) { return ListViews(ViewLayerType::Main); }},
        {"-viewmanager_topmost", {}, [](const Line&) { return ListViews(ViewLayerType::Topmost); }},
        {"-popupcontroller_current", {}, NameCurrentPopup},
        {"-popupcontroller_list", {}, ListPopups},
        {"-dmessagebox_fail", {}, ShowFailureBox},
        {"-dmessagebox_blank", {}, ShowBlankBox},
        {"-lang", {Text}, NamedLanguage},
        {"-nextlang", {}, NextLanguage},
        {"-memory", {}, [](const Line&) { return Answer(); }},  // has no effect
        {"-lowmem", {}, TriggerLowMemory},
        {"-restart", {}, Quietly<RestartSoon>},
        {"-getpref", {Text, Text}, ReadSetting},
        {"-bundle_version", {}, Quietly<LogBundleVersions>},
        {"-localconfig", {}, Quietly<UseLocalTables>},
        {"-variant", {Text}, LoadVariant},
        {"-rbd", {Text, Text}, ReplaceBundle, AtLeast, "Wrong params!!!"},
        {"-clearab", {}, Quietly<ClearBundles>},
        {"-devicetime", {Text}, UseDeviceTime, AtLeast},
        {"-fakenetstate", {Text}, FakeNetworkState, AtLeast},
        {"-usefakenet", {Text}, UseFakeNetwork, AtLeast},
        {"-dfx", {Text}, SwitchEffectDebug},
        {"-loaddata", {Text}, RestoreBackup, AtLeast},
    };
}

}  // namespace Orvale::Commands
