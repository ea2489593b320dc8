/*
 * Reads data files written in XML, either piece by piece or straight into records by means of
 * their class descriptions. Parse puts the text and the pugixml tree into one shared document, and
 * an element is a pointer into that tree which keeps the document alive. Fill looks for a field
 * for each attribute and child element, FillField decides whether it is one value or items of a
 * list, and FillValue goes down through the types, back into Fill for records. A value that
 * doesn't parse ends in Fail, which throws with a line counted in the kept text.
 */
#include "engine/formats/xml.h"

#include "engine/text/number.h"
#include "engine/text/unicode.h"

#include <pugixml.hpp>

namespace engine {
namespace {

pugi::xml_node Node(void* node) { return pugi::xml_node(static_cast<pugi::xml_node_struct*>(node)); }

std::string Line(std::string_view text, ptrdiff_t offset) {
    const auto before = text.substr(0, size_t(std::max<ptrdiff_t>(offset, 0)));
    return "line " + std::to_string(1 + std::count(before.begin(), before.end(), '\n'));
}

// The field that an attribute or element of this name fills. `item` becomes what follows a slash in its key.
Class::Found FindField(const Class& itsClass, void* whole, std::string_view name, std::string_view& item) {
    for (const Field& field : itsClass.Fields()) {
        const std::string_view key = field.key.empty() ? field.name : field.key;
        // Without a slash this is the length of the key, so the whole key is compared and `item`
        // becomes empty. "rewards/reward" is found by "rewards" and leaves "reward".
        const size_t slash = std::min(key.find('/'), key.size());
        if (key.substr(0, slash) != name) continue;
        item = key.substr(std::min(slash + 1, key.size()));
        return {&field, whole};
    }
    // The class's own fields come first, so they hide those of the same key in a base. The offset
    // moves the pointer to where the base's part lies, which the found field needs beside it.
    for (const Class::BaseLink& link : itsClass.Bases())
        if (const auto found = FindField(*link.base, static_cast<char*>(whole) + link.offset, name, item)) return found;
    return {};
}

} // namespace

struct XmlElement::Document {
    // Stays beside the tree because Line counts in it whenever Where is asked.
    std::string text;
    pugi::xml_document xml;
};

XmlElement XmlElement::Parse(std::string_view xml) {
    auto document = std::make_shared<Document>();
    document->text = xml;
    const auto result = document->xml.load_buffer(document->text.data(), document->text.size());
    if (!result) throw FormatError(Line(xml, result.offset) + ": " + result.description());
    // Has to be taken before the return, where the document is moved away.
    void* const root = document->xml.document_element().internal_object();
    return {std::move(document), root};
}

std::string_view XmlElement::Name() const { return Node(node).name(); }
std::string_view XmlElement::Text() const { return Node(node).text().get(); }

bool XmlElement::Has(std::string_view attribute) const {
    return bool(Node(node).attribute(std::string(attribute).c_str()));
}
// The text belongs to the document, so it is good for as long as some element still holds that.
std::string_view XmlElement::Get(std::string_view attribute) const {
    return Node(node).attribute(std::string(attribute).c_str()).value();
}

int XmlElement::Int(std::string_view attribute) const {
    int value = 0;
    if (Has(attribute) && !ParseNumber(Get(attribute), value)) Fail(std::string(attribute) + " isn't a whole number");
    return value;
}

float XmlElement::Float(std::string_view attribute) const {
    float value = 0;
    if (Has(attribute) && !ParseNumber(Get(attribute), value)) Fail(std::string(attribute) + " isn't a number");
    return value;
}

bool XmlElement::Bool(std::string_view attribute) const {
    const std::string_view text = Get(attribute);
    if (EqualsIgnoreCase(text, "true") || text == "1") return true;
    // A missing attribute is false, but one that is there and empty fails like any other wrong
    // word.
    if (Has(attribute) && !EqualsIgnoreCase(text, "false") && text != "0")
        Fail(std::string(attribute) + " is neither true nor false");
    return false;
}

// Text and comments between the elements are nodes as well and are left out by their type.
std::vector<XmlElement> XmlElement::Children(std::string_view name) const {
    std::vector<XmlElement> children;
    for (const pugi::xml_node child : Node(node))
        if (child.type() == pugi::node_element && (name.empty() || name == child.name()))
            children.push_back({document, child.internal_object()});
    return children;
}

XmlElement XmlElement::Child(std::string_view name) const {
    const pugi::xml_node child = Node(node).child(std::string(name).c_str());
    return child ? XmlElement(document, child.internal_object()) : XmlElement();
}

// Walks the tree without recursion: down to the first child where there is one, otherwise up until
// a node has a next sibling. Coming back to `top` ends it; `top` itself is never among the
// results.
std::vector<XmlElement> XmlElement::FindAll(std::string_view name) const {
    std::vector<XmlElement> found;
    const pugi::xml_node top = Node(node);
    for (pugi::xml_node at = top.first_child(); at;) {
        if (name == at.name()) found.push_back({document, at.internal_object()});
        if (at.first_child()) {
            at = at.first_child();
            continue;
        }
        while (at != top && !at.next_sibling()) at = at.parent();
        if (at == top) break;
        at = at.next_sibling();
    }
    return found;
}

std::string XmlElement::Where() const { return document ? Line(document->text, Node(node).offset_debug()) : "nowhere"; }

void XmlElement::Fail(const std::string& reason) const { throw FormatError(Where() + ": " + reason); }

// Attributes go first, then elements, and afterRead comes last, when the fields are filled.
// Records inside have had their own afterRead by then. If a value fails, the exception leaves the
// fields before it filled and afterRead uncalled.
void XmlElement::Fill(const Class& itsClass, void* whole) const {
    std::string_view item;
    for (const pugi::xml_attribute attribute : Node(node).attributes()) {
        const Class::Found found = FindField(itsClass, whole, attribute.name(), item);
        if (!found) continue;
        FieldValue value(*found.field, found.part);
        if (!ParseValue(*found.field->type, value.Data(), attribute.value()))
            Fail(std::string(attribute.name()) + " can't be '" + attribute.value() + "'");
        value.Store();
    }
    for (const XmlElement& child : Children())
        if (const Class::Found found = FindField(itsClass, whole, child.Name(), item)) child.FillField(found, item);
    if (itsClass.afterRead) itsClass.afterRead(whole);
}

// Elements <reward/><reward/> add two items to a list with the key "reward", one on each call.
// With "rewards/reward" a single call for <rewards> adds all the <reward> elements inside.
void XmlElement::FillField(const Class::Found& field, std::string_view item) const {
    FieldValue value(*field.field, field.part);
    const Type* type = field.field->type;
    void* list = value.Data();
    // A list that may be missing is there as soon as its element is.
    if (type->kind == Kind::Nullable && type->item->kind == Kind::List) {
        // Made only if it isn't there yet, so a second element of this name adds to the same list.
        if (!type->inside(list)) type->make(list);
        list = type->inside(list);
        type = type->item;
    }
    if (type->kind != Kind::List)
        FillValue(*type, list);
    else if (item.empty())
        FillValue(*type->item, type->add(list));
    else
        for (const XmlElement& child : Children(item)) child.FillValue(*type->item, type->add(list));
    value.Store();
}

void XmlElement::FillValue(const Type& type, void* value) const {
    switch (type.kind) {
    case Kind::Record:
        return Fill(type.record(), value);
    case Kind::Nullable:
    case Kind::Shared:
        // What is made is filled as the item type if there is one, otherwise as a record. A type
        // without `make` leaves the value as it was.
        if (void* made = type.make ? type.make(value) : nullptr)
            return type.item ? FillValue(*type.item, made) : Fill(type.record(), made);
        return;
    case Kind::List:
        // A row of a table: its elements are the cells.
        for (const XmlElement& child : Children()) child.FillValue(*type.item, type.add(value));
        return;
    default:
        if (!ParseValue(type, value, Text())) Fail(std::string(Name()) + " can't be '" + std::string(Text()) + "'");
    }
}

} // namespace engine
