/*
 * Finds a face for each character and keeps its glyphs as distance fields on shared pages. A Font
 * is an ordered list of faces that FontShelf owns; FaceFor walks it and asks each face through
 * Holds, which opens the file at the first question. Glyph draws a shape once, gives it a place
 * through Pages and remembers where it went, so that Refill can draw it there again. The language
 * chooses among four East Asian faces, and Changes goes up with it because FaceFor may then answer
 * differently. Pages, language and shelf are shared without locks.
 */
#include "engine/fonts/font.h"

#include "engine/base/log.h"
#include "engine/draw/shaders.h"
#include "engine/draw/surface.h"
#include "engine/fonts/distance_field.h"
#include "engine/fonts/line_ends.h"
#include "engine/text/unicode.h"

#include <fontconfig/fontconfig.h>
#include <fstream>
#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_TRUETYPE_TABLES_H
#include <hb.h>

namespace engine {

static void Refill(Surface& page); // with all glyphs that have their place there

// FreeType's way to a font file, piece by piece. Left to itself it maps the file, and then 10 MB of a Japanese one soon
// count as the game's.
struct FontFile : FT_StreamRec {
    // Opened at its end, so that tellg gives the size. A file that is missing gets size 0, and
    // FreeType then refuses it.
    explicit FontFile(const std::string& path) : FT_StreamRec{}, file(path, std::ios::binary | std::ios::ate) {
        size = file ? static_cast<unsigned long>(file.tellg()) : 0;
        read = [](FT_Stream self, unsigned long at, unsigned char* to, unsigned long count) {
            std::ifstream& from = static_cast<FontFile*>(self)->file;
            // An earlier read past the end leaves its error flags set, and seekg would fail
            // because of them.
            from.clear();
            from.seekg(std::streamoff(at));
            from.read(reinterpret_cast<char*>(to), std::streamsize(count));
            // FreeType asks with a count of 0 just to seek, and then expects 0 for success;
            // otherwise it expects the number of bytes read.
            return count ? static_cast<unsigned long>(from.gcount()) : static_cast<unsigned long>(!from);
        };
    }
    std::ifstream file;
};

namespace {

// Where this system keeps a font file of that name, else the font that it likes best.
std::string AskForFont(const std::string& file, int& index) {
    // The slash stays in the name, so "/Manrope-Bold.ttf" can't match a file whose name merely
    // ends in the same letters. The path has to contain one.
    const std::string name = file.substr(file.rfind('/'));
    const auto pathOf = [](FcPattern* font) {
        FcChar8* path = nullptr;
        return font && FcPatternGetString(font, FC_FILE, 0, &path) == FcResultMatch
                   ? std::string(reinterpret_cast<const char*>(path))
                   : std::string();
    };
    const FcFontSet* const fonts = FcInit() ? FcConfigGetFonts(nullptr, FcSetSystem) : nullptr;
    for (int i = 0; fonts && i < fonts->nfont; ++i)
        if (std::string path = pathOf(fonts->fonts[i]); path.ends_with(name)) return path;

    // Only the weight is carried over to the substitute, so bold text stays bold.
    const bool isBold = name.find("Bold") != name.npos;
    FcPattern* const wanted = FcNameParse(reinterpret_cast<const FcChar8*>(isBold ? "sans:bold" : "sans"));
    // Fontconfig needs both of these steps done on the pattern before FcFontMatch.
    FcConfigSubstitute(nullptr, wanted, FcMatchPattern);
    FcDefaultSubstitute(wanted);
    FcResult result;
    FcPattern* const font = FcFontMatch(nullptr, wanted, &result);
    std::string path = pathOf(font);
    if (font) {
        // The substitute may lie in a collection, so the index changes along with the path. For a
        // file found by its name the caller's index stays.
        FcPatternGetInteger(font, FC_INDEX, 0, &index);
        FcPatternDestroy(font);
    }
    FcPatternDestroy(wanted);
    FcFini(); // the library's lists aren't needed any more
    return path;
}

FT_Library Library() {
    static FT_Library library = [] {
        FT_Library made = nullptr;
        FT_Init_FreeType(&made);
        return made;
    }();
    // Nothing here shuts the library down, so faces that are destroyed with the static shelf at
    // exit can still use it.
    return library;
}

// Hands out room in the glyph pages, row by row.
struct Pages {
    std::shared_ptr<Surface> last;
    int x = 0, y = 0, rowHeight = 0;

