#pragma once

#include <gmpxx.h>

#include <map>
#include <span>

#include "engine/scene/asset.h"
#include "engine/text/text.h"

namespace engine {
class SceneObject;
}

namespace PimLibs {

// A whole number of any size. Data has it as a decimal text.
class SerializableBigInteger {
public:
    SerializableBigInteger(int value = 0) : value(value) {}
    SerializableBigInteger(mpz_class value) : value(std::move(value)) {}
    // Takes a sign, a decimal point and an exponent. 0 for what is no whole number, or has over 10,000
    // digits.
    static SerializableBigInteger Parse(std::string_view text);

    const mpz_class& Value() const { return value; }
    void SetValue(mpz_class next) { value = std::move(next); }
    std::string ToString() const { return value.get_str(); }

    using Number = SerializableBigInteger;
    friend Number operator+(const Number& a, const Number& b) { return mpz_class(a.value + b.value); }
    friend Number operator-(const Number& a, const Number& b) { return mpz_class(a.value - b.value); }
    friend Number operator*(const Number& a, const Number& b) { return mpz_class(a.value * b.value); }
    friend Number operator^(const Number& a, const Number& b) { return mpz_class(a.value ^ b.value); }
    friend bool operator==(const Number& a, const Number& b) { return a.value == b.value; }
    friend auto operator<=>(const Number& a, const Number& b) { return cmp(a.value, b.value) <=> 0; }

private:
    mpz_class value;
};
inline void ReadValue(SerializableBigInteger& field, const engine::Value& value) {
    field = SerializableBigInteger::Parse(value.IsText() ? value.AsText() : value.ToJson());
}
inline engine::Value WriteValue(const SerializableBigInteger& field) { return field.ToString(); }

struct Statistics {
    static int GroupingValue(int value, std::span<const int> levels);  // the highest level reached, or 0
    static int GroupWithStep(int value, int step) { return step == 0 ? 0 : value / step * step; }
};

struct Util {
    // Lists and records are copied, and so is an asset that is asked for itself; what a record refers to is
    // shared.
    template <class T>
    static T Clone(const T& source) {
        if constexpr (requires { typename T::Target; }) {
            return source ? engine::Assets::Copy(*source) : T();
        } else if constexpr (requires { typename engine::detail::ElementOf<T>::Type; }) {
            T copy = source;
            for (auto& element : copy) element = Clone(element);
            return copy;
        } else {
            return source;
        }
    }

    static bool IsInternetAvailable();
    static bool IsOnWifi();                // or on a cable
    static bool IsOnMobileNetwork();       // of a phone
    static std::int64_t GetCurrentDate();  // the ticks at which the local day began

    // Gives the materials of a downloaded object the game's own shaders, in the next frame.
    static void FixMaterialZb(engine::SceneObject* object);
    static void FixMaterial(engine::SceneObject*) {}
    static void FixSceneMaterial() {}
    static engine::SceneObject* FixObjMaterial(engine::SceneObject* object) { return object; }
};

struct DataUtil {
    static std::map<std::string, std::string> ConvertObjectToStringDictionary(
        const std::map<std::string, engine::Value>& all);

    // The value that the cell of a table means. Lists and records have their parts between "|" or ";". None
    // for what can't be read; a record keeps what was read before.
    template <class T>
    static std::optional<T> ObjectGet(std::string_view text) {
        T value{};
        const bool isRead = ReadObject(&value, engine::detail::TypeOfValue<T>(), text);
        return isRead || engine::detail::DescribedRecord<T> ? std::optional(std::move(value)) : std::nullopt;
    }
    template <class T>
    static std::vector<T> ArrayGet(std::string_view text) {
        std::vector<T> all;
        for (const std::string& part : Parts(text)) all.push_back(ObjectGet<T>(part).value_or(T{}));
        return all;
    }
    static bool ReadObject(void* field, const engine::ValueType& type, std::string_view text);

private:
    static std::vector<std::string> Parts(std::string_view text);
    static engine::Value::List ElementsIn(void* list, const engine::ValueType& type, std::string_view text);
};

}  // namespace PimLibs
