/*
 * Reads and edits XML as plain text, so that what an edit doesn't touch stays as it was, character
 * for character. A parsed tree answers questions about elements and tells where the name of one
 * begins in the text; the edit itself is made in the string at that offset. Every edit ends with a
 * new parse, because the old offsets don't fit the changed text. Without a tree no element is
 * found, so edits answer false and leave the text alone.
 */
#include "devtools/authoring/xml_text.h"

#include "engine/text/pieces.h"

#include <algorithm>
#include <pugixml.hpp>

// The header knows this type by name only, which keeps pugixml out of whatever includes it.
struct XmlTree {
    pugi::xml_document document;
};

XmlText::XmlText(std::string t, std::string k) : text(std::move(t)), key(std::move(k)) { Parse(); }

// Each parse makes a new tree. Copies of an XmlText share theirs through the pointer, so loading
// into the old one would leave a copy with offsets that don't fit its own text.
void XmlText::Parse() {
    const auto read = std::make_shared<XmlTree>();
    tree = read->document.load_buffer(text.data(), text.size()) ? read : nullptr;
}

// The view points into the tree and must not be used after that tree is gone.
static std::string_view KnownAs(const pugi::xml_node& element, const std::string& key) {
    return element.attribute(key.c_str()).as_string(element.name());
}

// The root isn't named in a path: an empty path is the root itself, and the first name is looked
// for among its children. Of several siblings with one name the first is taken. A missing step or
// tree gives a null node, which pugixml answers for with empty values; the callers rely on that.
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
    // For an element pugixml's offset is that of its name, one past the "<".
    const size_t start = size_t(element.offset_debug());
    return {start, EndOfTag(start) - start};
}

// A ">" may stand inside a quoted value, so quotes are counted on the way: in a="x>y"> the second
// one is the end. Answers the size of the text when there is none.
size_t XmlText::EndOfTag(size_t at) const {
    for (bool isQuoted = false; at < text.size() && (isQuoted || text[at] != '>'); ++at) isQuoted ^= text[at] == '"';
    return at;
}

// Goes from tag to tag and counts depth: an opening one adds 1, a closing one takes 1 away, a
// self-closed one adds nothing. For an element that holds one self-closed child the depth goes 1,
// 1, 0, and the part ends there.
XmlText::Part XmlText::Whole(size_t name) const {
    int depth = 0;
    for (size_t at = name - 1; at < text.size(); at = text.find('<', at)) {
        // Tags inside a comment must not count, so the search goes on from its end.
        if (text.compare(at, 4, "<!--") == 0) {
            at = text.find("-->", at);
            continue;
        }
        const size_t end = EndOfTag(at);
        depth += text[at + 1] == '/' ? -1 : text[end - 1] != '/';
        at = end + 1;
        if (depth == 0) return {name - 1, at - (name - 1)};
    }
    return {name - 1, text.size() - (name - 1)};
}

XmlText::Part XmlText::ValueIn(const Part& tag, std::string_view attribute) const {
    const std::string_view inside = std::string_view(text).substr(tag.start, tag.length);
    const std::string start = std::string(attribute) + "=\"";
    // Beginning at 1 leaves a character before each find to look at. That one must be blank, or a
    // search for "name" would stop in "surname".
    for (size_t at = 0; (at = inside.find(start, at + 1)) != inside.npos;)
        if (static_cast<unsigned char>(inside[at - 1]) <= ' ') {
            const size_t value = at + start.size();
            return {tag.start + value, inside.find('"', value) - value};
        }
    return {};
}

// The value comes as the file has it, with entities such as &amp; left as written.
std::optional<std::string> XmlText::Get(const std::string& path, std::string_view attribute) const {
    const Part tag = TagOf(path);
    if (tag.start == text.npos) return {};
    const Part value = ValueIn(tag, attribute);
    return value.start == text.npos ? std::string() : text.substr(value.start, value.length);
}

// Setting the key attribute renames the element in paths, so later calls need the new name.
bool XmlText::Set(const std::string& path, std::string_view attribute, std::string_view value) {
    const Part tag = TagOf(path);
    if (tag.start == text.npos) return false;
    const std::string written = Escaped(value);
    if (const Part old = ValueIn(tag, attribute); old.start != text.npos) {
        text.replace(old.start, old.length, written);
    } else {
        // The part of a self-closed tag ends with its slash, and the attribute goes before that.
        // For "well/" at 1 the end is 1 + 5 - 1 = 5, right behind the name.
        const size_t end = tag.start + tag.length - (text[tag.start + tag.length - 1] == '/');
        text.insert(end, " " + std::string(attribute) + "=\"" + written + "\"");
    }
    Parse();
    return true;
}

// A bare quote would end the value for EndOfTag() and ValueIn(), and XML allows neither "<" nor a
// bare "&" in one. A ">" may stay.
std::string XmlText::Escaped(std::string_view value) {
    std::string written;
    for (const char c : value)
        written += c == '&' ? "&amp;" : c == '"' ? "&quot;" : c == '<' ? "&lt;" : std::string(1, c);
    return written;
}

