#pragma once

#include "unused/ui/framework/util.h"

namespace PimLibs {

// A text file with a table for the framework's configuration. Its cells stand between tabs:
//     // any comment
//     Weapons  2.1.0               or "Child" and the table that it belongs to
//     Id       Damage              the fields that the columns fill
//     int|key  float
//     pistol   2.5
// A name that ends in "__B.txt" makes it the variant B.
class CvsQuery {
public:
    struct Header {
        std::string Name, Type, Extra;
    };

    explicit CvsQuery(std::string path);  // reads all but the rows

    const std::string& Asset() const { return asset; }
    const std::string& Name() const { return name; }
    std::int64_t Version() const { return version; }
    bool IsValid() const { return isValid; }
    bool IsChild() const { return isChild; }
    const std::string& Parent() const { return parent; }
    const std::string& Variant() const { return variant; }
    const std::vector<Header>& Headers() const { return headers; }
    int StartLine() const { return startLine; }
    const std::vector<std::vector<std::string>>& Rows();  // the first of each key

    template <class T>
    std::vector<T> DeserializeRows() {
        std::vector<T> records;
        for (const std::vector<std::string>& row : Rows()) records.push_back(DeserializeRow<T>(row));
        return records;
    }
    template <class T>
    T DeserializeRow(const std::vector<std::string>& cells) const {
        T record;
        Fill(&record, T::DescribedType(), cells);
        return record;
    }

    static bool Assert(bool condition, std::string_view text);  // logs the text when the condition is true

private:
    std::vector<std::string> Lines() const;
    void ReadHeader();
    void Fill(void* record, const engine::TypeInfo& type, const std::vector<std::string>& cells) const;

    std::string asset, name, parent, variant;
    std::int64_t version = 1'000'000;
    bool isValid = false, isChild = false;
    std::vector<Header> headers;
    int startLine = 0;
    std::optional<std::vector<std::vector<std::string>>> rows;
};

}  // namespace PimLibs
