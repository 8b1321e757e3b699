/*
 * Writes records into a byte string and reads them back into a map by key. FBEncode appends each
 * field as a tag byte, a key and a value; lists carry a count, and a nested record runs up to an
 * end tag. FBDecode gives the bytes to a Reader, which moves forward through them, while
 * ReadRecord turns each tag into a value and calls itself for nested records. The getters then
 * look a key up under the type they expect. Tags are stored as their enum numbers, so reordering
 * FBType would make stored records unreadable.
 */
#include "unused/net/fb_codec.h"

#include <algorithm>
#include <cstring>

#include "engine/core/error.h"
#include "engine/core/log.h"
#include "engine/math/numbers.h"
#include "engine/text/text.h"

namespace Orvale {

using enum FBType;

// ---- Writing

void FBEncode::writeVarLong(std::uint64_t value) {
    // Seven bits go into each byte, lowest first, and the high bit says that more follow: 300
    // becomes 0xAC 0x02. The cast to char drops the bits above the lowest eight.
    for (; value >= 0x80; value >>= 7) buffer += static_cast<char>(value | 0x80);
    buffer += static_cast<char>(value);
}

// Small numbers stay small, whatever their sign: 0, -1, 1, -2 are written as 0, 1, 2, 3.
std::uint32_t FBEncode::encodeZigZag32(std::int32_t value) {
    // The right shift gives all ones for a negative number and zero otherwise. For -2, 0xFFFFFFFC
    // ^ 0xFFFFFFFF gives 3.
    return static_cast<std::uint32_t>(value) << 1 ^ static_cast<std::uint32_t>(value >> 31);
}
std::uint64_t FBEncode::encodeZigZag64(std::int64_t value) {
    return static_cast<std::uint64_t>(value) << 1 ^ static_cast<std::uint64_t>(value >> 63);
}

// A negative key is allowed but takes five bytes; the reader's cast back to int restores it.
void FBEncode::Begin(FBType type, int key) {
    buffer += static_cast<char>(type);
    writeVarInt(static_cast<std::uint32_t>(key));
}

// The length goes first, so the bytes may hold any value, zero included.
void FBEncode::Put(std::string_view bytes) {
    writeVarInt(static_cast<std::uint32_t>(bytes.size()));
    buffer += bytes;
}

template <class Number>
void FBEncode::PutRaw(Number value) {
    buffer.append(reinterpret_cast<const char*>(&value), sizeof value);  // little-endian
}

// Tag, key and count are written once for the whole list. The elements have no tags, so write must
// put down exactly what the reader expects for this type.
template <class T, class Write>
void FBEncode::AddList(FBType type, int key, const List<T>& list, Write&& write) {
    Begin(type, key);
    writeVarInt(static_cast<std::uint32_t>(list.size()));
    for (const T& element : list) write(element);
}

// The tag itself is the value; nothing follows the key.
void FBEncode::addBoolean(int key, bool value) {
    Begin(value ? FBTYPE_BOOLEAN_TRUE : FBTYPE_BOOLEAN_FALSE, key);
}
// The sign picks the tag, so that only negative numbers are zigzagged: -3 is stored as 5 under
// FBTYPE_SINT32. A plain 100 fits in one byte, where its zigzag form, 200, would need two.
void FBEncode::addInt(int key, std::int32_t value) {
    Begin(value < 0 ? FBTYPE_SINT32 : FBTYPE_UINT32, key);
    writeVarInt(value < 0 ? encodeZigZag32(value) : static_cast<std::uint32_t>(value));
}
void FBEncode::addLong(int key, std::int64_t value) {
    Begin(value < 0 ? FBTYPE_SINT64 : FBTYPE_UINT64, key);
    writeVarLong(value < 0 ? encodeZigZag64(value) : static_cast<std::uint64_t>(value));
}
// Times are kept relative to the shift, which makes them shorter: 1388541660 is stored as 60. Zero
// and negative times become 0, which getUnixTime gives back unshifted.
void FBEncode::addUnixTime(int key, std::int64_t seconds) {
    addLong(key, seconds > 0 ? seconds - FBTYPE_SHIFT_TIME : 0);
}
void FBEncode::addFloat(int key, float value) {
    Begin(FBTYPE_FLOAT, key);
    PutRaw(value);
}
void FBEncode::addDouble(int key, double value) {
    Begin(FBTYPE_DOUBLE, key);
    PutRaw(value);
}
void FBEncode::addString(int key, std::string_view text) {
    Begin(FBTYPE_STRING_UTF8, key);
    Put(text);
}
void FBEncode::addBinary(int key, std::string_view bytes) {
    Begin(FBTYPE_BINARY, key);
    Put(bytes);
}

void FBEncode::addFBEncodeable(int key, const FBEncodeable& object) {
    Begin(FBTYPE_OBJECT_START, key);
    object.encodeTo(*this);
    buffer += static_cast<char>(FBTYPE_OBJECT_END);
}
// The other encoder's buffer is already a run of complete fields, so it is copied as it is and
// only needs closing.
void FBEncode::addFBEncode(int key, const FBEncode& other) {
    Begin(FBTYPE_OBJECT_START, key);
    buffer += other.buffer + static_cast<char>(FBTYPE_OBJECT_END);
}
// Objects in a list have no start tag or key, just an end tag each. The pointers must not be null.
void FBEncode::addArrayFBEncodeable(int key, const List<const FBEncodeable*>& objects) {
    AddList(FBTYPE_ARRAY_OBJECT, key, objects, [this](const FBEncodeable* object) {
        object->encodeTo(*this);
        buffer += static_cast<char>(FBTYPE_OBJECT_END);
    });
}
void FBEncode::addArrayFBEncode(int key, const List<FBEncode>& encoders) {
    AddList(FBTYPE_ARRAY_OBJECT, key, encoders,
            [this](const FBEncode& other) { buffer += other.buffer + static_cast<char>(FBTYPE_OBJECT_END); });
}

// One tag covers the whole list, so every element is zigzagged, whatever its sign, unlike in
// addInt.
void FBEncode::addArrayShort(int key, const List<std::int16_t>& list) {
    AddList(FBTYPE_ARRAY_SHORT, key, list,
            [this](std::int16_t value) { writeVarInt(encodeZigZag32(value)); });
}
void FBEncode::addArrayInt(int key, const List<std::int32_t>& list) {
    AddList(FBTYPE_ARRAY_INT, key, list, [this](std::int32_t value) { writeVarInt(encodeZigZag32(value)); });
}
void FBEncode::addArrayLong(int key, const List<std::int64_t>& list) {
    AddList(FBTYPE_ARRAY_LONG, key, list,
            [this](std::int64_t value) { writeVarLong(encodeZigZag64(value)); });
}
void FBEncode::addArrayFloat(int key, const List<float>& list) {
    AddList(FBTYPE_ARRAY_FLOAT, key, list, [this](float value) { PutRaw(value); });
}
void FBEncode::addArrayDouble(int key, const List<double>& list) {
    AddList(FBTYPE_ARRAY_DOUBLE, key, list, [this](double value) { PutRaw(value); });
}
void FBEncode::addArrayString(int key, const List<std::string>& list) {
    AddList(FBTYPE_ARRAY_STRING_UTF8, key, list, [this](const std::string& text) { Put(text); });
}
void FBEncode::addArrayBinary(int key, const List<FBBinary>& list) {
    AddList(FBTYPE_ARRAY_BINARY, key, list, [this](const FBBinary& binary) { Put(binary.bytes); });
}

std::string FBEncodeable::toByteArray() const {
    FBEncode encoder;
    encodeTo(encoder);
    return encoder.toByteArray();
}

// ---- Reading

// Every read checks that the bytes are there, and no list is made longer than they can fill.
class FBDecode::Reader {
public:
    explicit Reader(std::string_view bytes) : rest(bytes) {}

