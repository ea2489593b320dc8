#pragma once
#include "engine/classes/class_info.h"
#include "engine/formats/tokens.h"

#include <memory>
#include <string_view>
#include <vector>

namespace engine {

// An element of an XML document, for data files. (Layouts and scenes have a reader of their own.) Copies are cheap;
// each keeps the whole document. What isn't there reads as nothing: an empty text, 0, false, an element without parts.
// What is there but doesn't fit throws FormatError.
class XmlElement {
public:
    XmlElement() = default;
    // The outermost element. Broken XML throws FormatError with line and reason.
    static XmlElement Parse(std::string_view xml);

    explicit operator bool() const { return node != nullptr; }
    std::string_view Name() const;
    std::string_view Text() const; // right inside the element

    bool Has(std::string_view attribute) const;
    std::string_view Get(std::string_view attribute) const;
    int Int(std::string_view attribute) const;
    float Float(std::string_view attribute) const;
    bool Bool(std::string_view attribute) const; // true or false in any case, 1 or 0

    // Directly below, in their order; all of them or those of one name.
    std::vector<XmlElement> Children(std::string_view name = {}) const;
    XmlElement Child(std::string_view name) const;
    // At any depth, in the order of the document.
    std::vector<XmlElement> FindAll(std::string_view name) const;

    // Attributes and elements into the record's fields of the same key, or name where a field has no key; others are
    // passed over. A list takes one element for each item, or with a key like "rewards/reward" the items inside of one.
    template <class T> void Fill(T& record) const { Fill(ClassOf<T>(), &record); }
    void Fill(const Class& itsClass, void* whole) const;

    std::string Where() const; // "line 12"
    [[noreturn]] void Fail(const std::string& reason) const;

private:
    struct Document;
    XmlElement(std::shared_ptr<const Document> d, void* n) : document(std::move(d)), node(n) {}
    void FillValue(const Type& type, void* value) const;
    void FillField(const Class::Found& field, std::string_view item) const;

    std::shared_ptr<const Document> document;
    void* node = nullptr;
};

} // namespace engine
