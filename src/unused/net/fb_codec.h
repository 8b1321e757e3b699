#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "engine/core/enum_info.h"

// Records as bytes. Each field is a tag, its key and its value; whole numbers take as few bytes as they need.
// A record may hold others, and lists of them.
namespace Orvale {

class FBDecode;
class FBEncode;

DESCRIBED_ENUM(FBType, int, FBTYPE_BOOLEAN_TRUE, FBTYPE_BOOLEAN_FALSE, FBTYPE_UINT32, FBTYPE_SINT32,
               FBTYPE_UINT64, FBTYPE_SINT64, FBTYPE_FLOAT, FBTYPE_DOUBLE, FBTYPE_STRING_UTF8, FBTYPE_BINARY,
               FBTYPE_ARRAY_SHORT, FBTYPE_ARRAY_INT, FBTYPE_ARRAY_LONG, FBTYPE_ARRAY_FLOAT,
               FBTYPE_ARRAY_DOUBLE, FBTYPE_ARRAY_STRING_UTF8, FBTYPE_ARRAY_BINARY, FBTYPE_OBJECT_START,
               FBTYPE_OBJECT_END, FBTYPE_ARRAY_OBJECT)

constexpr std::int64_t FBTYPE_SHIFT_TIME = 1388541600;  // stored times begin in 2014

struct FBBinary {
    std::string bytes;
    bool operator==(const FBBinary&) const = default;
};

// Something that writes itself into a record, and reads itself back.
class FBEncodeable {
public:
    virtual ~FBEncodeable() = default;
    virtual void encodeTo(FBEncode& encoder) const = 0;
    virtual void decodeFrom(const FBDecode& decoder) = 0;

    std::string toByteArray() const;
    // None when they are damaged.
    static FBEncodeable* decodeFrom(std::string_view bytes, FBEncodeable& object);
};

class FBEncode {
public:
    template <class T>
    using List = std::vector<T>;

    void addBoolean(int key, bool value);
    void addInt(int key, std::int32_t value);
    void addLong(int key, std::int64_t value);
    void addUnixTime(int key, std::int64_t seconds);
    void addFloat(int key, float value);
    void addDouble(int key, double value);
    void addString(int key, std::string_view text);
    void addBinary(int key, std::string_view bytes);
    void addFBEncodeable(int key, const FBEncodeable& object);
    void addFBEncode(int key, const FBEncode& other);
    void addArrayFBEncodeable(int key, const List<const FBEncodeable*>& objects);
    void addArrayFBEncode(int key, const List<FBEncode>& encoders);
    void addArrayShort(int key, const List<std::int16_t>& list);
    void addArrayInt(int key, const List<std::int32_t>& list);
    void addArrayLong(int key, const List<std::int64_t>& list);
    void addArrayFloat(int key, const List<float>& list);
    void addArrayDouble(int key, const List<double>& list);
    void addArrayString(int key, const List<std::string>& list);
    void addArrayBinary(int key, const List<FBBinary>& list);

    const std::string& toByteArray() const { return buffer; }

    void writeVarInt(std::uint32_t value) { writeVarLong(value); }
    void writeVarLong(std::uint64_t value);
    static std::uint32_t encodeZigZag32(std::int32_t value);
    static std::uint64_t encodeZigZag64(std::int64_t value);

private:
    void Begin(FBType type, int key);
    void Put(std::string_view bytes);  // with their number
    template <class Number>
    void PutRaw(Number value);
    template <class T, class Write>
    void AddList(FBType type, int key, const List<T>& list, Write&& write);

    std::string buffer;
};

class FBDecode {
public:
    template <class T>
    using List = std::vector<T>;
    using Record = std::shared_ptr<FBDecode>;
    using Value = std::variant<std::monostate, bool, std::int32_t, std::int64_t, float, double, std::string,
                               FBBinary, Record, List<std::int16_t>, List<std::int32_t>, List<std::int64_t>,
                               List<float>, List<double>, List<std::string>, List<FBBinary>, List<Record>>;

    // False for damaged bytes, which are logged; what came before the damage can be read.
    bool decode(std::string_view bytes);
    void Clear() { map.clear(); }

    bool containsKey(int key) const { return map.contains(key); }
    bool getBoolean(int key, bool missing) const { return Get<bool>(key, missing); }
    int getInt(int key, int missing) const { return Get<std::int32_t>(key, missing); }
    std::int64_t getLong(int key) const;      // -1 for anything but a number
    std::int64_t getUnixTime(int key) const;  // the same
    float getFloat(int key) const { return Get<float>(key, -1); }
    double getDouble(int key) const { return Get<double>(key, -1); }
    std::string getString(int key, std::string missing = {}) const { return Get<std::string>(key, missing); }

    // None for a missing one, an empty one, and one of another kind.
    const std::string* getBinary(int key) const;
    const FBDecode* getFBDecode(int key) const;
    template <class T>
    const List<T>* getArray(int key) const {  // of the element types above
        return Find<List<T>>(key);
    }
    std::optional<List<std::int64_t>> getArrayLong(int key) const;  // also of real numbers
    FBEncodeable* getFBEncodeable(int key, FBEncodeable& object) const;
    // Fills as many objects as the list has; the others stay as they are.
    bool getArrayFBEncodeable(int key, const List<FBEncodeable*>& objects) const;

private:
    class Reader;

    void ReadRecord(Reader& reader, int depth);
    template <class T>
    const T* Find(int key) const {
        const auto entry = map.find(key);
        return entry == map.end() ? nullptr : std::get_if<T>(&entry->second);
    }
    template <class T>
    T Get(int key, T missing) const {
        const T* value = Find<T>(key);
        return value ? *value : missing;
    }

    std::map<int, Value> map;
};

}  // namespace Orvale
