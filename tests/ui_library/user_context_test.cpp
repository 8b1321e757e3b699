// Properties that the framework shares, and those among them that outlive the run.
#include "engine/core/lzf.h"
#include "engine/data/settings_store.h"
#include "engine/test/game.h"
#include "unused/ui/framework/local_save_system.h"

namespace PimLibs {
namespace {

using engine::SettingsStore;

struct SharedProperties : testing::Test {
    engine::test::Game game;
};

TEST_F(SharedProperties, TellWhenTheyChange) {
    // Two objects with one key share one value, so what is set through the one is heard by the
    // subscriber of the other.
    ContextProperty<int> mine("gold"), yours("gold");
    std::vector<int> heard;
    std::vector<std::string> announced;
    UserContext::Instance().Subscribe([&](const Property& it) { announced.push_back(it.Key + it.Text()); });
    // Subscribing tells the present value at once, hence the 0. Then the first SetValue gives a 5,
    // the second is silent because nothing changes, and SetAndRaise gives another 5 although
    // nothing changes.
    mine.Subscribe([&](int now) { heard.push_back(now); });
    yours.SetValue(5);
    yours.SetValue(5);
    yours.SetAndRaise(5);
    EXPECT_EQ(heard, (std::vector<int>{0, 5, 5}));
    EXPECT_EQ(announced, (std::vector<std::string>{"gold0", "gold5", "gold5"}));

    // Static, so it holds for every property; left on, it would silence whatever comes later.
    // Values still change while it is on, but nobody hears of it, not even a new subscriber.
    Property::lock_event = true;
    yours.SetValue(6);
    mine.Subscribe([&](int) { ADD_FAILURE() << "nobody is told while events are locked"; }).Dispose();
    Property::lock_event = false;
    EXPECT_EQ(heard.size(), 3u);
    EXPECT_EQ(mine.Value(), 6);
    mine.Dispose();
    // Raised through the other object, which still lives: the subscription made through the
    // disposed one has to be gone.
    yours.Raise();
    EXPECT_EQ(heard.size(), 3u);
}

TEST_F(SharedProperties, KeepTheirTypeAndFirstValue) {
    UserContext& context = UserContext::Instance();
    EXPECT_EQ(context.Text("name"), std::nullopt);
    context.GetOrCreate<std::string>("name", "Ann");
    // The second argument counts only when the property is made. It exists already, so Bob is
    // ignored.
    EXPECT_EQ(context.GetOrCreate<std::string>("name", "Bob")->Value(), "Ann");
    // A property keeps the type it was made with. Asking for another one is an error that gives
    // null and leaves the value alone.
    game.ExpectError("Invalid Cast int to ");
    EXPECT_EQ(context.GetOrCreate<int>("name"), nullptr);
    EXPECT_EQ(context.Text("name"), "Ann");
    // Without a key of its own, a property goes by the full name of its type, and for a reference
    // that is the type referred to.
    EXPECT_EQ(ContextProperty<engine::Ref<ConfigProperty>>().Key(), "PimLibs.ConfigProperty");
}

// ---- Those that are kept

struct KeptProperties : SharedProperties {
    KeptProperties() { Systems::Get().Install<LocalSaveSystem>().Setup(); }
    static LocalSaveSystem& System() { return *LocalSaveSystem::Instance(); }
    // Registers the table that says which properties are kept. Those with Device 0 are not stored.
    // Device 1 waits for SaveAll, while Device 2 is written as soon as it is set. The rows come
    // before BuildIndex_Key, since the index is made from them.
    static void UseTable() {
        const auto table = engine::Assets::Make<ConfigProperty>();
        table->rows = {{.Key = "UserName", .Device = 1},
                       {.Key = "PayTimes", .Device = 1},
                       {.Key = "steps", .Device = 2},
                       {.Key = "Language", .Device = 0}};
        table->BuildIndex_Key();
        table->Singleton();
        table->Register();
    }
};

TEST_F(KeptProperties, GoToTheStoreAndComeBack) {
    // The text looks like a truth value in JSON, but the property holds a string and has to get it
    // back as "true".
    SettingsStore::SetText("UserName", "true");
    SettingsStore::SetText("PayTimes", "many");
    SettingsStore::SetText("steps", R"(["a"])");
    SystemProperties::UserName->SetValue("");
    SystemProperties::PayTimes->SetValue(3);
    // Registering the table is what brings the stored values in, over those set just above.
    UseTable();
    EXPECT_EQ(SystemProperties::UserName->Value(), "true");
    EXPECT_EQ(SystemProperties::PayTimes->Value(), 3) << "what can't be read changes nothing";
    EXPECT_FALSE(System().SaveAll()) << "nothing has changed";

    SystemProperties::PayTimes->SetValue(5);
    SystemProperties::Language->SetValue("de");
    EXPECT_TRUE(System().SaveAll());
    EXPECT_FALSE(System().SaveAll());
    EXPECT_EQ(SettingsStore::GetText("PayTimes"), "5");
    EXPECT_FALSE(SettingsStore::Has("Language"));
    // No property named steps exists yet, so saving has to leave its stored text alone instead of
    // writing an empty one over it.
    EXPECT_EQ(SettingsStore::GetText("steps"), R"(["a"])") << "nobody has asked for it in this run";

    ContextProperty<std::vector<std::string>> steps("steps");
    EXPECT_EQ(steps.Value(), std::vector<std::string>{"a"}) << "made late, it must not lose what is stored";
    // Reaches the store without a SaveAll, because its row has Device 2.
    steps.SetValue({"a", "b"});
    EXPECT_EQ(SettingsStore::GetText("steps"), R"(["a","b"])");
}

TEST_F(KeptProperties, TravelAsOnePackedText) {
    SystemProperties::UserName->SetValue("Zoë");
    SystemProperties::PayTimes->SetValue(2);
    UseTable();
    const auto unpacked = engine::UnpackLzf(System().GetSaveBinary());
    // Values travel as texts, even the number 2. A kept property that nobody has made yet is null,
    // and Language is missing because its Device is 0.
    EXPECT_EQ(unpacked, R"({"UserName":"Zoë","PayTimes":"2","steps":null})");
    // Emptied first, so that the values checked below can only come from LoadBinary. That takes
    // the parsed JSON, not the packed bytes that GetSaveBinary gives.
    SystemProperties::UserName->SetValue("");
    SystemProperties::PayTimes->SetValue(0);
    System().LoadBinary(engine::Value::ParseJson(*unpacked));
    EXPECT_EQ(SystemProperties::UserName->Value() + SystemProperties::PayTimes->RawData().Text(), "Zoë2");
    System().ClearAll();
    EXPECT_FALSE(SettingsStore::Has("UserName"));
}

}  // namespace
}  // namespace PimLibs
