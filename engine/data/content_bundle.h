#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// Assets that come in one piece, found by their names.
class ContentBundle {
public:
    using Texts = std::map<std::string, std::string, std::less<>>;

    ContentBundle(std::string name, Texts texts) : name(std::move(name)), texts(std::move(texts)) {}

    // One that comes with the game: "Toys.qzobj" is the folder assets/bundles/Toys. Where a table is a folder
    // in it, each file there is a part of that table, with a header line of its own.
    static std::shared_ptr<const ContentBundle> BuiltIn(const std::string& name);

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