    std::shared_ptr<Surface> Place(int width, int height, int& left, int& top) {
        // The extra pixel is a gap that keeps neighbours from bleeding into each other when the
        // page is sampled: after a glyph 40 wide, the next starts 41 further on.
        if (x + width + 1 > GlyphPage) {
            x = 0;
            y += rowHeight + 1;
            rowHeight = 0;
        }
        // A full page is let go of here, but the glyphs on it keep it alive through their shared
        // pointers.
        if (!last || y + height + 1 > GlyphPage) {
            last = Surface::Bytes(GlyphPage, GlyphPage, Refill);
            x = y = rowHeight = 0;
        }
        left = x;
        top = y;
        x += width + 1;
        rowHeight = std::max(rowHeight, height);
        return last;
    }
};
Pages glyphPages;
// The field reaches at least GlyphSpread pixels beyond the shape. All but one of them count as
// margin, and the one left in the box gives the soft edge room.
constexpr int Margin = GlyphSpread - 1; // around a glyph's box on its page

// The Hangul syllables and the single compatibility letters; the upper ends are exclusive.
bool IsKorean(char32_t c) { return (c >= 0xac00 && c < 0xd7a4) || (c >= 0x3131 && c < 0x3164); }

std::string language;
int eastAsianIndex = 2; // in the Noto collections: Japanese, Korean, simplified and traditional Chinese
uint64_t fontChanges = 1;

} // namespace

// ---------------------------------------------------------------------------------------------------- faces

FontFace::FontFace(std::string file, int index) : file(std::move(file)), index(index) {}

// This runs before the members go, so `source` is still there when FreeType closes the face that
// reads from it.
FontFace::~FontFace() {
    if (shaper) hb_font_destroy(shaper);
    if (face) FT_Done_Face(face);
}

bool FontFace::OpenFile() {
    // FreeType goes on reading through this stream after opening, whenever a glyph is loaded, so
    // it has to live as long as the face.
    source = std::make_unique<FontFile>(file);
    FT_Open_Args from{};
    from.flags = FT_OPEN_STREAM;
    from.stream = source.get();
    return FT_Open_Face(Library(), &from, index, &face) == 0;
}

bool FontFace::Open() {
    // A font that couldn't be opened isn't searched for again: later calls return the null face at
    // once.
    if (tried) return face;
    tried = true;
    if (!OpenFile()) {
        const std::string other = AskForFont(file, index);
        Log::Warning("This font is missing: " + file + (other.empty() ? "" : "; taken in its place: " + other));
        // The new path has to be kept, because HarfBuzz opens `file` by itself below and must see
        // the same font.
        file = other;
        if (!OpenFile()) return false;
    }
    FT_Set_Pixel_Sizes(face, 0, GlyphEm);
    // Metrics become parts of an em: with 1000 units, an ascender of 800 is 0.8. FreeType's
    // descender is negative below the baseline, so -200 becomes a descent of 0.2.
    unitsPerEm = float(face->units_per_EM);
    ascent = float(face->ascender) / unitsPerEm;
    descent = -float(face->descender) / unitsPerEm;
    // Older OS/2 tables have no height for capitals; `capHeight` then keeps the value it had.
    if (auto* os2 = static_cast<TT_OS2*>(FT_Get_Sfnt_Table(face, FT_SFNT_OS2)); os2 && os2->sCapHeight > 0)
        capHeight = float(os2->sCapHeight) / unitsPerEm;

    // HarfBuzz reads the tables itself: its own functions are quicker than asking FreeType for each glyph.
    hb_blob_t* blob = hb_blob_create_from_file_or_fail(file.c_str());
    hb_face_t* tables = hb_face_create(blob, unsigned(index));
    shaper = hb_font_create(tables);
    // With this scale HarfBuzz answers in the font's own units.
    hb_font_set_scale(shaper, int(unitsPerEm), int(unitsPerEm));
    // The font holds its own references to the tables and the blob, so these calls only give up
    // ours.
    hb_face_destroy(tables);
    hb_blob_destroy(blob);
    return true;
}

bool FontFace::Holds(char32_t character) {
    const unsigned glyph = Open() ? FT_Get_Char_Index(face, character) : 0;
    // Glyph 0 is FreeType's answer for a character that the font lacks.
    if (!glyph || !IsKorean(character)) return glyph;
    // Fonts may have nothing but a blank for rare syllables. This is asked for each letter of each text, and FreeType
    // would read its whole shape from the file.
    hb_glyph_extents_t box;
    return hb_font_get_glyph_extents(shaper, glyph, &box) && box.width != 0;
}

hb_font_t* FontFace::Shaper() {
    Open();
    return shaper;
}

DistanceField FontFace::Draw(uint32_t glyph) {
    // Hinting would bend the shape to one pixel size, though the field is drawn at many. Without
    // NO_BITMAP a font could hand out a built-in picture that has no outline.
    if (!Open() || FT_Load_Glyph(face, glyph, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) != 0) return {};
    if (face->glyph->format != FT_GLYPH_FORMAT_OUTLINE) return {};
    return MakeDistanceField(face->glyph->outline, GlyphSpread);
}

const GlyphArt& FontFace::Glyph(uint32_t glyph) {
    // The entry is made before drawing, so a glyph that fails or is blank is remembered as empty
    // art and not tried again.
    const auto [at, isNew] = glyphs.try_emplace(glyph);
    GlyphArt& art = at->second;
    if (!isNew) return art;
    const DistanceField field = Draw(glyph);
    // Place needs one pixel more than the field in each direction, so the largest side that fits
    // is GlyphPage - 1.
    if (field.rows.empty() || field.width >= GlyphPage || field.height >= GlyphPage) return art;

    int left, top;
    art.page = glyphPages.Place(field.width, field.height, left, top);
    art.page->Update(left, top, field.width, field.height, field.rows.data());
    // The box fits closely; outlines and shadows reach into the margin around it.
    const float em = GlyphEm, page = GlyphPage;
    // The place on the page, in parts of the page. Refill works the position out from this again,
    // so both have to use the same Margin.
    art.uv = {float(left + Margin) / page, float(top + Margin) / page, float(field.width - 2 * Margin) / page,
              float(field.height - 2 * Margin) / page};
    // The same box in ems from the glyph's origin. If the margin were 7 and the em 64, a
    // field.left of -8 would give -1/64.
    art.box = {float(field.left + Margin) / em, float(field.bottom + Margin) / em, float(field.width - 2 * Margin) / em,
               float(field.height - 2 * Margin) / em};
    return art;
}

void FontFace::Refill(Surface& page) {
    for (const auto& [glyph, art] : glyphs) {
        if (art.page.get() != &page) continue;
        const DistanceField field = Draw(glyph);
        // Undoes the sum in Glyph: with a margin of 7, a field at 100 was stored as 107 /
        // GlyphPage, and rounding brings back 107 and then 100. Drawing the same glyph gives the
        // same size, so it covers its old place exactly and the coordinates handed out stay right.
        const int left = int(std::lround(art.uv.x * GlyphPage)) - Margin;
        const int top = int(std::lround(art.uv.y * GlyphPage)) - Margin;
        page.Update(left, top, field.width, field.height, field.rows.data());
    }
}

// ---------------------------------------------------------------------------------------------------- fonts

// All faces and fonts. Faces open when a character needs them first.
struct FontShelf {
    std::vector<std::unique_ptr<FontFace>> faces;
    std::vector<std::unique_ptr<Font>> fonts;
    // The first index is 1 for bold; the second is the place in the collection, numbered like
    // eastAsianIndex.
    FontFace *eastAsian[2][4], *korean[2];

