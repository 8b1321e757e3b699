// The framework's services and helpers that no part of the game uses yet.
#include "effects/grayscale_effect_android.h"
#include "engine/data/resources.h"
#include "engine/render/camera.h"
#include "engine/render/solids.h"
#include "engine/test/game.h"
#include "ui/framework/bundle_system.h"
#include "ui/framework/resource_system.h"
#include "unused/effects/grayscale_effect.h"
#include "unused/ui/framework/build_config.h"
#include "unused/ui/framework/building_blocks.h"
#include "unused/ui/framework/config_property.h"
#include "unused/ui/framework/entity_system.h"
#include "unused/ui/framework/gpu_tiering.h"
#include "unused/ui/framework/library_records.h"
#include "unused/ui/framework/util.h"

namespace PimLibs {
namespace {

using engine::Ref, engine::SceneObject;

// Googletest builds a new fixture for each test, so each one starts with a game of its own, made
// before the body runs and taken down after it.
struct FrameworkServices : testing::Test {
    engine::test::Game game;
};

// A service that fails makes Setup throw, and IsReady has to stay false afterwards, so that nobody
// takes half a setup for a whole one.
TEST_F(FrameworkServices, OneThatFailsLeavesTheRestAlone) {
    Systems::Get().Install<ResourceSystem>().Install<TemplateSystem>().Install<LightweightRPSystem>();
    EXPECT_THROW(Systems::Get().Setup(), engine::Error);
    EXPECT_FALSE(Systems::IsReady());
}

TEST_F(FrameworkServices, AssetsComeFromLoadedBundlesFirst) {
    // Makes the text of a table with one row, whose key tells where the table was read from:
    // amount("bundle") is {"rows": [{"Key": "bundle"}]}.
    const auto amount = [](const std::string& key) { return R"({"rows": [{"Key": ")" + key + R"("}]})"; };
    engine::Resources::Mount("Textures/Old/Hero.json", amount("built in"));
    engine::Resources::Mount("Textures/Other.json", amount("built in"));
    // The path carries no extension, though the mounted names end in .json. The table needs at
    // least one row, since front() of an empty list is undefined.
    const auto keyOf = [](std::string_view path) {
        return ResourceSystem::Load<ConfigProperty>(path)->rows.front().Key;
    };
    Systems::Get().Install<ResourceSystem>();
    // The bundle knows its asset as plain Hero.json, without the folders, and has to answer for
    // Textures/Old/Hero all the same. It holds nothing for Textures/Other, which therefore has to
    // come from the mounted files.
    game.Add<Delivery::BundleSystem>()->GetBundle("textures")->Value = engine::ContentBundle::Open(
        "textures", engine::ContentBundle::Pack({{"Hero.json", amount("bundle")}}));
    // The bundle has its value by now, yet the mounted file still answers: bundles take part only
    // from the setup on. Moved below Setup, this line would fail.
    EXPECT_EQ(keyOf("Textures/Old/Hero"), "built in") << "before the setup";
    Systems::Get().Setup();
    EXPECT_EQ(keyOf("Textures/Old/Hero"), "bundle");
    EXPECT_EQ(keyOf("Textures/Other"), "built in");
}

// Matches entities that have both Solids and TextureResourceComp. Each update adds the entity's
// name to one string, so the text shows which entities were visited, how often and in what order.
struct CountsVisibleThings : ComponentSystem<engine::Solids, TextureResourceComp> {
    CountsVisibleThings() { latest = this; }
    void Update(IEntity&, engine::Solids&, TextureResourceComp& thing) override { names += thing.Name; }
    // Install is given only the type and makes the object itself, so the constructor leaves its
    // address here for the test to find. It is good only as long as that system lives.
    static inline CountsVisibleThings* latest = nullptr;
    std::string names;
};

TEST_F(FrameworkServices, ComponentSystemsWorkOnWhatIsSwitchedOn) {
    Systems::Get().Install<EntitySystem>().Setup();
    EntitySystem::Instance()->Install<CountsVisibleThings>();
    // The first frame lets the latest change take effect, and what it wrote is thrown away. The
    // second is the one measured, so "ab" means that a and b were updated once each in a single
    // frame.
    const auto updated = [&] {
        game.Frame();
        CountsVisibleThings::latest->names.clear();
        game.Frame();
        return CountsVisibleThings::latest->names;
    };
    const auto whole =
        game.FromJson(R"({"Solids": {}, "TextureResourceComp": {"Name": "a"}, "InjectEntity": {}})");
    // This one lacks Solids, so at first the system has to pass it over.
    const auto half = game.FromJson(R"({"TextureResourceComp": {"Name": "b"}, "InjectEntity": {}})");
    EXPECT_EQ(updated(), "a");
    // A component added to a living entity doesn't count at once. Only switching the entity off
    // and on below makes the system look at its components again.
    half->Get<InjectEntity>()->AddComponent<engine::Solids>();
    EXPECT_EQ(updated(), "a") << "it counts from the next time it is switched on";
    half->SetActive(false);
    half->SetActive(true);
    EXPECT_EQ(updated(), "ab");
    half->SetActive(false);
    EXPECT_EQ(updated(), "a");
    // The other entity is still switched off from the step before, so with this one destroyed
    // nothing is left to update.
    whole->Destroy();
    EXPECT_EQ(updated(), "");
}

TEST_F(FrameworkServices, AProcessorPassesValuesAndTheEndOn) {
    // Takes numbers in and hands texts on: OnNext(4) pushes "8" to whoever is subscribed at that
    // moment.
    struct Doubles : AbstractProcessor<int, std::string> {
        void OnNext(const int& value) override { Push(std::to_string(2 * value)); }
    } doubles;
    std::string heard;
    const auto hear = [&](const std::string& text) { heard += text; };
    // This subscription ends before the first value. If it still heard, the 4 would arrive twice
    // and the text would begin with "88".
    doubles.Subscribe({.OnNext = hear}).Dispose();
    doubles.Subscribe({.OnNext = hear, .OnCompleted = [&] { heard += "."; }});
    doubles.OnNext(4);
    doubles.OnCompleted();
    // Comes after the end, so it must reach nobody; otherwise "10" would follow the full stop.
    doubles.OnNext(5);
    EXPECT_EQ(heard, "8.");
}

// ---- Graphics

TEST_F(FrameworkServices, GraphicsAreKnownByTheirNames) {
    using enum GPUPerformance;
    // Each case is a name, the performance expected for it and the group expected in the second
    // argument. The number after the name decides within a family, and the letter before it counts
    // too. 99999999999 doesn't fit into 32 bits and must still give an answer instead of an error.
    // A name of no known family counts as High, group 1.
    const struct {
        const char* name;
        GPUPerformance performance;
        int group;
    } cases[] = {{"Adreno (TM) 640", High, 1}, {"Adreno (TM) 506", Low, 5},
                 {"Adreno 612", Medium, 3},    {"Adreno 99999999999", Medium, 3},
                 {"Mali-400 MP", Low, 5},      {"Mali-G52", Medium, 5},
                 {"Mali-G76", High, 1},        {"Mali-T760", High, 1},
                 {"Mali-T830", Low, 5},        {"Mali-T860", Medium, 3},
                 {"Mali-T880", High, 1},       {"PowerVR Rogue GE8320", Low, 5},
                 {"Some other", High, 1}};
    for (const auto& [name, performance, expected] : cases) {
        // No case expects group 0, so a call that forgot to write the group would fail the
        // comparison instead of passing with the value of the case before.
        int group = 0;
        EXPECT_EQ(LightweightRPSystem::IsGoodGPU(name, group), performance) << name;
        EXPECT_EQ(group, expected) << name;
    }
    EXPECT_FALSE(LightweightRPSystem().IsDisableGraphicSetting());
}

TEST_F(FrameworkServices, MaterialsFollowTheGraphics) {
    LightweightRPSystem system;
    const auto base = engine::Assets::Make<engine::Material>(),
               plain = engine::Assets::Make<engine::Material>();
    // Sets the system first, then makes a new object and gives it its materials before the first
    // frame, since the choice is read only after that frame. A new object each time keeps one case
    // from inheriting the material of another.
    const auto show = [&](bool isLightweight, GPUPerformance performance) {
        system.isLightweightRP = isLightweight;
        system.gpuPerformance = performance;
        const auto thing = game.FromJson(R"({"Solids": {}, "MaterialOptimize": {}})");
        thing->Get<engine::Solids>()->SetMaterial(base);
        thing->Get<MaterialOptimize>()->BaseMaterial = base;
        // The entry without a material stands first on purpose: it fits Low as well, but has to be
        // passed over in favour of the one behind it.
        thing->Get<MaterialOptimize>()->MaterialOverrides = {{nullptr, GPUPerformance::Low},
                                                             {plain, GPUPerformance::Low}};
        game.Frame();
        return thing->Get<engine::Solids>()->SharedMaterial();
    };
    // The override applies only when both conditions hold, the lightweight pipeline and a matching
    // performance. With either of them missing, the object keeps its base material.
    EXPECT_EQ(show(true, GPUPerformance::Low), plain);
    EXPECT_EQ(show(true, GPUPerformance::High), base);
    EXPECT_EQ(show(false, GPUPerformance::Low), base);
}

TEST_F(FrameworkServices, AMaterialFadesToGreyAndBackInTheGamesTime) {
    const auto effect = game.Add<Orvale::GrayscaleEffect>();
    // Only has to do no harm: the effect has nothing to write its value to yet.
    effect->SmoothTransition(2);  // without a material: nothing
    const auto material = engine::Assets::Make<engine::Material>();
    effect->grayscaleMaterial = material;
    const auto grey = [&] { return material->Number("_SaturationAmount"); };
    game.Frame();
    // At half speed, two seconds of Run are one second of the game. A transition of 2 spends half
    // its time going to grey and half coming back, so after Run(2) it is at its peak, near 1. An
    // effect that ignored the scale would be back at 0 by then.
    engine::Time::SetScale(0.5f);
    effect->SmoothTransition(2);
    game.Run(2);
    EXPECT_NEAR(grey(), 1, 0.02f);
    // 0.9 seconds of the game into the way back, which leaves a little grey to start the next
    // transition from.
    game.Run(1.8f);
    const float before = grey();
    EXPECT_GT(before, 0.1f);
    effect->SmoothTransition(2);
    game.Frame();
    EXPECT_GE(grey(), before) << "it goes on from what it is";
    // 4.1 seconds at half speed are 2.05 of the game, just past the whole transition of 2. The end
    // has to be exactly 0, not merely close to it.
    game.Run(4.1f);
    EXPECT_EQ(grey(), 0);
}

TEST_F(FrameworkServices, TheViewFadesToGreyAndBackAndGoesOnFromTheGreyThatIsThere) {
    const auto eye = game.FromJson(R"({"Camera": {}, "GrayscaleEffectAndroid": {}})");
    const auto effect = eye->Get<Orvale::GrayscaleEffectAndroid>();
    const auto grey = [&] { return eye->Get<engine::Camera>()->Grey(); };
    effect->SmoothTransition(2);
    // The call itself changes nothing visible; the grey grows with the frames that follow.
    EXPECT_EQ(grey(), 0);
    game.Run(1);
    EXPECT_NEAR(grey(), 1, 0.02f);
    // Begun at the peak. A transition that started from 0 again would show as a jump in the very
    // next frame, which the bound of 0.9 catches.
    effect->SmoothTransition(2);
    game.Frame();
    EXPECT_GT(grey(), 0.9f);
    game.Run(2.1f);
    EXPECT_EQ(grey(), 0);

    // A second effect on the same camera, which alone makes the view 0.7 grey with this offset.
    // With both switched on, the stronger one has to win.
    const auto weaker = eye->Add<Orvale::GrayscaleEffectAndroid>();
    weaker->rampOffset = 0.3f;
    for (const bool isOn : {true, false}) {
        // Both effects are switched off and on in each pass, so that the last change is always
        // that of the first effect. When it ends switched on, the view is 1 grey; when it ends
        // switched off, the grey of the other has to come back instead of 0.
        weaker->SetEnabled(false);
        weaker->SetEnabled(true);
        effect->SetEnabled(!isOn);
        effect->SetEnabled(isOn);
        EXPECT_NEAR(grey(), isOn ? 1 : 0.7f, 0.01f) << "the end of one leaves the other";
    }
}

TEST_F(FrameworkServices, DownloadedMaterialsGetTheGamesShaders) {
    const auto own = engine::Shader::Named("Bumped Specular - ClothColor");
    const auto material = engine::Assets::Make<engine::Material>();
    // Reread gives a second shader made from the same one, as a downloaded material would bring
    // along. It is a different object, which is what the comparisons below rely on.
    material->SetShader(engine::Assets::Reread(*own));
    const auto thing = game.FromJson(R"({"Solids": {}})");
    thing->Get<engine::Solids>()->SetMaterial(material);
    // The shader isn't exchanged within the call: right after it the material still has the
    // foreign one, and only after some frames the game's own.
    Util::FixMaterialZb(thing.Get());
    EXPECT_NE(material->Shader(), own);
    game.Run(0.1f);
    EXPECT_EQ(material->Shader(), own);
}

// ---- Helpers

TEST_F(FrameworkServices, LargeNumbersKeepAllDigits) {
    // Each case is a text and the number it has to become. Spaces around it are dropped, and a
    // fraction or exponent is fine as long as the result is whole: 1.50e1 is 15 and 1200e-2 is 12.
    // What isn't whole, like 12.5 or 1e-1, or isn't a number at all, gives 0. So does 1e99999,
    // instead of a number with a hundred thousand digits.
    const std::pair<const char*, const char*> cases[] = {{"99999999999999999999", "99999999999999999999"},
                                                         {" -1e3 ", "-1000"},
                                                         {"1.50e1", "15"},
                                                         {"12.0", "12"},
                                                         {"1200e-2", "12"},
                                                         {"12.5", "0"},
                                                         {"1e-1", "0"},
                                                         {"abc", "0"},
                                                         {"", "0"},
                                                         {"0e-5", "0"},
                                                         {"1e99999", "0"}};
    for (const auto& [text, number] : cases)
        EXPECT_EQ(SerializableBigInteger::Parse(text).ToString(), number) << text;
    const auto large = SerializableBigInteger::Parse("1e20");
    // 1e20 times itself is 1e40. Taking 1 away turns all 40 zeros into nines, and adding it again
    // carries through every one of them.
    EXPECT_EQ((large * large - 1 + 1).ToString(), "1" + std::string(40, '0'));
    // Here ^ is the exclusive or, not a power: 110 and 011 in binary give 101, which is 5.
    EXPECT_EQ((SerializableBigInteger(6) ^ 3).ToString(), "5");
    EXPECT_TRUE(large > 5 && large >= large && SerializableBigInteger(-1) < 0);
}

TEST_F(FrameworkServices, HelpersGroupAndCopy) {
    // Must be in rising order for the grouping to make sense: 25 belongs to 20, the highest level
    // that it reaches. A value beneath them all gets the lowest level.
    const int levels[] = {0, 10, 20, 50};
    EXPECT_EQ(Statistics::GroupingValue(25, levels), 20);
    EXPECT_EQ(Statistics::GroupingValue(-1, levels), 0);
    EXPECT_EQ(Statistics::GroupWithStep(27, 10), 20);
    // Rounds towards zero, so -27 becomes -20 and not -30.
    EXPECT_EQ(Statistics::GroupWithStep(-27, 10), -20);
    // A step of 0 would mean a division by zero; the answer has to be 0 instead.
    EXPECT_EQ(Statistics::GroupWithStep(27, 0), 0);

    const auto batch = engine::Assets::Make<ConfigBatch>();
    batch->configs = {engine::Assets::Make<ConfigProperty>()};
    // Each entry is copied into a new object, but only one level deep: the lists inside still
    // refer to the same tables. An empty reference stays empty and keeps its place.
    const auto copies = Util::Clone(std::vector{batch, Ref<ConfigBatch>()});
    EXPECT_NE(copies[0], batch);
    EXPECT_EQ(copies[0]->configs, batch->configs) << "what it refers to is shared";
    EXPECT_FALSE(copies[1]);

    // Both | and ; part the numbers. The list can be shorter than the number of parts: 1, 2, an
    // empty one and x give three numbers.
    EXPECT_EQ(DataUtil::ArrayGet<int>("1|2;;x"), (std::vector<int>{1, 2, 0}));
    EXPECT_EQ(DataUtil::ObjectGet<int>("x"), std::nullopt);
    // The parts fill the fields of the record in their order, so the second one ends up in Value.
    EXPECT_EQ(DataUtil::ObjectGet<ItemAmount>("gold|5")->Value, 5);
    LogEvent event("shot", 0.1f);
    // Param returns the event, so that calls can be chained. The value given at the start can be
    // read as a text under "Value", in its short form 0.1 and not with all the digits of the
    // float.
    EXPECT_EQ(event.Param("gun", "M4")["Value"] + event["gun"], "0.1M4");
    EXPECT_EQ(event.Value(), 0.1f);
}

// ---- Builds

TEST_F(FrameworkServices, ABuildReadsItsStores) {
    // Writes one store with the elements that these cases always give it. The time stamp and
    // low_res are left to the second argument, so that a case can leave them out.
    const auto store = [](const std::string& id, const std::string& more) {
        std::string text = "<store><ID>" + id + "</ID>";
        for (const char* element : {"bundle_identifier", "bundle_version", "bundle_version_code", "apk_name",
                                    "build_version", "linkrateinstore", "idfanpapefacebook"})
            text += std::string("<") + element + ">x</" + element + ">";
        // In capitals on purpose: isTapjoy below shows that TRUE is understood.
        for (const char* element :
             {"is_debug", "is_goldspin", "is_rateinstore", "is_tapjoy", "ischoiselanguage"})
            text += std::string("<") + element + ">TRUE</" + element + ">";
        for (const char* element : {"device_filter", "defaultlanguage"})
            text += std::string("<") + element + ">3</" + element + ">";
        return text + more + "</store>";
    };
    Build::BuildConfig config;
    // The name is only used to report errors, since the text is handed over directly. All loads go
    // into the same object, so each one also has to replace what the one before left.
    const auto load = [&](const std::string& current, const std::string& stores) {
        config.LoadConfig("stores.xml", "<r><curstore>" + current + "</curstore>" + stores + "</r>");
    };
    // Without any store in the text there are still two entries, and the current one has the
    // version 1.0.0.
    load("Google", "");
    EXPECT_EQ(config.dicConfigStore.size(), 2u);
    EXPECT_EQ(config.CurrentConfigStore().bundleVersion, "1.0.0");
    load("Amazon", store("Amazon", "<time_stamp>9</time_stamp><low_res>2</low_res>"));
    // The two that are there anyway, and Amazon from the text.
    EXPECT_EQ(config.dicConfigStore.size(), 3u);
    EXPECT_EQ(config.CurrentConfigStore().timeStamp, "9");
    EXPECT_TRUE(config.CurrentConfigStore().isTapjoy);
    EXPECT_EQ(config.CurrentConfigStore().isLowRes, 2);
    // The current store is in no list, so the version is the built-in 1.0.0 and not the "x" that
    // the text gives Amazon. This store has no low_res either and no error is expected, so that
    // element may be missing.
    load("Nobody", store("Amazon", "<time_stamp>9</time_stamp>"));
    EXPECT_EQ(config.CurrentConfigStore().bundleVersion, "1.0.0");
    // The time stamp, unlike low_res, has to be there: the error names both the file and the
    // missing element. Errors must be announced before the load that causes them.
    game.ExpectError("Fail to read configuration file: stores.xml");
    game.ExpectError("time_stamp");
    load("Google", store("Apple", ""));
}

TEST_F(FrameworkServices, ABuildReportsToWhoRunsIt) {
    std::vector<std::string> lines;
    // Refers to a local variable, so it has to be removed at the end of the test; a later log line
    // would otherwise write into a list that is gone.
    const int listener = engine::log::AddListener(
        [&](engine::log::Level, std::string_view line) { lines.emplace_back(line); });
    using Lines = std::vector<std::string>;
    // Returns the lines that one message causes with the minimum set to Warning. The name has to
    // be a known one, because CreateReporterByName gives null for others and the result is used
    // unchecked.
    const auto report = [&](const char* reporter, Build::MessageSeverity severity) {
        lines.clear();
        auto made = Build::BuildReporter::CreateReporterByName(reporter);
        made->MinimumSeverity = Build::MessageSeverity::Warning;
        made->Log("x", severity);
        return lines;
    };
    // Info lies below the minimum, so nothing at all may be written.
    EXPECT_EQ(report("Console", Build::MessageSeverity::Info), Lines{});
    // One message becomes two lines here, and their order counts.
    EXPECT_EQ(report("VisualStudio", Build::MessageSeverity::Warning),
              (Lines{"[pimlibs] ##[warning]x", "[pimlibs] ##vso[task.logissue type=warning]x"}));
    game.ExpectError("[pimlibs] x");
    EXPECT_EQ(report("TeamCity", Build::MessageSeverity::Error),
              (Lines{"##teamcity[message text='x'status='ERROR']"}));
    EXPECT_EQ(Build::BuildReporter::CreateReporterByName("other"), nullptr);
    engine::log::RemoveListener(listener);
}

}  // namespace
}  // namespace PimLibs