    bool IsAtEnd() const { return rest.empty(); }
    std::string_view Take(std::size_t count) {
        // Checked before anything is consumed; the reads below rely on this for running out of
        // bytes.
        if (count > rest.size()) throw engine::Error("the data ends within a value");
        const std::string_view bytes = rest.substr(0, count);
        rest.remove_prefix(count);
        return bytes;
    }
    int Byte() { return static_cast<unsigned char>(Take(1)[0]); }

    // Reverses writeVarLong: 0xAC 0x02 gives 44 + (2 << 7) = 300. It fails when the last byte
    // allowed still announces another.
    std::uint64_t VarInt(int most, const char* fault) {
        std::uint64_t value = 0;
        for (int i = 0; i < most; ++i) {
            const int byte = Byte();
            value |= static_cast<std::uint64_t>(byte & 0x7F) << 7 * i;
            if (byte < 0x80) return value;
        }
        throw engine::Error(fault);
    }
    // Five bytes carry 35 bits and ten carry 70, enough for 32 and 64; the casts drop the surplus.
    std::int32_t Int() { return static_cast<std::int32_t>(VarInt(5, "Malformed VarInt")); }
    std::int64_t Long() { return static_cast<std::int64_t>(VarInt(10, "Malformed VarLong")); }
    std::int32_t SignedInt() {
        const auto value = static_cast<std::uint32_t>(Int());
        // Undoes the zigzag: 3 is odd, so 1 is flipped by all ones into -2.
        return static_cast<std::int32_t>(value >> 1 ^ (0 - (value & 1)));
    }
    std::int64_t SignedLong() {
        const auto value = static_cast<std::uint64_t>(Long());
        return static_cast<std::int64_t>(value >> 1 ^ (0 - (value & 1)));
    }

