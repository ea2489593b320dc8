/*
 * Turns SVG text into pixels and keeps the costly results in a cache. ReadDrawing joins a drawing
 * with those it shows into one document, which DrawCached or DrawInked hands to Draw, where
 * librsvg paints it through cairo. Cairo paints straight into the memory of engine::Pixels, with
 * red and blue the other way round, so the two are swapped after painting and again before a PNG
 * is written. ReadIcons picks icons out of a large JSON set and makes each a document of its own.
 */
#include "picture.h"

#include "engine/formats/json.h"

#include <algorithm>
#include <cmath>
#include <librsvg/rsvg.h>

namespace pack {
namespace {

void ReplaceAll(std::string& text, const std::string& from, const std::string& to) {
    // Goes on behind the new text, because `to` may contain `from`, as it does in Take, and would
    // otherwise be found again without end.
    for (size_t at = 0; (at = text.find(from, at)) != std::string::npos; at += to.size())
        text.replace(at, from.size(), to);
}

// The blank before the name keeps "width" from matching inside "stroke-width". It is erased
// together with the attribute; a tag without the attribute stays as it is.
void CutAttribute(std::string& tag, const std::string& name) {
    const size_t start = tag.find(' ' + name + "=\"");
    if (start != std::string::npos) tag.erase(start, tag.find('"', start + name.size() + 3) + 1 - start);
}

// `number` is shared by the whole tree of drawings, so each one taken in gets another prefix: d0-,
// d1- and so on. The depth limit ends drawings that show each other in a circle.
std::string Take(const fs::path& file, const fs::path& content, int depth, int& number) {
    std::string text = ReadFile(file);
    if (text.empty() || depth > 8) Complain(file.string(), text.empty() ? "is missing" : "shows itself");
    if (text.empty() || depth > 8) return "";
    // Names inside a drawing are its own, also when several stand in one picture.
    if (depth > 0) {
        const std::string own = "d" + std::to_string(number++) + "-";
        // Renaming comes before the inner drawings are taken in, so that their names get just
        // their own prefix. References must change along with the ids, or they would point at
        // nothing.
        ReplaceAll(text, " id=\"", " id=\"" + own);
        ReplaceAll(text, "url(#", "url(#" + own);
        ReplaceAll(text, "href=\"#", "href=\"#" + own);
    }
    // Puts the inner drawing's svg element in place of the image element. It loses its own width
    // and height and gets the attributes that follow the file name instead, so the image decides
    // place and size. What stands before the svg element, such as an XML declaration, is dropped.
    // A drawing that couldn't be read leaves nothing behind.
    for (size_t at = 0; (at = text.find("<image href=\"", at)) != std::string::npos;) {
        const size_t name = at + 13, nameEnd = text.find('"', name), end = text.find("/>", at);
        std::string drawing = Take(content / text.substr(name, nameEnd - name), content, depth + 1, number);
        const size_t root = std::min(drawing.find("<svg"), drawing.size()),
                     rootEnd = std::min(drawing.find('>', root), drawing.size());
        std::string tag = drawing.substr(root, rootEnd - root);
        CutAttribute(tag, "width");
        CutAttribute(tag, "height");
        drawing = drawing.empty() ? "" : tag + text.substr(nameEnd + 1, end - nameEnd - 1) + drawing.substr(rootEnd);
        text.replace(at, end + 2 - at, drawing);
        at += drawing.size();
    }
    return text;
}

// The surface borrows the pixels' memory: `pixels` must keep its size and outlive the surface.
cairo_surface_t* SurfaceOn(engine::Pixels& pixels) {
    return cairo_image_surface_create_for_data(pixels.rgba.data(), CAIRO_FORMAT_ARGB32, pixels.width, pixels.height,
                                               pixels.width * 4);
}

void SwapRedAndBlue(engine::Pixels& pixels) {
    for (size_t i = 0; i < pixels.rgba.size(); i += 4) std::swap(pixels.rgba[i], pixels.rgba[i + 2]);
}

enum class Extent { Whole, Inked };

// Returns the pixels and where their upper left corner lies in the whole picture, counted in
// scaled pixels. With Extent::Whole, or if the inked part can't be found, the corner is 0, 0.
InkedPart Draw(const std::string& svg, float scale, const std::string& name, Extent extent) {
    GError* error = nullptr;
    RsvgHandle* handle = rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(svg.data()), svg.size(), &error);
    double width = 0, height = 0;
    if (!handle || !rsvg_handle_get_intrinsic_size_in_pixels(handle, &width, &height)) {
        Complain(name, error ? error->message : "the svg element needs a width and a height");
        g_clear_error(&error);
        g_clear_object(&handle);
        return {};
    }
    const RsvgRectangle own{0, 0, width, height}, all{0, 0, width * scale, height * scale};
    // The 0.01 absorbs rounding errors: a width of 100.001 gives 100 pixels and not 101.
    int left = 0, top = 0, right = int(std::ceil(all.width - 0.01)), bottom = int(std::ceil(all.height - 0.01));
    RsvgRectangle ink{}, outline{};
    if (extent == Extent::Inked && rsvg_handle_get_geometry_for_layer(handle, nullptr, &own, &ink, &outline, nullptr)) {
        // The margin is in the document's units, before scaling. Ink that starts at 100 with a
        // margin of 2 and a scale of 2 gives a left edge of 196.
        const double margin = svg.find("filter=") == std::string::npos ? 2 : 40; // blurs reach further
        left = std::clamp(int((ink.x - margin) * scale), 0, right);
        top = std::clamp(int((ink.y - margin) * scale), 0, bottom);
        right = std::clamp(int((ink.x + ink.width + margin) * scale), left, right);
        bottom = std::clamp(int((ink.y + ink.height + margin) * scale), top, bottom);
    }
    engine::Pixels pixels{right - left, bottom - top};
    pixels.rgba.resize(size_t(pixels.width) * pixels.height * 4);
    cairo_surface_t* surface = SurfaceOn(pixels);
    cairo_t* cairo = cairo_create(surface);
    cairo_translate(cairo, -left, -top);
    if (!pixels.rgba.empty() && !rsvg_handle_render_document(handle, cairo, &all, &error)) {
        Complain(name, error->message);
        g_clear_error(&error);
    }
    cairo_destroy(cairo);
    // Finishing the surface completes what cairo still has to write, so it must come before the
    // swap and before the pixels are moved away.
    cairo_surface_finish(surface);
    cairo_surface_destroy(surface);
    g_object_unref(handle);
    SwapRedAndBlue(pixels);
    return {std::move(pixels), left, top};
}

} // namespace

