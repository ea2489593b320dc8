#include "engine/classes/class_info.h"
#include "engine/text/pieces.h"

#include <charconv>
#include <limits>

namespace engine {
namespace {

template <class N> bool ParseNumber(std::string_view text, N& number) {
    text = Trim(text);
    if (!text.empty() && text.front() == '+') text.remove_prefix(1);
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size();
}

std::string PrintNumber(double number) {
    char text[32];
    // The fewest digits that lead back to the same value.
    const float single = float(number);
    const auto printed = single == number ? std::to_chars(text, text + sizeof text, single)
                                          : std::to_chars(text, text + sizeof text, number);
    return {text, printed.ptr};
}

bool EqualIgnoringCase(std::string_view a, std::string_view b) {
    auto lower = [](char c) { return c >= 'A' && c <= 'Z' ? char(c + 32) : c; };
    return std::equal(a.begin(), a.end(), b.begin(), b.end(), [&](char x, char y) { return lower(x) == lower(y); });
}

// "1, 2.5" into as many floats as there is room for; false when there are fewer than `least` or more.
bool ParseFloats(std::string_view text, float* into, size_t least, size_t most) {
    size_t count = 0;
    float parsed[4];
    while (count < most) {
        const size_t comma = text.find(',');
        if (!ParseNumber(text.substr(0, comma), parsed[count])) return false;
        ++count;
        if (comma == std::string_view::npos) {
            if (count < least) return false;
            std::copy_n(parsed, count, into);
            return true;
        }
        text.remove_prefix(comma + 1);
    }
    return false;
}

std::string PrintFloats(std::initializer_list<float> numbers) {
    std::string text;
    for (float n : numbers) text += (text.empty() ? "" : ",") + PrintNumber(n);
    return text;
}

bool ParseColor(Color& color, std::string_view text) {
    text = Trim(text);
    if (text.empty() || text.front() != '#') return ParseFloats(text, &color.r, 3, 4);
    text.remove_prefix(1);
    uint32_t value = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value, 16);
    if (error != std::errc() || end != text.data() + text.size()) return false;
    if (text.size() == 6)
        color = Color::Hex(value);
    else if (text.size() == 8)
        color = Color::Hex(value >> 8, float(value & 255) / 255);
    else
        return false;
    return true;
}

std::string PrintColor(const Color& color) {
    static const char digits[] = "0123456789abcdef";
    std::string text = "#";
    const uint32_t packed = color.Packed();
    for (int i = 0; i < 4; ++i) {
        const uint32_t byte = packed >> i * 8 & 255;
        text += {digits[byte >> 4], digits[byte & 15]};
    }
    return text;
}

} // namespace

void Describe(ClassInfo<Vector2>& c) {
    FIELDS(c, x, y);
    // One number serves for both: scale="2".
    c.Text(
        [](Vector2& v, std::string_view text) {
            if (!ParseFloats(text, &v.x, 1, 2)) return false;
            if (text.find(',') == std::string_view::npos) v.y = v.x;
            return true;
        },
        [](const Vector2& v) {
            return PrintFloats({v.x, v.y});
        });
}

void Describe(ClassInfo<Vector3>& c) {
    FIELDS(c, x, y, z);
    c.Text([](Vector3& v, std::string_view text) { return ParseFloats(text, &v.x, 2, 3); },
           [](const Vector3& v) {
               return PrintFloats({v.x, v.y, v.z});
           });
}

void Describe(ClassInfo<Rect>& c) {
    FIELDS(c, x, y, width, height);
    c.Text([](Rect& r, std::string_view text) { return ParseFloats(text, &r.x, 4, 4); },
           [](const Rect& r) {
               return PrintFloats({r.x, r.y, r.width, r.height});
           });
}

void Describe(ClassInfo<Color>& c) {
    FIELDS(c, r, g, b, a);
    c.Text(ParseColor, PrintColor);
}

const std::string* EnumTable::NameOf(int64_t value) const {
    for (const auto& [name, itsValue] : entries)
        if (itsValue == value) return &name;
    return nullptr;
}

std::optional<int64_t> EnumTable::ValueOf(std::string_view name, bool ignoreCase) const {
    for (const auto& [itsName, value] : entries)
        if (itsName == name || (ignoreCase && EqualIgnoringCase(itsName, name))) return value;
    return {};
}

Value::Value(const Type& t) : type(t) {
    data = type.size <= sizeof small ? static_cast<void*>(small) : ::operator new(type.size);
    type.construct(data);
}

Value::~Value() {
    type.destroy(data);
    if (data != small) ::operator delete(data);
}

int64_t ReadWhole(const Type& type, const void* value) {
    switch (type.kind) {
    case Kind::Float:
        return int64_t(*static_cast<const float*>(value));
    case Kind::Double:
        return int64_t(*static_cast<const double*>(value));
    default:
        break;
    }
    switch (type.size) {
    case 1:
        return *static_cast<const uint8_t*>(value);
    case 2:
        return *static_cast<const int16_t*>(value);
    case 4:
        return *static_cast<const int32_t*>(value);
    default:
        return *static_cast<const int64_t*>(value);
    }
}

