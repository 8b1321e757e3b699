#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// Assets that come in one piece, found by their names.
class ContentBundle {
public:
    using Texts = std::map<std::string, std::string, std::less<>>;

    ContentBundle(std::string name, Texts texts) : name(std::move(name)), texts(std::move(texts)) {}

    const std::string& Name() const { return name; }
    bool Contains(std::string_view asset) const { return texts.contains(asset); }
    std::optional<std::string> Text(std::string_view asset) const {
        const auto text = texts.find(asset);
        return text == texts.end() ? std::nullopt : std::optional(text->second);
    }

private:
    std::string name;
    Texts texts;
};

}  // namespace engine