    template <class Number>
    Number Raw() {
        Number value;
        // Copied rather than cast, as the value may lie at any address in the data.
        std::memcpy(&value, Take(sizeof value).data(), sizeof value);
        return value;
    }
    std::string Text() { return engine::ToUtf8(engine::ToCodePoints(Take(Length()))); }
    FBBinary Binary() { return {std::string(Take(std::min(Length(), rest.size())))}; }

    template <class ReadElement>
    Value ListOf(std::size_t leastSize, ReadElement&& read) {
        const std::size_t count = Length();
        // An empty list is stored as no value: containsKey finds the key, but getArray returns
        // null.
        if (count == 0) return {};
        // leastSize is the fewest bytes an element can take. A count of 100 floats with 40 bytes
        // left fails here, as 100 > 40 / 4, before any memory is reserved. Dividing avoids the
        // overflow that a product could have.
        if (count > rest.size() / leastSize) throw engine::Error("the data ends within a list");
        std::vector<std::decay_t<decltype(read())>> list;
        list.reserve(count);
        while (list.size() < count) list.push_back(read());
        return list;
    }

private:
    // A negative length counts as 0.
    std::size_t Length() { return static_cast<std::size_t>(std::max(Int(), 0)); }

    // A view, so the caller's bytes must outlive the reader.
    std::string_view rest;
};

// The map is not emptied first. Before a decoder is used again, call Clear, or a key it still
// holds counts as being there twice.
bool FBDecode::decode(std::string_view bytes) {
    try {
        Reader reader(bytes);
        ReadRecord(reader, 0);
        return true;
    } catch (const engine::Error& error) {
        engine::log::Warning(std::string("The record is damaged: ") + error.what());
        return false;
    }
}

void FBDecode::ReadRecord(Reader& reader, int depth) {
    // Bounds the recursion, so that data made of nothing but opening tags cannot exhaust the
    // stack. The outermost record has depth 0, and 64 levels fit inside it.
    constexpr int kDeepest = 64;
    if (depth > kDeepest) throw engine::Error("the records are nested too deeply");
    // The inner record reads from the same reader, which leaves the outer one just behind it. If
    // it fails, it never reaches the outer map and is lost whole.
    const auto record = [&] {
        const Record inner = std::make_shared<FBDecode>();
        inner->ReadRecord(reader, depth + 1);
        return inner;
    };
    const auto read = [&](FBType type) -> Value {
        switch (type) {
            case FBTYPE_BOOLEAN_TRUE:
                return true;
            case FBTYPE_BOOLEAN_FALSE:
                return false;
            case FBTYPE_UINT32:
                return reader.Int();
            case FBTYPE_SINT32:
                return reader.SignedInt();
            case FBTYPE_UINT64:
                return reader.Long();
            case FBTYPE_SINT64:
                return reader.SignedLong();
            case FBTYPE_FLOAT:
                return reader.Raw<float>();
            case FBTYPE_DOUBLE:
                return reader.Raw<double>();
            case FBTYPE_STRING_UTF8:
                return reader.Text();
            case FBTYPE_BINARY:
                if (FBBinary binary = reader.Binary(); !binary.bytes.empty()) return binary;
                return {};
            case FBTYPE_ARRAY_SHORT:
                return reader.ListOf(1, [&] { return static_cast<std::int16_t>(reader.SignedInt()); });
            case FBTYPE_ARRAY_INT:
                return reader.ListOf(1, [&] { return reader.SignedInt(); });
            case FBTYPE_ARRAY_LONG:
                return reader.ListOf(1, [&] { return reader.SignedLong(); });
            case FBTYPE_ARRAY_FLOAT:
                return reader.ListOf(4, [&] { return reader.Raw<float>(); });
            case FBTYPE_ARRAY_DOUBLE:
                return reader.ListOf(8, [&] { return reader.Raw<double>(); });
            case FBTYPE_ARRAY_STRING_UTF8:
                return reader.ListOf(1, [&] { return reader.Text(); });
            case FBTYPE_ARRAY_BINARY:
                return reader.ListOf(1, [&] { return reader.Binary(); });
            case FBTYPE_OBJECT_START:
                return record();
            case FBTYPE_ARRAY_OBJECT:
                return reader.ListOf(1, record);
            default:
                // An unknown type has no known length, so it cannot be skipped.
                throw engine::Error("there is no type " + std::to_string(engine::Index(type)));
        }
    };
    // The outermost record is written without an end tag and stops with the bytes.
    while (!reader.IsAtEnd()) {
        const auto type = static_cast<FBType>(reader.Byte());
        // Must come before the key is read, because an end tag has none.
        if (type == FBTYPE_OBJECT_END) return;
        const int key = reader.Int();
        if (!map.emplace(key, read(type)).second)
            throw engine::Error("the key " + std::to_string(key) + " is there twice");
    }
}

// Accepts either integer width or a double. As -1 may also be a stored value, containsKey is
// needed to tell it from a missing one.
std::int64_t FBDecode::getLong(int key) const {
    if (const auto* value = Find<std::int64_t>(key)) return *value;
    if (const auto* value = Find<std::int32_t>(key)) return *value;
    const auto* value = Find<double>(key);
    return value ? engine::ToInt<std::int64_t>(*value) : -1;
}

// A 32-bit number is not taken for a time and gives -1, since addUnixTime writes 64-bit ones. A
// stored 60 gives 1388541660.
std::int64_t FBDecode::getUnixTime(int key) const {
    const bool isTime = Find<std::int64_t>(key) || Find<double>(key);
    const std::int64_t time = isTime ? getLong(key) : -1;
    return isTime && time != 0 ? time + FBTYPE_SHIFT_TIME : time;
}

// The pointer leads into the map and lasts only until Clear or the end of the decoder; the same
// holds for getFBDecode.
const std::string* FBDecode::getBinary(int key) const {
    const auto* binary = Find<FBBinary>(key);
    return binary ? &binary->bytes : nullptr;
}
const FBDecode* FBDecode::getFBDecode(int key) const {
    const auto* record = Find<Record>(key);
    return record ? record->get() : nullptr;
}

// Returns a copy, because reals have to be converted one by one. A list of 32-bit numbers gives
// nothing.
std::optional<std::vector<std::int64_t>> FBDecode::getArrayLong(int key) const {
    if (const auto* list = getArray<std::int64_t>(key)) return *list;
    const auto* reals = getArray<double>(key);
    if (!reals) return std::nullopt;
    List<std::int64_t> list;
    for (const double value : *reals) list.push_back(engine::ToInt<std::int64_t>(value));
    return list;
}

FBEncodeable* FBDecode::getFBEncodeable(int key, FBEncodeable& object) const {
    const FBDecode* record = getFBDecode(key);
    if (!record) return nullptr;
    object.decodeFrom(*record);
    return &object;
}

// An empty list was stored as no value, so it returns false too. Records beyond the number of
// objects are ignored.
bool FBDecode::getArrayFBEncodeable(int key, const List<FBEncodeable*>& objects) const {
    const auto* records = getArray<Record>(key);
    if (!records) return false;
    for (std::size_t i = 0; i < std::min(records->size(), objects.size()); ++i)
        objects[i]->decodeFrom(*(*records)[i]);
    return true;
}

FBEncodeable* FBEncodeable::decodeFrom(std::string_view bytes, FBEncodeable& object) {
    FBDecode decoder;
    // The object is left untouched by damaged data, even where some fields could be read.
    if (!decoder.decode(bytes)) return nullptr;
    object.decodeFrom(decoder);
    return &object;
}

}  // namespace Orvale
