#pragma once
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// The text of an XML file whose author wants to find it as it was: only what somebody asks for changes in it.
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
    int Count(const std::string& path) const; // how many have this path
    std::string Tag(const std::string& path) const;
    std::vector<std::string> Attributes(const std::string& path) const;

    // ---- More than one attribute. False when there is no such element.
    bool Remove(const std::string& path, std::string_view attribute);
    bool Remove(const std::string& path); // with its line
    bool SetTag(const std::string& path, const std::string& tag);
    bool Add(const std::string& path, const std::string& element); // as its last child, on lines of its own
    // Its children of these names change places, so that they come in this order.
    bool Order(const std::string& path, const std::vector<std::string>& names);
    static std::string Escaped(std::string_view value);

private:
    struct Part {
        size_t start = std::string::npos, length = 0;
    };
    // From its name to its ">"; npos when there is none.
    Part TagOf(const std::string& path) const;
    Part ValueIn(const Part& tag, std::string_view attribute) const;
    Part Whole(size_t name) const; // the element whose name begins there, from "<" on
    size_t EndOfTag(size_t start) const;
    void Parse();
    std::string text, key;
    std::shared_ptr<const struct XmlTree> tree; // none while the text is broken
};
