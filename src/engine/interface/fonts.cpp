/*
 * Turns text into placed glyphs, and glyphs into pictures for the atlas. Shape walks the letters,
 * asks FaceFor for a face, cuts the text where the face changes and has HarfBuzz shape the pieces
 * into one run, which it keeps for later calls. Picture has FreeType draw a glyph by its face
 * number and id. That number packs slot, variant and weight; FaceOf unpacks it and loads the font
 * at the first request. Faces, languages and runs share one Library without a lock, and Shape must
 * set the language in use before it looks for faces.
 */
#include "engine/interface/fonts.h"

#include <filesystem>

#include <ft2build.h>
#include FT_FREETYPE_H
#include <hb-ot.h>
#include <hb.h>
#include <unicode/uscript.h>

#include "engine/interface/line_breaks.h"
#include "engine/log.h"
#include "engine/picture/pixels.h"
#include "engine/resources.h"
#include "engine/utf8.h"

namespace {
struct Face {
    std::string file;
    int index = 0;
    bool colour = false;
    FT_Face freetype = nullptr;
    hb_font_t* harfbuzz = nullptr;
    float unitsPerEm = 1000;
    bool isMissing = false;
};

// The faces of one weight. The Chinese, Japanese and Korean file holds one for each of these languages, and most other
// scripts have a file of their own.
enum Slot : uint16_t { Round, Plain, Han, Emoji, Symbols, MoreSymbols, Maths, Own };
constexpr int HanFaces = 4;

struct Library {
    FT_Library freetype = nullptr;
    std::vector<std::unique_ptr<Face>> faces;  // by number, made when they are first asked for
    std::string language = "en";
    std::string shaped = "en";  // whose letters and rules are in use now
    std::unordered_map<std::string, std::shared_ptr<const Fonts::Run>> runs;

