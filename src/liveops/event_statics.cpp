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

struct SkinListTable {
    const char* member;
    engine::PerRun<SkinLists>* table;
    std::vector<std::string> (*effects)(const std::string& gun, int skin);  // that such a skin brings
};
const SkinListTable kSkinListTables[] = {
    {"MATERIAL_PATHINFOS", &EventStatics::MaterialPathInfo, nullptr},
    {"FLAME_BULLET_INFOS", &EventStatics::FlameBulletInfo,
     [](const std::string& gun, int skin) -> std::vector<std::string> {
         const std::string_view kind = gun == "FlameThrower"   ? "Flame"
                                       : gun == "SoundBreaker" ? "ShockWave"
                                       : gun == "Blasster"     ? "Blaster"
                                                               : "";
         if (kind.empty()) return {};
         return {engine::Format("EF_{0}_{1}", kind, skin)};
     }},
    {"TRAIL_BULLET_INFOS", &EventStatics::TrailBulletInfo,
     [](const std::string& gun, int skin) -> std::vector<std::string> {
         const std::string trail = engine::Format("MyTrail_{0}_{1}", gun, skin);
         return {trail, trail + "b", trail + "c"};
     }},
    {"CUBE_BULLET_INFOS", &EventStatics::CubeBulletInfo,
     [](const std::string&, int skin) -> std::vector<std::string> {
         return {engine::Format("Mat_EF_AC13_{0}", skin)};
     }},
    {"CIFI_EFFECT_INFOS", &EventStatics::CifiEffectInfo,
     [](const std::string&, int skin) -> std::vector<std::string> { return {std::to_string(skin)}; }},
    {"RING_MATERIAL_INFOS", &EventStatics::RingMaterialInfo,
     [](const std::string&, int skin) -> std::vector<std::string> {
         return {engine::Format("IceFog 2_{0}", skin)};
     }},
};

struct SkinNameTable {
    const char* member;
    engine::PerRun<NamesBySkin>* table;
};
constexpr SkinNameTable kSkinNameTables[] = {{"SOUNDBREAKER_LIGHT", &EventStatics::SoundBreakerLightInfo},
                                             {"BODY_EFFECT_INFOS", &EventStatics::BodyEffectInfo},
                                             {"BULLET_EFFECT_INFOS", &EventStatics::BurstEffectInfo},
                                             {"GUN_ACCESORY_INFOS", &EventStatics::SkinAttachmentInfo}};

void NoteEffect(std::string_view effect, const std::string& gun, int skin) {
    const std::string_view name = effect.substr(effect.rfind('/') + 1);
    if (!name.empty())
        (*EventStatics::skinEffectDataInfo)[std::string(name.substr(0, name.find(';')))] =
            engine::Format("{0}_{1}", gun, skin);
}

// "Guns/{0}/Glow&MGL" is "Guns/MGL/Glow".
std::string FilterStringByMyRule(const std::string& text) {
    const auto parts = engine::Split(text, "&");
    if (parts.size() == 2) return engine::Format(parts[0], parts[1]);
    return text == "empty" ? "" : text;
}

// [{"key": "AK47", "value": […]}]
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

void TakeSkinLists(const SkinListTable& line, const engine::Value& entries) {
    **line.table =
        ReadSkinTable<int>(entries, [](const auto& value) { return static_cast<int>(value.AsInteger()); });
    for (const auto& [gun, skins] : **line.table)
        for (const int skin : skins)
            if (line.effects)
                for (const std::string& effect : line.effects(gun, skin)) NoteEffect(effect, gun, skin);
}

void TakeSkinNames(const SkinNameTable& line, const engine::Value& entries) {
    **line.table = ReadSkinTable<std::string>(
        entries, [](const auto& value) { return FilterStringByMyRule(value.AsText()); });
    for (const auto& [gun, names] : **line.table)
        for (int skin = 1; skin < std::ssize(names); ++skin)
            if (line.table != &EventStatics::SkinAttachmentInfo)
                NoteEffect(names[skin], gun, skin);  // all charms have one name
}

}  // namespace

void EventStatics::LoadSomethingPrerequisites() {
    auto text = BundleUtil::firstBundle()->Text("eventAffectResource");
    if (!text) text = engine::Resources::Text("DataEvents/eventAffectResource");
    if (text && !text->empty()) DoLoadAffectResourceConfig(*text);
}

// A member that can't be read leaves its table as it was.
void EventStatics::DoLoadAffectResourceConfig(const std::string& rawJson) {
    const engine::Value members = engine::Value::ParseJson(rawJson);
    const auto take = [&](const auto& line, auto read) {
        try {
            if (const engine::Value* entries = members.Find(line.member)) read(line, *entries);
        } catch (const engine::Error& error) {
            engine::log::Warning(engine::Format("eventAffectResource, {0}: {1}", line.member, error.what()));
        }
    };
    for (const SkinListTable& line : kSkinListTables) take(line, TakeSkinLists);
    for (const SkinNameTable& line : kSkinNameTables) take(line, TakeSkinNames);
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
    const engine::Value members = engine::Value::ParseJson(*text);
    if (const engine::Value* guns = members.Find("CDN_GUNS"))
        for (const engine::Value& gun : guns->AsList())
            DSystem::instance()->RequestDownloadSkinFromCDN(gun.AsText(), {}, {}, true);
}

}  // namespace Orvale
