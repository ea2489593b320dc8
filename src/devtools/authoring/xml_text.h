#pragma once
#include <memory>
#include <optional>
#include <string>
#include <string_view>

// The text of an XML file whose author wants to find it as it was: only one attribute at a time changes in it.
class XmlText {
public:
    // `key`: the attribute by which its elements are known; those without it go by their tag.
    XmlText(std::string text, std::string key);
    const std::string& Text() const { return text; }

    // Of the element "garden/houses/well"; empty when it has no such attribute, none when there is no such element.
    std::optional<std::string> Get(const std::string& path, std::string_view attribute) const;
    bool Set(const std::string& path, std::string_view attribute, std::string_view value);
    // What the one after it is known by, or empty.
    std::string NextTo(const std::string& path) const;

private:
    struct Part {
        size_t start = std::string::npos, length = 0;
    };
    // From its name to its ">"; npos when there is none.
    Part TagOf(const std::string& path) const;
    Part ValueIn(const Part& tag, std::string_view attribute) const;
    void Parse();
    std::string text, key;
    std::shared_ptr<const struct XmlTree> tree; // none while the text is broken
};
