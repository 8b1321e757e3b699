#include "liveops/event_statics.h"

#include <algorithm>

#include "engine/core/describe.h"
#include "engine/core/log.h"
#include "engine/data/resources.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "loading/bundle_util.h"

namespace Orvale {

const EventBundleIAPInfo* EventStatics::GetIAPProduct(std::string_view askIap) {
    for (auto* products : {&iapInfos, &monkeyEvtIapInfos, &staticSellingIapInfos}) {
        const auto found = std::ranges::find(**products, askIap, &EventBundleIAPInfo::iap);
        if (found != (*products)->end()) return &*found;
    }
    return nullptr;
}

// ---- Effects of skins

namespace {

using SkinLists = EventStatics::SkinLists;
using NamesBySkin = EventStatics::NamesBySkin;

// Tells into which table a member of eventAffectResource.json is read.
struct SkinListTable {
    const char* member;
    engine::PerRun<SkinLists>* table;
    // The names of the effects that the bundle of a listed skin contains; nullptr if there are none.
    std::vector<std::string> (*effects)(const std::string& gun, int skin);
};
const SkinListTable kSkinListTables[] = {
    {"MATERIAL_PATHINFOS", &EventStatics::MaterialPathInfo, nullptr},
    {"FLAME_BULLET_INFOS", &EventStatics::FlameBulletInfo,
     [](const std::string& gun, int skin) -> std::vector<std::string> {
         // No gun is called "Blasster". The gun that shoots such bolts is the "Blaster", so this case
         // never applies.
         const std::string_view kind = gun == "FlameThrower"   ? "Flame"
                                       : gun == "SoundBreaker" ? "ShockWave"
                                       : gun == "Blasster"     ? "Blaster"
                                                               : "";
         if (kind.empty()) return {};
         return {engine::Format("EF_{0}_{1}", kind, skin)};
     }},
    {"TRAIL_BULLET_INFOS", &EventStatics::TrailBulletInfo,
     [](const std::string& gun, int skin) -> std::vector<std::string> {
         // A skin has up to three such bullets, one for each colour of its trails.
         const std::string trail = engine::Format("MyTrail_{0}_{1}", gun, skin);
         return {trail, trail + "b", trail + "c"};
     }},
    {"CUBE_BULLET_INFOS", &EventStatics::CubeBulletInfo,
     [](const std::string&, int skin) -> std::vector<std::string> {
         return {engine::Format("Mat_EF_AC13_{0}", skin)};
     }},
    // The name of a glow is only the number of the skin.
    {"CIFI_EFFECT_INFOS", &EventStatics::CifiEffectInfo,
     [](const std::string&, int skin) -> std::vector<std::string> { return {std::to_string(skin)}; }},
    {"RING_MATERIAL_INFOS", &EventStatics::RingMaterialInfo,
     [](const std::string&, int skin) -> std::vector<std::string> {
         return {engine::Format("IceFog 2_{0}", skin)};
     }},
};

// The same for the tables with names of effects.
struct SkinNameTable {
    const char* member;
    engine::PerRun<NamesBySkin>* table;
};
constexpr SkinNameTable kSkinNameTables[] = {{"SOUNDBREAKER_LIGHT", &EventStatics::SoundBreakerLightInfo},
                                             {"BODY_EFFECT_INFOS", &EventStatics::BodyEffectInfo},
                                             {"BULLET_EFFECT_INFOS", &EventStatics::BurstEffectInfo},
                                             {"GUN_ACCESORY_INFOS", &EventStatics::SkinAttachmentInfo}};

// Notes which skin's bundle contains the effect. `effect` can have a folder before the name, and values after
// a ";".
void NoteEffect(std::string_view effect, const std::string& gun, int skin) {
    const std::string_view name = effect.substr(effect.rfind('/') + 1);
    if (!name.empty())
        (*EventStatics::skinEffectDataInfo)[std::string(name.substr(0, name.find(';')))] =
            engine::Format("{0}_{1}", gun, skin);
}

// Completes a name from the file: "Guns/{0}/Glow&MGL" becomes "Guns/MGL/Glow", and "empty" an empty text.
std::string FilterStringByMyRule(const std::string& text) {
    const auto parts = engine::Split(text, "&");
    if (parts.size() == 2) return engine::Format(parts[0], parts[1]);
    return text == "empty" ? "" : text;
}

// Reads a list such as [{"key": "AK47", "value": […]}], which has an entry for each gun. `read` reads a
// single value.
template <class Element, class Read>
engine::OrderedMap<std::string, std::vector<Element>> ReadSkinTable(const engine::Value& entries, Read read) {
    engine::OrderedMap<std::string, std::vector<Element>> table;
    for (const engine::Value& entry : entries.AsList()) {
        const engine::Value *gun = entry.Find("key"), *values = entry.Find("value");
        if (!gun || !values) throw engine::Error("an entry has no key or no value");
        for (const engine::Value& value : values->AsList()) table[gun->AsText()].push_back(read(value));
    }
    return table;
}

// `**line.table` is the table itself: a pointer leads to the PerRun, which contains the table.
void ReadSkinLists(const SkinListTable& line, const engine::Value& entries) {
    **line.table =
        ReadSkinTable<int>(entries, [](const auto& value) { return static_cast<int>(value.AsInteger()); });
    for (const auto& [gun, skins] : **line.table)
        for (const int skin : skins)
            if (line.effects)
                for (const std::string& effect : line.effects(gun, skin)) NoteEffect(effect, gun, skin);
}

void ReadSkinNames(const SkinNameTable& line, const engine::Value& entries) {
    **line.table = ReadSkinTable<std::string>(
        entries, [](const auto& value) { return FilterStringByMyRule(value.AsText()); });
    // The charms of all skins have the same name, so the name can't tell which bundle contains them.
    if (line.table == &EventStatics::SkinAttachmentInfo) return;
    constexpr int kFirstSkin = 1;  // 0 is the gun without a skin
    for (const auto& [gun, names] : **line.table)
        for (int skin = kFirstSkin; skin < std::ssize(names); ++skin) NoteEffect(names[skin], gun, skin);
}

}  // namespace

// Loads the tables with the effects of skins. The first bundle can bring a newer file than the one that came
// with the game.
void EventStatics::LoadSomethingPrerequisites() {
    // The caller has made sure that the first bundle is loaded.
    auto text = BundleUtil::firstBundle()->Text("eventAffectResource");
    if (!text) text = engine::Resources::Text("DataEvents/eventAffectResource");
    if (text && !text->empty()) DoLoadAffectResourceConfig(*text);
}

// If a member can't be read, its table stays as it was.
void EventStatics::DoLoadAffectResourceConfig(const std::string& rawJson) {
    const engine::Value members = engine::Value::ParseJson(rawJson);
    const auto readMember = [&](const auto& line, auto read) {
        try {
            if (const engine::Value* entries = members.Find(line.member)) read(line, *entries);
        } catch (const engine::Error& error) {
            engine::log::Warning(engine::Format("eventAffectResource, {0}: {1}", line.member, error.what()));
        }
    };
    for (const SkinListTable& line : kSkinListTables) readMember(line, ReadSkinLists);
    for (const SkinNameTable& line : kSkinNameTables) readMember(line, ReadSkinNames);
}

void EventStatics::LoadConfigResourceAffects(const engine::ContentBundle* bundle) {
    const auto text = bundle ? bundle->Text("eventAffectResource") : std::nullopt;
    if (!text) return;
    for (const SkinListTable& line : kSkinListTables) (*line.table)->clear();
    for (const SkinNameTable& line : kSkinNameTables) (*line.table)->clear();
    DoLoadAffectResourceConfig(*text);
}

void EventStatics::LoadCDNGuns() {
    const auto& first = BundleUtil::firstBundle();
    const auto text = first ? first->Text("cdnGuns") : std::nullopt;
    if (!text) return;
    constexpr bool kAlsoTryOffline = true;  // requests the download even if there is no network at the moment
    const engine::Value members = engine::Value::ParseJson(*text);
    if (const engine::Value* guns = members.Find("CDN_GUNS"))
        for (const engine::Value& gun : guns->AsList())  // in spite of its name, the function also takes guns
            DSystem::instance()->RequestDownloadSkinFromCDN(gun.AsText(), {}, {}, kAlsoTryOffline);
}

}  // namespace Orvale