    Library() { FT_Init_FreeType(&freetype); }
    ~Library() {
        for (const auto& face : faces)
            if (face) hb_font_destroy(face->harfbuzz);
        // This closes the FreeType faces opened from the library too, so nothing closes them one
        // by one.
        FT_Done_FreeType(freetype);
    }
    Library(const Library&) = delete;
    Library& operator=(const Library&) = delete;
};
Library& L() {
    static Library library;
    return library;
}

// Expects lower case, as SetLanguage produces. The exact names come before the prefix they share:
// "zh-tw" gives 3, "zh-hans" 2, and "ja" falls through to 0, as does "en".
int HanIndex(std::string_view language) {
    if (language.starts_with("ko")) return 1;
    if (language == "zh-hant" || language == "zh-tw") return 3;
    if (language.starts_with("zh")) return 2;
    return 0;
}

std::filesystem::path FindFont(const std::string& name) {
    // The folders are walked once, at the first call, so a font installed later isn't found.
    // try_emplace keeps the first file of a name, which lets the game's own copy win over the
    // system's. A folder that can't be read ends its own walk, not that of the next.
    static const auto places = [] {
        std::unordered_map<std::string, std::filesystem::path> found;
        std::error_code error;
        for (const std::filesystem::path& folder :
             {Resources::Root() / "Fonts", std::filesystem::path("/usr/share/fonts")})
            for (std::filesystem::recursive_directory_iterator it(folder, error), end; !error && it != end;
                 it.increment(error))
                found.try_emplace(it->path().filename().string(), it->path());
        return found;
    }();
    const auto it = places.find(name);
    return it == places.end() ? std::filesystem::path() : it->second;
}

// Which face of the slot a letter takes. A sign that no script has for itself takes that of the letter before it, and
// the baht, which may stand alone, that of Thai.
int VariantFor(Slot slot, char32_t letter, uint16_t before) {
    if (slot != Own) return slot == Han ? HanIndex(L().shaped) : 0;
    UErrorCode error = U_ZERO_ERROR;
    const UScriptCode script = uscript_getScript(static_cast<UChar32>(letter), &error);
    if (script > USCRIPT_INHERITED) return script;
    // Undoes FaceNumber. Script 38 has the number (7 * 4 + 38) * 2 = 132, and 132 / 2 - 28 is 38
    // again; a face of an earlier slot comes out below zero.
    const int scriptBefore = before / 2 - Own * HanFaces;
    return scriptBefore > 0 ? scriptBefore : USCRIPT_THAI;
}

// A number for each face that stays the same when the language changes: glyphs in the atlas are known by it.
uint16_t FaceNumber(Slot slot, int variant, bool bold) {
    return static_cast<uint16_t>((slot * HanFaces + variant) * 2 + bold);
}

// "NotoSansThai-Bold.ttf". Some have only one weight, or serifs.
std::filesystem::path FindOwnFont(int script, bool bold) {
    std::string name = uscript_getName(static_cast<UScriptCode>(script));
    std::erase(name, '_');
    // Bold Thai tries NotoSansThai-Bold, NotoSansThai-Regular, then the same two of NotoSerif: a
    // sans face of the other weight goes before a serif one.
    for (const char* family : {"NotoSans", "NotoSerif"})
        for (const char* weight : {bold ? "-Bold.ttf" : "-Regular.ttf", "-Regular.ttf"})
            if (auto file = FindFont(family + name + weight); !file.empty()) return file;
    return {};
}

// Faces are held by pointer, so a reference outlives the growth of the list. One that can't be
// opened stays in it, marked as missing, so that the search and the log line aren't repeated for
// its number.
Face& FaceOf(uint16_t number) {
    std::vector<std::unique_ptr<Face>>& faces = L().faces;
    if (faces.size() <= number) faces.resize(number + 1);
    if (faces[number]) return *faces[number];

    static constexpr const char* Files[Own][2] = {{"Quicksand-Medium.ttf", "Quicksand-Bold.ttf"},
                                                  {"NotoSans-Regular.ttf", "NotoSans-Bold.ttf"},
                                                  {"NotoSansCJK-Regular.ttc", "NotoSansCJK-Bold.ttc"},
                                                  {"NotoColorEmoji.ttf", "NotoColorEmoji.ttf"},
                                                  {"NotoSansSymbols-Regular.ttf", "NotoSansSymbols-Bold.ttf"},
                                                  {"NotoSansSymbols2-Regular.ttf", "NotoSansSymbols2-Regular.ttf"},
                                                  {"NotoSansMath-Regular.ttf", "NotoSansMath-Regular.ttf"}};
    const bool bold = number % 2;
    // Own is the last slot and its variants run past HanFaces, so min folds them back: 132 / 2 / 4
    // = 16 becomes 7, and 66 - 28 leaves 38.
    const int slot = std::min<int>(number / 2 / HanFaces, Own), variant = number / 2 - slot * HanFaces;
    Face& face = *(faces[number] = std::make_unique<Face>());
    face.index = slot == Han ? variant : 0;
    face.colour = slot == Emoji;
    face.file = slot == Own ? FindOwnFont(variant, bold) : FindFont(Files[slot][bold]);
    if (face.file.empty() || FT_New_Face(L().freetype, face.file.c_str(), face.index, &face.freetype)) {
        if (slot != Own) Log::Error("The font {} is missing: its letters can't be shown", Files[slot][bold]);
        face.isMissing = true;
        return face;
    }
    hb_blob_t* blob = hb_blob_create_from_file(face.file.c_str());
    hb_face_t* shape = hb_face_create(blob, static_cast<unsigned>(face.index));
    face.harfbuzz = hb_font_create(shape);
    face.unitsPerEm = static_cast<float>(hb_face_get_upem(shape));
    hb_face_destroy(shape);
    hb_blob_destroy(blob);
    // Picture sets no size for colour faces, so the bitmap size chosen here stays in force.
    if (face.colour) FT_Select_Size(face.freetype, 0);
    return face;
}

bool Covers(uint16_t number, char32_t letter) {
    const Face& face = FaceOf(number);
    return !face.isMissing && FT_Get_Char_Index(face.freetype, letter) != 0;
}

bool IsJoiner(char32_t letter) {  // belongs to the letter before it, whatever face that has
    return letter == 0x200C || letter == 0x200D || (letter >= 0xFE00 && letter <= 0xFE0F) ||
           (letter >= 0x1F3FB && letter <= 0x1F3FF);
}

uint16_t FaceFor(char32_t letter, bool bold, uint16_t before) {
    // It stays even where that face has no glyph for it: another face would cut the piece here,
    // and HarfBuzz couldn't combine the two.
    if (IsJoiner(letter)) return before;
    const bool emojiFirst = letter >= 0x1F000 || (letter >= 0x2600 && letter <= 0x27BF);
    // Text faces may have some of these signs too, so the emoji face is asked before them. It has
    // one number for both weights.
    if (emojiFirst && Covers(FaceNumber(Emoji, 0, false), letter)) return FaceNumber(Emoji, 0, false);
    for (const Slot slot : {Round, Plain, Own, Han, Emoji, Symbols, MoreSymbols, Maths}) {
        const uint16_t number = FaceNumber(slot, VariantFor(slot, letter, before), bold && slot != Emoji);
        if (Covers(number, letter)) return number;
    }
    return FaceNumber(Round, 0, bold);
}

void ShapePiece(std::string_view text, size_t from, size_t to, uint16_t number, Fonts::Run& run) {
    const Face& face = FaceOf(number);
    if (face.isMissing) return;
    static hb_buffer_t* buffer = hb_buffer_create();
    hb_buffer_reset(buffer);
    // HarfBuzz gets the whole text with the piece marked in it, so it sees the neighbouring
    // letters, and clusters count bytes from the start of the text, as Glyph::byte requires.
    hb_buffer_add_utf8(buffer, text.data(), static_cast<int>(text.size()), static_cast<unsigned>(from),
                       static_cast<int>(to - from));
    hb_buffer_set_language(buffer, hb_language_from_string(L().shaped.c_str(), -1));
    // Fills in script and direction from the letters, and leaves the language alone because it is
    // already set.
    hb_buffer_guess_segment_properties(buffer);
    hb_shape(face.harfbuzz, buffer, nullptr, 0);
    unsigned count = 0;
    const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer, &count);
    const hb_glyph_position_t* positions = hb_buffer_get_glyph_positions(buffer, &count);
    for (unsigned i = 0; i < count; ++i) {
        const hb_glyph_position_t& p = positions[i];
        // The font's scale is its units per em, so an advance of 500 at 1000 units is 0.5 em. The
        // pen starts at the width so far, which lines up the pieces of a run.
        Fonts::Glyph glyph{number,
                           infos[i].codepoint,
                           infos[i].cluster,
                           run.width,
                           p.x_advance / face.unitsPerEm,
                           glm::vec2(p.x_offset, p.y_offset) / face.unitsPerEm};
        run.width += glyph.advance;
        run.glyphs.push_back(glyph);
    }
}

