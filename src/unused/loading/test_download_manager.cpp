/*
 * Runs DownloadManager through a fixed series of checks and logs how they went. OnSceneStart
 * starts Test, which downloads four bundles, disposes of them, tries to stop them on a second
 * round, and then loads bundles that are built on others. The order matters, because the checks
 * share one manager and its downloads: what one step starts, a later one waits for, disposes of or
 * stops. A failed check is logged as an error and the run goes on.
 */
#include "unused/loading/test_download_manager.h"

#include <algorithm>

#include "engine/core/log.h"
#include "engine/net/bundle_cache.h"
#include "engine/net/bundle_transfer.h"
#include "engine/scene/scene.h"
#include "engine/scene/template.h"
#include "engine/text/format.h"
#include "loading/download_manager.h"

namespace Orvale {

DESCRIBE(TestDownloadManager)

namespace {

std::string TestFile(const std::string& name) { return name + ".assetBundle()"; }

const DownloadManager::Names& TestScenes() {
    static const DownloadManager::Names files{TestFile("LA"), TestFile("LB"), TestFile("LC"), TestFile("LD")};
    return files;
}

void TellWhether(bool holds, std::string_view success, std::string_view failure) {
    holds ? engine::log::Info(success) : engine::log::Error(failure);
}

bool HaveAllCome(const DownloadManager& downloads) {
    return std::ranges::all_of(TestScenes(),
                               [&](const std::string& file) { return bool(downloads.GetWWW(file)); });
}

// Bundles that are built on others, and what is in them: a template, or a scene with a worker of its name.
constexpr struct {
    // A null scene marks a bundle that brings a template. The bundle's name can have a folder that
    // the scene's name lacks, as with "sub/LA-A" and "LA-A", so the two are kept apart.
    const char *bundle, *scene, *success, *failure;
} kBuiltOnOthers[] = {
    {"sub/LA-A", "LA-A", "TEST Load scene bundle based on scene bundle finished.",
     "TEST:Load scene bundle based on scene bundle ERORR "},
    {"AB-A", nullptr, "TEST Load asset bundle based on scene bundle finished.",
     "TEST:Load asset bundle based on scene bundle ERORR"},
    {"LB-A", "LB-A", "TEST Load scene bundle based on asset bundle finished.",
     "TEST:Load scene bundle based on asset bundle ERORR "},
    {"AA-A", nullptr, "TEST Load asset bundle based on asset bundle finished.",
     "TEST:Load asset bundle based on asset bundle ERORR"},
    {"LAAAAA", "LAAAAA", "TEST Load deep dependend tree finished.", "TEST:Load deep dependend tree ERORR "}};

bool BringsTemplate(const std::string& name, const char* asset) {
    const auto bundle = DownloadManager::Instance()->GetBundle(TestFile(name));
    return bundle && bundle->Load<engine::Template>(asset);
}

bool BringsScene(const std::string& scene) {
    // Asked first, so that a scene which the bundle didn't bring counts as a failed check and is
    // never loaded.
    if (!engine::Scenes::Exists(scene)) return false;
    engine::Scenes::Load(scene);
    // For the scene "LB-A" this looks for an object called "LB-AWorker", which shows that the
    // scene's contents came along and not just its name.
    return bool(engine::FindObject(scene + "Worker"));
}

}  // namespace

void TestDownloadManager::OnSceneStart() {
    engine::log::Info(engine::Format("Cache: {0}", engine::BundleCache::Size()));
    // Test loads other scenes on its way, and this object has to outlast them for the routine to
    // reach its end.
    Object().Root().Persist();
    StartRoutine(Test());
}

engine::Routine<> TestDownloadManager::Test() {
    DownloadManager& downloads = *DownloadManager::Instance();
    for (const std::string& file : TestScenes()) downloads.StartDownload(file);
    TellWhether(downloads.IsUrlRequested(TestFile("LA")), "TEST:IsUrlRequested() test finished.",
                "TEST:IsUrlRequested() ERORR");
    while (!HaveAllCome(downloads)) {
        engine::log::Info(
            engine::Format("scenes' Progress {0}", downloads.ProgressOfBundles(TestScenes(), false)));
        co_await engine::NextFrame();
    }
    engine::log::Info("TEST:StartDownload() test finished.");

    co_await downloads.WaitDownload(TestFile("LE"));
    engine::log::Info("TEST:WaitDownload() test finished.");
    // LE is the file that is expected to fail, so here an error is the success.
    TellWhether(downloads.GetError(TestFile("LE")).has_value(), "TEST:GetError() test finished.",
                "TEST:GetError() ERORR");

    for (const std::string& file : TestScenes()) downloads.DisposeWWW(file);
    TellWhether(!downloads.GetWWW(TestFile("LA")), "TEST:DisposeWWW() test finished.",
                "TEST:DisposeWWW() ERORR");

    engine::BundleCache::Clear();  // what is cached comes at once, and can't be stopped
    for (const std::string& file : TestScenes()) downloads.StartDownload(file);
    downloads.StopAll();
    // Two seconds give a download that wasn't stopped the time to turn up.
    co_await engine::Seconds(2);
    TellWhether(!downloads.GetWWW(TestFile("LA")), "TEST:StopAll() test finished.", "TEST:StopAll() ERORR");

    for (const auto& [bundle, scene, success, failure] : kBuiltOnOthers) {
        co_await downloads.WaitDownload(TestFile(bundle));
        TellWhether(scene ? BringsScene(scene) : BringsTemplate(bundle, "worker"), success, failure);
    }
    // Both bundles are awaited before either is opened, so the one they are built on has to serve
    // the two together.
    co_await downloads.WaitDownload(TestFile("ACA"));
    co_await downloads.WaitDownload(TestFile("ACB"));
    TellWhether(BringsTemplate("ACA", "Cube") && BringsTemplate("ACB", "Sphere"),
                "TEST two bundle based on one bundle finished", "TEST: two bundle based on one bundle ERORR");
    // Without a loaded configuration this check is left out, and nothing is logged about it.
    if (downloads.ConfigLoaded())
        TellWhether(!downloads.BuiltBundles().empty(), "TEST BuiltBundles finished",
                    "TEST: BuiltBundles ERORR");
    engine::log::Info("TEST finished");
}

}  // namespace Orvale
