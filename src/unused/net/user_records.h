#pragma once

#include <memory>
#include <string>
#include <typeinfo>
#include <vector>

#include "engine/core/describe.h"
#include "game/events/user_data_events.h"
#include "unused/net/fb_codec.h"

// A way for features to keep records of their own in the cloud, beside the save. None uses it yet.
namespace Orvale {

// A described record whose numbers and texts travel under their positions. Their order is its form:
//     struct Score : UserEncodableData { DESCRIBED_USER_RECORD() int points = 0; std::string name; };
class UserEncodableData : public FBEncodeable {
public:
    virtual const engine::TypeInfo& Fields() const = 0;
    void encodeTo(FBEncode& encoder) const override;
    void decodeFrom(const FBDecode& decoder) override;
};

#define DESCRIBED_USER_RECORD() \
    DESCRIBED_RECORD()          \
    const engine::TypeInfo& Fields() const override { return DescribedType(); }

class AnyUserRecord : public FBEncodeable {
public:
    explicit AnyUserRecord(std::string key) : Key(std::move(key)) {}
    // Of the same kind and name, whatever they hold.
    bool operator==(const AnyUserRecord& o) const { return typeid(*this) == typeid(o) && Key == o.Key; }
    std::string ToText() const { return "(" + Key + "," + std::to_string(Length()) + ")"; }

    void encodeTo(FBEncode& encoder) const override;
    void decodeFrom(const FBDecode& decoder) override;
    int Length() const { return static_cast<int>(const_cast<AnyUserRecord*>(this)->Entries().size()); }

    std::string Key;

protected:
    virtual void MakeEntries(std::size_t count) = 0;
    virtual std::vector<FBEncodeable*> Entries() = 0;
};

template <class T>
class UserRecord : public AnyUserRecord {
public:
    explicit UserRecord(std::string key = {}, std::vector<T> data = {})
        : AnyUserRecord(std::move(key)), FBEncodedData(std::move(data)) {}

    std::vector<T> FBEncodedData;

private:
    void MakeEntries(std::size_t count) override { FBEncodedData = std::vector<T>(count); }
    std::vector<FBEncodeable*> Entries() override {
        std::vector<FBEncodeable*> entries;
        for (T& entry : FBEncodedData) entries.push_back(&entry);
        return entries;
    }
};

struct UserRecords {
    static constexpr int UserKeyData = 9999, UserKeyDataLengh = 9998, UserKeyDataVersion = 9997;

    // Waits for the next save, in place of one of the same name.
    template <class T>
    static void AddUserRecord(const std::string& key, std::vector<T> records) {
        Add(std::make_unique<UserRecord<T>>(key, std::move(records)));
    }
    static void SaveAndSynchonizeData(FBEncode& encoder);
    static void LoadAndSynchonizeData(const FBDecode& decoder);  // told only when another device saved since

    // What was saved under a name; empty when it wasn't.
    template <class T>
    static std::vector<T> LoadUserRecord(const FBDecode& decoder, const std::string& key) {
        const auto* all = decoder.getArray<FBDecode::Record>(UserKeyData);
        for (std::size_t i = 0; all && i < all->size(); ++i) {
            UserRecord<T> record;
            if ((*all)[i]->getString(0) != key) continue;
            record.decodeFrom(*(*all)[i]);
            return record.FBEncodedData;
        }
        return {};
    }

private:
    static void Add(std::unique_ptr<AnyUserRecord> record);
};

}  // namespace Orvale
