#include "core/util/parsing.h"

#include "engine/core/error.h"

namespace Orvale {

std::optional<engine::Value> DUtil::JsonIn(std::string_view text) {
    try {
        return engine::Value::ParseJson(text);
    } catch (const engine::Error&) {
        return std::nullopt;
    }
}

std::string DUtil::AntiSpace(std::string_view text) {
    std::string result(text);
    std::erase_if(result, [](char sign) {
        return std::string_view(" \t\n\r\f\v").find(sign) != std::string_view::npos;
    });
    return result;
}

std::array<std::uint8_t, 4> DUtil::IntToBytes(int value) {
    const auto bits = static_cast<std::uint32_t>(value);
    const auto byte = [bits](int shift) { return static_cast<std::uint8_t>(bits >> shift); };
    return {byte(24), byte(16), byte(8), byte(0)};
}

float DUtil::FloatParse(std::string_view text) {
    const auto number = engine::ParseReal<float>(text);
    if (!number) throw engine::Error(engine::Format("\"{0}\" is not a number", text));
    return *number;
}

}  // namespace Orvale