// Colour glyphs come in one size only, this many pixels an em. They are drawn scaled, from a picture that was halved as
// often as keeps it larger than needed.
constexpr float EmojiPixels = 109;
// For 20 pixels, 54.5 and 27.25 are still large enough and 13.6 isn't, which gives 2. From 55
// pixels up it gives 0. The size asked for must be above 0, or the loop has no end to reach.
int Halvings(int pixels) {
    int count = 0;
    for (float size = EmojiPixels / 2; size >= static_cast<float>(pixels); size /= 2) ++count;
    return count;
}

Pixels FromBitmap(const FT_Bitmap& bitmap) {
    Pixels pixels{{static_cast<int>(bitmap.width), static_cast<int>(bitmap.rows)}, {}};
    for (unsigned y = 0; y < bitmap.rows; ++y)
        for (unsigned x = 0; x < bitmap.width; ++x) {
            const uint8_t* at = bitmap.buffer + static_cast<ptrdiff_t>(y) * bitmap.pitch;
            if (bitmap.pixel_mode != FT_PIXEL_MODE_BGRA) {
                pixels.colours.emplace_back(255, 255, 255, at[x]);
                continue;
            }
            at += x * 4;  // blue, green, red with the opacity multiplied in
            // Divides the opacity out again: 64 at opacity 128 becomes 64 * 255 / 128 = 127. Clear
            // pixels become black instead of dividing by zero.
            const auto plain = [&](int c) { return static_cast<uint8_t>(at[3] ? std::min(255, c * 255 / at[3]) : 0); };
            pixels.colours.emplace_back(plain(at[2]), plain(at[1]), plain(at[0]), at[3]);
        }
    return pixels;
}
}  // namespace

