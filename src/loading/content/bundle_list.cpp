/*
 * Makes, writes and reads the list that tells the game which content bundles exist, how they
 * depend on each other, and their sizes and checksums. The list is itself a packed bundle with
 * three JSON texts. Packaged builds it from the built-in bundles, Publish writes it next to their
 * files, and Read turns the bytes back into records, which must pass CheckBundleList before a
 * caller gets them.
 */
#include "loading/content/bundle_list.h"

#include <map>
#include <set>

#include "engine/data/content_bundle.h"
#include "engine/data/files.h"

namespace Orvale {

DESCRIBE(BundleData, name, includs, dependAssets, includeGUIDs, dependGUIDs, sceneBundle, priority, parent,
         children)
DESCRIBE(BundleBuildState, bundleName, version, crc, size, changeTime, lastBuildDependencies)
DESCRIBE(BMConfiger, compress, deterministicBundle, bundleSuffix, buildOutputPath, useCache, useCRC,
         downloadThreadsCount, downloadRetryTime, bmVersion)

namespace {

using engine::ContentBundle, engine::Value;

// Ignores members that are null, and members that this version of the game doesn't know.
template <class Record>
Record ReadListRecord(Value value) {
    // This has to happen before ReadFields, which then sees only members that the record describes
    // and that have a value.
    std::erase_if(value.AsObject(), [](const Value::Member& member) {
        return member.second.IsNull() || !Record::DescribedType().FindField(member.first);
    });
    Record record;
    engine::ReadFields(&record, Record::DescribedType(), value);
    return record;
}

template <class Record>
std::vector<Record> ReadListRecords(const Value& list) {
    std::vector<Record> records;
    for (const Value& value : list.AsList()) records.push_back(ReadListRecord<Record>(value));
    return records;
}

template <class Record>
std::string WriteListRecords(const std::vector<Record>& records) {
    Value::List list;
    for (const Record& record : records)
        list.push_back(engine::WriteFields(&record, Record::DescribedType()));
    return Value(list).ToJson();
}

// Raises an error if the game can't work with the list. Names become parts of paths, so a name must not lead
// out of its folder. And if a bundle were its own parent, even by a detour, the game would look for parents
// for ever.
void CheckBundleList(const BundleList& list) {
    // All names are collected before any parent is followed, because a bundle may be listed before
    // its parent.
    std::map<std::string, std::string> parents;  // by the name of the bundle
    for (const BundleData& bundle : list.bundles) {
        // emplace doesn't replace an entry, so `second` is false when the name was already there.
        const bool isNew = parents.emplace(bundle.name, bundle.parent).second;
        if (!isNew || !engine::IsInnerPath(bundle.name))
            throw engine::Error("the bundle \"" + bundle.name +
                                "\" has no valid name, or one that is used twice");
    }
    for (const BundleData& bundle : list.bundles) {
        std::size_t parentsSoFar = 0;
        // Follows the chain upwards until a parent is not in the list, which is also how a bundle
        // without a parent ends it.
        for (auto at = parents.find(bundle.parent); at != parents.end(); at = parents.find(at->second)) {
            ++parentsSoFar;
            // A chain without a circle can't have more steps than there are bundles. If A and B
            // are each other's parents, the walk from A meets B, A and B again, and the third step
            // exceeds the 2 bundles.
            const bool isCircle = parentsSoFar > parents.size();
            if (isCircle) throw engine::Error(bundle.name + " depends on itself");
        }
    }
    std::set<std::string> namesSoFar;
    for (const BundleBuildState& state : list.buildStates) {
        const bool isNew = namesSoFar.insert(state.bundleName).second;
        // A size of 0 is accepted, a negative one is not.
        if (!isNew || state.size < 0)
            throw engine::Error("the bundle \"" + state.bundleName +
                                "\" is listed twice, or without its size");
    }
}

}  // namespace

BundleList BundleList::Packaged() {
    BundleList list;
    list.bmConfiger.bundleSuffix = "qzobj";
    for (const std::string& name : ContentBundle::BuiltInNames()) {
        BundleData& bundle = list.bundles.emplace_back();
        // A built-in bundle without a "Bundle" text is read as an empty object.
        engine::FromJson(bundle, ContentBundle::BuiltIn(name)->Text("Bundle").value_or("{}"));
        // Set after the JSON is read, so that the built-in name wins over a name in the text.
        bundle.name = name;
        // Checksum and size belong to the packed bytes. Publish packs the bundle again for its
        // file, so PackBuiltIn must give the same bytes both times, or the list won't match the
        // file.
        const std::string file = ContentBundle::PackBuiltIn(name);
        list.buildStates.push_back({.bundleName = name,
                                    .version = 1,
                                    .crc = ContentBundle::Checksum(file),
                                    .size = static_cast<std::int64_t>(file.size())});
    }
    return list;
}

BundleList BundleList::Read(std::string_view bytes) {
    const ContentBundle::BytesByName texts = ContentBundle::Unpack(bytes);
    const auto part = [&](const std::string& name) {
        const auto text = texts.find(name + ".json");
        if (text == texts.end()) throw engine::Error("the bundle list has no " + name);
        return Value::ParseJson(text->second);
    };
    // The parts are read in this order, so if several are missing, the error names the first. The
    // names must match those in Write.
    BundleList list{ReadListRecords<BundleData>(part("BundleData")),
                    ReadListRecords<BundleBuildState>(part("BuildStates")),
                    ReadListRecord<BMConfiger>(part("BMConfiger"))};
    CheckBundleList(list);
    return list;
}

std::string BundleList::Write() const {
    return ContentBundle::Pack({{"BundleData.json", WriteListRecords(bundles)},
                                {"BuildStates.json", WriteListRecords(buildStates)},
                                {"BMConfiger.json", engine::ToJson(bmConfiger)}});
}

void BundleList::Publish(const std::string& folder) {
    const BundleList list = Packaged();
    // The bundles are written first, then the list that names them, and the status file last. In
    // this order the new list and the sign of a working server appear only after the files they
    // stand for.
    for (const BundleData& bundle : list.bundles)
        engine::WriteFile(folder + "/" + bundle.name + ".qzobj", ContentBundle::PackBuiltIn(bundle.name));
    engine::WriteFile(folder + "/" + kFile, list.Write());
    engine::WriteFile(folder + "/qzstatus.qzobj", "alive");  // tells the game that the server works
}

}  // namespace Orvale
