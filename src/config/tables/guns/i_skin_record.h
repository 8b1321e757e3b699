#pragma once

#include <cstdint>
#include <string>

namespace Orvale {

// What rows of gun skins and of drone skins have in common.
class ISkinRecord {
public:
    virtual ~ISkinRecord() = default;
    virtual std::uint16_t IndexInShop() const = 0;
    virtual int Index() const = 0;
    virtual int NameID() const = 0;
    virtual const std::string& PicName() const = 0;
    virtual int HintID() const = 0;
    virtual const std::string& DetailID() const = 0;
    virtual std::uint16_t NumOfPart() const = 0;
};

}  // namespace Orvale