std::string XmlText::NextTo(const std::string& path) const {
    pugi::xml_node next = ElementAt(tree.get(), path, key).next_sibling();
    while (next && next.type() != pugi::node_element) next = next.next_sibling();
    return std::string(next ? KnownAs(next, key) : "");
}

// Counts among siblings only. Above 1, the path reaches just the first of them; a path that finds
// nothing gives 0.
int XmlText::Count(const std::string& path) const {
    const pugi::xml_node element = ElementAt(tree.get(), path, key);
    int count = 0;
    for (const pugi::xml_node& other : element.parent())
        count += other.type() == pugi::node_element && KnownAs(other, key) == KnownAs(element, key);
    return count;
}

std::string XmlText::Tag(const std::string& path) const { return ElementAt(tree.get(), path, key).name(); }

std::vector<std::string> XmlText::Attributes(const std::string& path) const {
    std::vector<std::string> names;
    for (const pugi::xml_attribute& each : ElementAt(tree.get(), path, key).attributes())
        names.emplace_back(each.name());
    return names;
}

// ---- More than one attribute

bool XmlText::Remove(const std::string& path, std::string_view attribute) {
    const Part tag = TagOf(path), value = tag.start == text.npos ? tag : ValueIn(tag, attribute);
    if (value.start == text.npos) return false;
    // Steps back over the quote, the "=" and the name, then over the blanks before it, so that no
    // gap stays. With a one-letter attribute whose value is at 12, the name is at 12 - 2 - 1 = 9,
    // and after a single blank the cut begins at 8.
    const size_t name = value.start - 2 - attribute.size(), before = text.find_last_not_of(" \t\r\n", name - 1) + 1;
    text.erase(before, value.start + value.length + 1 - before);
    Parse();
    return true;
}

bool XmlText::Remove(const std::string& path) {
    const Part tag = TagOf(path);
    if (tag.start == text.npos) return false;
    const Part whole = Whole(tag.start);
    size_t start = whole.start, end = start + whole.length;
    const size_t before = text.find_last_not_of(" \t", start - 1);
    // The line goes too when the element has it to itself; otherwise its neighbours on that line
    // keep their place.
    if (before != text.npos && text[before] == '\n' && text.compare(end, 1, "\n") == 0) {
        start = before + 1;
        ++end;
    }
    text.erase(start, end - start);
    Parse();
    return true;
}

bool XmlText::SetTag(const std::string& path, const std::string& tag) {
    const Part old = TagOf(path);
    if (old.start == text.npos) return false;
    const std::string name = Tag(path);
    if (const Part whole = Whole(old.start); text[old.start + old.length - 1] != '/')
        text.replace(text.rfind("</", whole.start + whole.length) + 2, name.size(), tag);
    // The opening name comes last, since a tag of another length moves everything behind it.
    text.replace(old.start, name.size(), tag);
    Parse();
    return true;
}

bool XmlText::Add(const std::string& path, const std::string& element) {
    const Part tag = TagOf(path);
    if (tag.start == text.npos) return false;
    const size_t line = text.rfind('\n', tag.start) + 1;
    // Leading blanks are counted and written as spaces, a tab as one. The new lines get four more:
    // below a parent at 4 they begin at 8.
    const std::string indent(text.find_first_not_of(" \t", line) - line, ' ');
    std::string lines;
    for (std::string_view rest = element; !rest.empty();)
        lines += indent + "    " + std::string(engine::TakeUntil(rest, '\n')) + "\n";
    if (const size_t end = tag.start + tag.length; text[end - 1] == '/') {
        // Two characters, the slash and the ">", make way for an open tag, the new lines and a
        // closing tag.
        text.replace(end - 1, 2, ">\n" + lines + indent + "</" + Tag(path) + ">");
    } else {
        const Part whole = Whole(tag.start);
        const size_t close = text.rfind("</", whole.start + whole.length),
                     before = text.find_last_not_of(" \t", close - 1);
        if (text[before] == '\n')
            text.insert(before + 1, lines);
        else
            text.insert(close, "\n" + lines + indent);
    }
    Parse();
    return true;
}

// Only the named children trade places; others and the comments between them stay. With a, b, c
// and the names c, a the result is c, b, a.
bool XmlText::Order(const std::string& path, const std::vector<std::string>& names) {
    const pugi::xml_node parent = ElementAt(tree.get(), path, key);
    if (!parent) return false;
    std::vector<Part> places; // where the named children stand now, from the first one on
    std::vector<std::pair<size_t, std::string>> wanted;
    for (const pugi::xml_node& child : parent) {
        if (child.type() != pugi::node_element) continue;
        const auto name = std::ranges::find(names, KnownAs(child, key));
        if (name == names.end()) continue;
        places.push_back(Whole(size_t(child.offset_debug())));
        wanted.emplace_back(name - names.begin(), text.substr(places.back().start, places.back().length));
    }
    // Stable, so that children sharing a name keep their order among themselves.
    std::ranges::stable_sort(wanted, {}, &std::pair<size_t, std::string>::first);
    // From the last place to the first: the pieces differ in length, and a replacement moves only
    // what lies behind it.
    for (size_t i = places.size(); i-- > 0;) text.replace(places[i].start, places[i].length, wanted[i].second);
    Parse();
    return true;
}
