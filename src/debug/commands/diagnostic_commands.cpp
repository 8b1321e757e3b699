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

// The handler of a command that reads and answers nothing.
template <auto act>
Answer Quietly(const Line&) {
    act();
    return {};
}

// ---- Overlays and the log

void ToggleLog() { FastPlay::instance()->ToggleLogWindow(); }
void LogEverything() { engine::log::SetLeast(engine::log::Level::Info); }
void LogErrorsOnly() { engine::log::SetLeast(engine::log::Level::Error); }
void ShowFrameRate() { FastPlay::instance()->hudFps->SetActive(true); }
void ExportFrameRates() { FPSManager::Instance()->ExportFPSLog(); }
void ToggleGraph() {
    FastPlay::instance()->frameGraph->SetActive(!FastPlay::instance()->frameGraph->IsActiveSelf());
}
void KeepConsoleOpen() { FastPlay::instance()->ShowHide(); }  // every command toggles it once more
void ToggleOptimizer() { OptimizeController::Instance()->OnCheat(); }

Answer SwitchFps(const Line& line) {
    if (!line.Flag()) return "Fail! Wrong params!";
    FastPlay::instance()->showFps = *line.Flag();
    return *line.Flag() ? "show fps" : "hide fps";
}

Answer RecordFrameRates(const Line& line) {
    FPSManager::Instance()->SetActive(line.Int() > 0);
    return {};
}

Answer SwitchMapLog(const Line& line) {
    if (!line.Flag()) return {};
    ControlMapHelper::IsLog() = *line.Flag();
    return "The map's UI log is " + line.Text(1);
}

// ---- Screens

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

Answer AlsoLogged(const Answer& answer) {
    engine::log::Info("--> gui: " + answer);
    return answer;
}

Answer ListViews(ViewLayerType layer) {
    std::string names;
    for (const auto& view : PimLibs::UI::ViewManager::GetInstance()->GetViewLayer(layer).GetListViews())
        names += view->GetViewName() + ", ";
    return AlsoLogged(Format("List {0} = {{{1}}}", layer, names));
}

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

Answer ShowFailureBox(const Line&) {
    DMessageBox::instance()->Show(
        DMessageType::OKBtnOnly, DMessageBox::NoticeTitle(), DUtil::GetString(SharedText::kPurchaseCancelled),
        [] { DMessageBox::instance()->Hide(); }, {}, engine::Align::Centre, false, true);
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

Answer NextLanguage(const Line&) {
    const CountryUseLanguages next{DSystem::instance()->langUseByCountry() + 1};
    return ChangeLanguage(next > CountryUseLanguages::TUR ? CountryUseLanguages::US : next);
}

Answer NamedLanguage(const Line& line) {
    if (line.Text(1).empty()) return NextLanguage(line);
    for (const auto& [name, number] : DescribedEnum(CountryUseLanguages{}).members)
        if (number > 0 && (name == line.Text(1) || number == line.Int()))
            return ChangeLanguage(static_cast<CountryUseLanguages>(number));
    return "Not found lang " + line.Text(1) + "!";
}

// ---- Settings and content

void RestartSoon() { DSystem::instance()->RestartGame(0.1f); }
void ClearBundles() { DownloadManager::Instance()->ClearAll(); }

void LogBundleVersions() {
    for (const BundleBuildState& state : DownloadManager::Instance()->BuildStates())
        engine::log::Info(Format("---->Bundle Version {0} : {1}", state.bundleName, state.version));
}

void UseLocalTables() {
    FastPlay::SetLocalConfig(true);
    SettingsStore::SetInt(FastPlay::CheatLocalConfig, 1);
}

Answer TriggerLowMemory(const Line&) {
    DSystem::instance()->TriggerLowMemory = true;
    return "Trigger low memory";
}

Answer ReadSetting(const Line& line) {
    const std::string &kind = line.Text(1), &key = line.Text(2);
    if (!SettingsStore::Has(key)) return "Don't have key " + key;
    if (kind == "f") return engine::ToText(SettingsStore::GetFloat(key));
    if (kind == "i") return engine::ToText(SettingsStore::GetInt(key));
    return kind == "s" ? SettingsStore::GetText(key) : Answer();
}

// The file takes the place of the table of its name, from that table's next load on.
Answer LoadVariant(const Line& line) {
    const std::string path = line.Rest();
    const auto text = engine::ReadFile(path);
    if (!text) return "Fail! There is no file " + path;
    SettingsStore::SetText("config variant: " + engine::ToLower(path.substr(path.find_last_of("/\\") + 1)),
                           *text);
    return {};
}

Answer ReplaceBundle(const Line& line) {
    FastPlay::instance()->cheatBundleNames[line.Text(1)] = line.Text(2);
    return Format("Replace bundle {0} with {1}", line.Text(1), line.Text(2));
}

Answer StoreWord(std::string_view key, const Line& line, const char* forOne, const char* otherwise) {
    SettingsStore::SetText(key, line.Text(1));
    return line.Text(1) == "1" ? forOne : otherwise;
}

Answer UseDeviceTime(const Line& line) {
    return StoreWord("use_device_time", line, "Used device time - plz restart",
                     "Used server time - plz restart");
}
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

Answer RestoreBackup(const Line& line) {
    FastPlay::instance()->Answer("Load data");
    const std::string ownId = std::exchange(DSystem::instance()->userData->ggid, line.Text(1));
    DClient::LoadUserData([ownId](int code) {
        if (code == DClient::kDone) {
            SettingsStore::Freeze();
            engine::Timer::AfterReal(1, engine::FrameLoop::Quit);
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
        {"-memory", {}, [](const Line&) { return Answer(); }},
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