std::string ReadDrawing(const fs::path& file, const fs::path& content) {
    int number = 0;
    return Take(file, content, 0, number);
}

engine::Pixels DrawCached(const std::string& svg, float scale, const std::string& name, const fs::path& cache) {
    // The key is made of the document and the scale. `name` serves complaints alone, so equal
    // drawings with different names share one file.
    const fs::path file = cache / (Hash({svg, std::to_string(scale)}) + ".tex");
    const std::string bytes = ReadFile(file);
    if (auto pixels = engine::ReadTexture({reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size()}))
        return *pixels;
    engine::Pixels pixels = Draw(svg, scale, name, Extent::Whole).pixels;
    WritePicture(file, pixels);
    return pixels;
}

InkedPart DrawInked(const std::string& svg, float scale, const std::string& name) {
    return Draw(svg, scale, name, Extent::Inked);
}

void WritePicture(const fs::path& file, const engine::Pixels& pixels) {
    const std::vector<uint8_t> packed = engine::WriteTexture(pixels);
    WriteFile(file, {reinterpret_cast<const char*>(packed.data()), packed.size()});
}

// Takes a copy, because the swap changes the pixels in place.
void WritePng(const fs::path& file, engine::Pixels pixels) {
    SwapRedAndBlue(pixels);
    cairo_surface_t* surface = SurfaceOn(pixels);
    if (cairo_surface_write_to_png(surface, file.c_str()) != CAIRO_STATUS_SUCCESS)
        Complain(file.string(), "can't be written");
    cairo_surface_destroy(surface);
}

// Of the object on whose first token the reader stands. `read` finds it on a value's first token, and leaves it on the
// last.
template <class Read> static void ForMembers(engine::JsonReader& reader, const Read& read) {
    if (reader.Current() != engine::Token::Map) reader.Fail("an object should stand here");
    while (reader.Next() != engine::Token::MapEnd) {
        const std::string key(reader.Text());
        reader.Next();
        read(key);
    }
}

std::map<std::string, std::string> ReadIcons(const fs::path& set, const std::set<std::string>& names,
                                             const fs::path& cache) {
    if (names.empty()) return {};
    // The set has a hundred megabytes, so what was wanted of it is kept as a small set of its own.
    std::error_code missing;
    // The time of the set's last change is part of the key, so a changed set gets a new excerpt.
    // With the error code a missing file doesn't throw here.
    std::string key = set.string() + std::to_string(fs::last_write_time(set, missing).time_since_epoch().count());
    for (const std::string& name : names) key += ' ' + name;
    const fs::path excerpt = cache / (Hash({key}) + ".json");
    const bool isKept = fs::exists(excerpt);
    const std::string text = ReadFile(isKept ? excerpt : set);
    std::map<std::string, std::string> found;
    // The excerpt has the same shape as the set, so the loops below read either one. When an
    // excerpt is read, this text is built too but not written.
    std::string wanted = "{\"icons\":";
    engine::JsonWriter writer(wanted);
    writer.Map(names.size());
    try {
        engine::JsonReader reader(text);
        reader.Next();
        ForMembers(reader, [&](const std::string& member) {
            if (member != "icons") return reader.Skip();
            ForMembers(reader, [&](const std::string& icon) {
                if (!names.contains(icon)) return reader.Skip();
                ForMembers(reader, [&](const std::string& part) {
                    if (part != "body") return reader.Skip();
                    writer.Key(icon);
                    writer.Map(1);
                    writer.Key("body");
                    writer.Text(reader.Text());
                    writer.MapEnd();
                    found[icon] =
                        R"(<svg xmlns="http://www.w3.org/2000/svg" width="32" height="32" viewBox="0 0 32 32">)" +
                        std::string(reader.Text()) + "</svg>";
                });
            });
        });
    } catch (const engine::FormatError& error) {
        // A broken set returns the icons found before the error, and no excerpt of it is kept.
        Complain(set.string(), std::string("isn't an icon set: ") + error.what());
        return found;
    }
    writer.MapEnd();
    if (!isKept) WriteFile(excerpt, wanted + "}");
    return found;
}

} // namespace pack