void Fonts::SetLanguage(std::string language) {
    for (char& c : language) c = static_cast<char>(std::tolower(static_cast<unsigned char>(c)));
    // Remembered runs can stay, since their keys contain the language.
    L().language = std::move(language);
}
const std::string& Fonts::Language() { return L().language; }

std::shared_ptr<const Fonts::Run> Fonts::Shape(std::string_view text, std::string_view bold,
                                               std::string_view language) {
    constexpr size_t RememberedRuns = 4000;
    L().shaped = language.empty() ? L().language : language;
    std::string key(text);
    key += '\0';
    key += bold;
    key += '\0';
    key += L().shaped;
    // Forgets them all at once rather than the oldest. Runs still held by a caller live on through
    // their shared pointers. This has to come before the reference into the map is taken.
    if (L().runs.size() > RememberedRuns) L().runs.clear();
    std::shared_ptr<const Run>& known = L().runs[std::move(key)];
    if (known) return known;

    const auto run = std::make_shared<Run>();
    const auto isBold = [&](size_t byte) { return bold[std::min(byte, bold.size() - 1)] != 0; };
    size_t from = 0;
    uint16_t face = FaceNumber(Round, 0, !bold.empty() && isBold(0));
    for (size_t at = 0; at < text.size();) {
        const size_t begin = at;
        const char32_t letter = Utf8::Next(text, at);
        const uint16_t next = FaceFor(letter, !bold.empty() && isBold(begin), face);
        // A change of weight changes the number and cuts as well. If a Latin letter at byte 0 is
        // followed by a Thai one, bytes 0 to 1 are shaped in the first face and the rest waits. At
        // the very first letter there is nothing to shape yet, so the face is just replaced.
        if (next != face && begin > from) {
            ShapePiece(text, from, begin, face, *run);
            from = begin;
        }
        face = next;
    }
    if (from < text.size()) ShapePiece(text, from, text.size(), face, *run);
    run->breaks = LineBreaks(text, L().shaped);
    return known = run;
}

const Atlas::Entry& Fonts::Picture(const Glyph& glyph, int pixels) {
    const uint64_t key = Atlas::KeyOf(glyph.face + 1u, glyph.id, static_cast<uint32_t>(pixels));
    return Atlas::Get(key, [&](glm::vec2& offset, Pixels& picture) -> const Pixels& {
        const Face& face = FaceOf(glyph.face);
        if (face.isMissing) return picture;
        // The size belongs to the FreeType face, which glyphs of other sizes share, so it is set
        // anew before loading.
        if (!face.colour) FT_Set_Pixel_Sizes(face.freetype, 0, static_cast<FT_UInt>(pixels));
        const int flags = face.colour ? FT_LOAD_RENDER | FT_LOAD_COLOR : FT_LOAD_RENDER | FT_LOAD_NO_HINTING;
        if (FT_Load_Glyph(face.freetype, glyph.id, flags)) return picture;
        const FT_GlyphSlot slot = face.freetype->glyph;
        picture = FromBitmap(slot->bitmap);
        // From the pen to the lower left corner, y up: a top of 10 with 13 rows gives -3.
        offset = {slot->bitmap_left, slot->bitmap_top - static_cast<int>(slot->bitmap.rows)};
        for (int i = 0; face.colour && i < Halvings(pixels); ++i) {
            picture = picture.Halved();
            offset *= 0.5f;
        }
        return picture;
    });
}

float Fonts::PixelsPerEm(const Glyph& glyph, int pixels) {
    return IsColour(glyph) ? EmojiPixels / static_cast<float>(1 << Halvings(pixels)) : static_cast<float>(pixels);
}
bool Fonts::IsColour(const Glyph& glyph) { return FaceOf(glyph.face).colour; }
