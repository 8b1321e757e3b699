/*
 * Packs lists of records into the cloud save and reads them back. Features add records to a
 * pending list that is keyed by name; a save writes them under the reserved keys with a raised
 * version and then empties the list. Loading compares that version with the local one and, if it
 * is newer, raises an event through which features can fetch their records. Each record writes its
 * fields by position, so both directions walk the same field description.
 */
#include "unused/net/user_records.h"

#include <algorithm>

#include "engine/core/per_run.h"
#include "game/game_hub.h"
#include "net/user_management.h"

namespace Orvale {

namespace {

engine::PerRun<std::vector<std::shared_ptr<AnyUserRecord>>> pendingRecords;

// Tells a field's type by the address of its descriptor and gives null for another type. The
// const_cast lets encoding and decoding share this; encodeTo only reads through the pointer.
template <class T>
T* FieldOf(const engine::Field& field, const void* record) {
    const bool isSame = field.type == &engine::detail::TypeOfValue<T>();
    return isSame ? static_cast<T*>(field.In(const_cast<void*>(record))) : nullptr;
}

}  // namespace

void UserEncodableData::encodeTo(FBEncode& encoder) const {
    int key = 0;
    Fields().EachField([&](const engine::Field& field) {
        if (const int* number = FieldOf<int>(field, this)) encoder.addInt(key, *number);
        if (const auto* text = FieldOf<std::string>(field, this)) encoder.addString(key, *text);
        // Counts fields of other types too, though they aren't written. With an int, a float and a
        // string, the string has key 2 in both directions.
        ++key;
    });
}

void UserEncodableData::decodeFrom(const FBDecode& decoder) {
    int key = 0;
    Fields().EachField([&](const engine::Field& field) {
        if (int* number = FieldOf<int>(field, this)) *number = decoder.getInt(key, -1);
        if (auto* text = FieldOf<std::string>(field, this)) *text = decoder.getString(key);
        ++key;
    });
}

void AnyUserRecord::encodeTo(FBEncode& encoder) const {
    const auto entries = const_cast<AnyUserRecord*>(this)->Entries();
    encoder.addString(0, Key);
    encoder.addInt(1, Length());
    encoder.addArrayFBEncodeable(2, {entries.begin(), entries.end()});
}

// The list itself says how many there are; the number beside it may not be trusted.
void AnyUserRecord::decodeFrom(const FBDecode& decoder) {
    Key = decoder.getString(0);
    const auto* all = decoder.getArray<FBDecode::Record>(2);
    // The entries must exist before the next line, which fills them through pointers into the new
    // list.
    MakeEntries(all ? all->size() : 0);
    decoder.getArrayFBEncodeable(2, Entries());
}

void UserRecords::Add(std::unique_ptr<AnyUserRecord> record) {
    // Only the key is compared, not the kind of record. A replacement keeps the place of the old
    // one.
    const auto same =
        std::ranges::find(*pendingRecords, record->Key, [](const auto& held) { return held->Key; });
    if (same == pendingRecords->end())
        pendingRecords->push_back(std::move(record));
    else
        *same = std::move(record);
}

void UserRecords::SaveAndSynchonizeData(FBEncode& encoder) {
    // Comes before the list is gathered, so that handlers can still add their records to this
    // save.
    GameHub::Events().HandleEvent(OnPrepareSaveDataEvent{});
    std::vector<const FBEncodeable*> records;
    for (const auto& record : *pendingRecords) records.push_back(record.get());
    encoder.addInt(UserKeyDataVersion, UserManagement::GetLocalVersion() + 1);
    encoder.addInt(UserKeyDataLengh, static_cast<int>(records.size()));
    encoder.addArrayFBEncodeable(UserKeyData, records);
    GameHub::Events().HandleEvent(OnSaveAndSynchonizeDataEvent{});
    // Last, because the encoder was given bare pointers to records that this list owns. Whatever
    // is added during the event above is dropped here as well.
    pendingRecords->clear();
}

void UserRecords::LoadAndSynchonizeData(const FBDecode& decoder) {
    // With a local version of 4, a save marked 5 raises the event and one marked 4 does not. The
    // event carries a pointer to the caller's decoder, so handlers shouldn't keep it.
    if (decoder.getInt(UserKeyDataVersion, -1) > UserManagement::GetLocalVersion())
        GameHub::Events().HandleEvent(OnLoadAndSynchonizeDataEvent{&decoder});
}

}  // namespace Orvale