    // Only notes the path; no file is opened yet. The pointer stays good while `faces` grows,
    // because the vector holds pointers and not the faces themselves.
    FontFace* Add(const std::string& file, int index = 0) {
        return faces.emplace_back(std::make_unique<FontFace>("/usr/share/fonts/" + file, index)).get();
    }

    FontShelf() {
        std::vector<FontFace*> others[2];
        for (const bool bold : {false, true}) {
            const std::string weight = bold ? "-Bold" : "-Regular";
            // Beside Quicksand these look more at home than Noto: Manrope for Cyrillic, NanumSquareRound for Korean.
            others[bold].push_back(Add("truetype/manrope/Manrope" + weight + ".ttf"));
            korean[bold] = Add(bold ? "truetype/nanum/NanumSquareRoundB.ttf" : "truetype/nanum/NanumSquareRoundR.ttf");
            for (const char* script : {"", "Arabic", "Hebrew", "Thai", "Devanagari", "Symbols"})
                others[bold].push_back(Add("truetype/noto/NotoSans" + std::string(script) + weight + ".ttf"));
            for (int i = 0; i < 4; i++) eastAsian[bold][i] = Add("opentype/noto/NotoSansCJK" + weight + ".ttc", i);
            others[bold].push_back(nullptr); // stands for the one of these four that the language wants
            others[bold].push_back(Add("truetype/noto/NotoSansSymbols2-Regular.ttf"));
            others[bold].push_back(Add("truetype/noto/NotoSansMath-Regular.ttf"));
        }
        // The order matters: fonts[0] is what Named falls back to and the bold of each Quicksand,
        // and the last one is the bold of both Noto fonts.
        for (const char* name : {"Quicksand-Bold", "Quicksand-Medium", "Quicksand-Regular", "Quicksand-Light",
                                 "Noto-Regular", "Noto-Bold"}) {
            Font& font = *fonts.emplace_back(std::make_unique<Font>());
            font.name = name;
            const bool isBold = font.name.ends_with("Bold");
            if (font.name.starts_with("Quicksand"))
                font.faces.push_back(Add("truetype/quicksand/" + font.name + ".ttf"));
            font.faces.insert(font.faces.end(), others[isBold].begin(), others[isBold].end());
        }
        // Waits until the list is complete. A bold font ends up pointing to itself, by which
        // FaceFor knows the weight.
        for (auto& font : fonts) font->bold = font->name.starts_with("Noto") ? fonts.back().get() : fonts[0].get();
    }