double ReadNumber(const Type& type, const void* value) {
    if (type.kind == Kind::Float) return *static_cast<const float*>(value);
    if (type.kind == Kind::Double) return *static_cast<const double*>(value);
    return double(ReadWhole(type, value));
}

void WriteWhole(const Type& type, void* value, int64_t whole) {
    auto store = [&]<class N>(N) {
        *static_cast<N*>(value) =
            N(std::clamp<int64_t>(whole, std::numeric_limits<N>::min(), std::numeric_limits<N>::max()));
    };
    switch (type.kind) {
    case Kind::Bool:
        *static_cast<bool*>(value) = whole != 0;
        return;
    case Kind::Float:
        *static_cast<float*>(value) = float(whole);
        return;
    case Kind::Double:
        *static_cast<double*>(value) = double(whole);
        return;
    default:
        break;
    }
    switch (type.size) {
    case 1:
        store(uint8_t());
        break;
    case 2:
        store(int16_t());
        break;
    case 4:
        store(int32_t());
        break;
    default:
        store(int64_t());
        break;
    }
}

void WriteNumber(const Type& type, void* value, double number) {
    if (type.kind == Kind::Float)
        *static_cast<float*>(value) = float(number);
    else if (type.kind == Kind::Double)
        *static_cast<double*>(value) = number;
    else if (number >= 9.2e18)
        WriteWhole(type, value, std::numeric_limits<int64_t>::max());
    else if (number <= -9.2e18)
        WriteWhole(type, value, std::numeric_limits<int64_t>::min());
    else
        WriteWhole(type, value, number == number ? int64_t(number) : 0);
}

bool ParseValue(const Type& type, void* value, std::string_view text) {
    switch (type.kind) {
    case Kind::Text:
        *static_cast<std::string*>(value) = text;
        return true;
    case Kind::Bool:
        text = Trim(text);
        if (!EqualIgnoringCase(text, "true") && !EqualIgnoringCase(text, "false")) return false;
        *static_cast<bool*>(value) = text.size() == 4;
        return true;
    case Kind::Float:
    case Kind::Double: {
        double number;
        if (!ParseNumber(text, number)) return false;
        WriteNumber(type, value, number);
        return true;
    }
    case Kind::Enum:
        if (type.names) {
            int64_t all = 0;
            for (std::string_view rest = text;;) {
                const size_t bar = rest.find('|');
                const auto one = type.names().ValueOf(Trim(rest.substr(0, bar)));
                if (!one) break;
                all |= *one;
                if (bar == std::string_view::npos) {
                    WriteWhole(type, value, all);
                    return true;
                }
                rest.remove_prefix(bar + 1);
            }
        }
        [[fallthrough]];
    case Kind::Byte:
    case Kind::Short:
    case Kind::Int:
    case Kind::Long: {
        int64_t whole;
        if (!ParseNumber(text, whole)) return false;
        WriteWhole(type, value, whole);
        return true;
    }
    case Kind::Record:
        return type.record().parse && type.record().parse(value, text);
    case Kind::Nullable: {
        Value inside(*type.item);
        if (!ParseValue(*type.item, inside.Data(), text)) return false;
        type.item->copy(type.make(value), inside.Data());
        return true;
    }
    case Kind::List: {
        Value list(type);
        while (!Trim(text).empty())
            if (!ParseValue(*type.item, type.add(list.Data()), Trim(TakeUntil(text, ';')))) return false;
        type.copy(value, list.Data());
        return true;
    }
    default:
        return false;
    }
}

std::string PrintValue(const Type& type, const void* value) {
    switch (type.kind) {
    case Kind::Text:
        return *static_cast<const std::string*>(value);
    case Kind::Bool:
        return *static_cast<const bool*>(value) ? "true" : "false";
    case Kind::Float:
    case Kind::Double:
        return PrintNumber(ReadNumber(type, value));
    case Kind::Enum:
        if (type.names)
            if (const std::string* name = type.names().NameOf(ReadWhole(type, value))) return *name;
        return std::to_string(ReadWhole(type, value));
    case Kind::Record:
        return type.record().print ? type.record().print(value) : "";
    case Kind::Nullable: {
        void* inside = type.inside(const_cast<void*>(value));
        return inside ? PrintValue(*type.item, inside) : "";
    }
    case Kind::List: {
        std::string text;
        for (size_t i = 0, n = type.count(value); i < n; ++i)
            text += (i ? ";" : "") + PrintValue(*type.item, type.at(const_cast<void*>(value), i));
        return text;
    }
    case Kind::Map:
    case Kind::Shared:
    case Kind::Ref:
        return "";
    default:
        return std::to_string(ReadWhole(type, value));
    }
}

} // namespace engine
