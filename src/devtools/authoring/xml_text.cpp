#include "devtools/authoring/xml_text.h"

#include "engine/text/pieces.h"

#include <pugixml.hpp>

struct XmlTree {
    pugi::xml_document document;
};

XmlText::XmlText(std::string t, std::string k) : text(std::move(t)), key(std::move(k)) { Parse(); }

void XmlText::Parse() {
    const auto read = std::make_shared<XmlTree>();
    tree = read->document.load_buffer(text.data(), text.size()) ? read : nullptr;
}

static std::string_view KnownAs(const pugi::xml_node& element, const std::string& key) {
    return element.attribute(key.c_str()).as_string(element.name());
}

static pugi::xml_node ElementAt(const XmlTree* tree, std::string_view path, const std::string& key) {
    pugi::xml_node element = tree ? tree->document.document_element() : pugi::xml_node();
    while (element && !path.empty()) {
        const std::string_view name = engine::TakeUntil(path, '/');
        element = element.find_child([&](const pugi::xml_node& child) {
            return child.type() == pugi::node_element && KnownAs(child, key) == name;
        });
    }
    return element;
}

XmlText::Part XmlText::TagOf(const std::string& path) const {
    const pugi::xml_node element = ElementAt(tree.get(), path, key);
    if (!element) return {};
    const size_t start = size_t(element.offset_debug());
    bool isQuoted = false;
    size_t end = start;
    for (; end < text.size() && (isQuoted || text[end] != '>'); ++end) isQuoted ^= text[end] == '"';
    return {start, end - start};
}

XmlText::Part XmlText::ValueIn(const Part& tag, std::string_view attribute) const {
    const std::string_view inside = std::string_view(text).substr(tag.start, tag.length);
    const std::string start = std::string(attribute) + "=\"";
    for (size_t at = 0; (at = inside.find(start, at + 1)) != inside.npos;)
        if (static_cast<unsigned char>(inside[at - 1]) <= ' ') {
            const size_t value = at + start.size();
            return {tag.start + value, inside.find('"', value) - value};
        }
    return {};
}

std::optional<std::string> XmlText::Get(const std::string& path, std::string_view attribute) const {
    const Part tag = TagOf(path);
    if (tag.start == text.npos) return {};
    const Part value = ValueIn(tag, attribute);
    return value.start == text.npos ? std::string() : text.substr(value.start, value.length);
}

bool XmlText::Set(const std::string& path, std::string_view attribute, std::string_view value) {
    const Part tag = TagOf(path);
    if (tag.start == text.npos) return false;
    std::string written;
    for (const char c : value) written += c == '&' ? "&amp;" : c == '"' ? "&quot;" : c == '<' ? "&lt;" : std::string(1, c);
    if (const Part old = ValueIn(tag, attribute); old.start != text.npos) {
        text.replace(old.start, old.length, written);
    } else {
        const size_t end = tag.start + tag.length - (text[tag.start + tag.length - 1] == '/');
        text.insert(end, " " + std::string(attribute) + "=\"" + written + "\"");
    }
    Parse();
    return true;
}

std::string XmlText::NextTo(const std::string& path) const {
    pugi::xml_node next = ElementAt(tree.get(), path, key).next_sibling();
    while (next && next.type() != pugi::node_element) next = next.next_sibling();
    return std::string(next ? KnownAs(next, key) : "");
}