    static FontShelf& Get() {
        static FontShelf shelf;
        return shelf;
    }
};

static void Refill(Surface& page) {
    for (const auto& face : FontShelf::Get().faces) face->Refill(page);
}

const Font& Font::Named(std::string_view name) {
    const auto& fonts = FontShelf::Get().fonts;
    for (const auto& font : fonts)
        if (font->name == name) return *font;
    // An unknown name gives Quicksand-Bold, so callers get a font in any case.
    return *fonts[0];
}

void Font::SetLanguage(std::string_view code) {
    if (code == language) return;
    language = code;
    // Any code but these three takes simplified Chinese.
    eastAsianIndex = code == "JA" ? 0 : code == "KO" ? 1 : code == "ZH_TW" ? 3 : 2;
    fontChanges++;
}

const std::string& Font::Language() { return language; }
char32_t Font::CapitalOf(char32_t character) {
    // Turkish has a dotted capital for i, where the general rule would give I.
    return character == 'i' && language == "TR" ? U'İ' : ToUpper(character);
}
uint64_t Font::Changes() { return fontChanges; }

FontFace& Font::Main() const { return *faces[0]; }

FontFace& Font::FaceFor(char32_t character) const {
    const FontShelf& shelf = FontShelf::Get();
    const bool isBold = bold == this;
    FontFace* const asian = shelf.eastAsian[isBold][eastAsianIndex];
    // Nobody else has these letters, and there is no need to open all fonts for that.
    if (IsKorean(character) && shelf.korean[isBold]->Holds(character)) return *shelf.korean[isBold];
    // Chinese, Japanese and Korean share code points but draw them differently, so the language's
    // own face is asked before the general list.
    if ((IsKorean(character) || IsEastAsian(character)) && asian->Holds(character)) return *asian;
    // The null entry stands for the face of the current language, so a change of language needs no
    // change to the lists.
    for (FontFace* face : faces)
        if ((face ? face : asian)->Holds(character)) return face ? *face : *asian;
    return *faces[0];
}

bool Font::Holds(std::string_view utf8, bool anywhere) const {
    while (!utf8.empty()) {
        const char32_t character = TakeCharacter(utf8);
        if (character == '\n' || character == '\r' || character == PhraseStart) continue;
        // FaceFor falls back to the main face when no face has the character, so that face has to
        // be asked once more.
        if (!(anywhere ? FaceFor(character) : *faces[0]).Holds(character)) return false;
    }
    return true;
}

} // namespace engine
