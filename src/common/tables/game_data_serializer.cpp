/*
 * Converts single values between memory and the byte layout of the table files. Reading goes
 * through ReadStream::Take, which moves the position and notes when bytes run short; writing
 * appends to a string. Texts change between UTF-8 in memory and UTF-16 in the file on the way. On
 * a stream that is too short the 16-bit forms go on with what is there, while the old 32-bit forms
 * throw.
 */
#include "common/tables/game_data_serializer.h"

#include <bit>
#include <fstream>

#include "engine/encoding.h"

static_assert(std::endian::native == std::endian::little, "numbers are copied as they lie in the file");

namespace {
// The first byte tells the length and holds the highest bits, each further one holds six: 0xE9
// gives C3 A9, 0x20AC gives E2 82 AC.
void AppendUtf8(std::string& text, uint32_t letter) {
    const auto tail = [&](int shift) { text += static_cast<char>(0x80 | (letter >> shift & 0x3F)); };
    if (letter < 0x80) {
        text += static_cast<char>(letter);
    } else if (letter < 0x800) {
        text += static_cast<char>(0xC0 | letter >> 6);
        tail(0);
    } else if (letter < 0x10000) {
        text += static_cast<char>(0xE0 | letter >> 12);
        tail(6), tail(0);
    } else {
        text += static_cast<char>(0xF0 | letter >> 18);
        tail(12), tail(6), tail(0);
    }
}

constexpr uint32_t Unreadable = 0xFFFD;  // stands in for half a pair

// Replaces what text held. An odd byte at the end is dropped, since a unit needs two.
void DecodeUtf16(std::string_view units, std::string& text) {
    const auto unit = [&](size_t i) {
        return static_cast<uint32_t>(static_cast<uint8_t>(units[i]) | static_cast<uint8_t>(units[i + 1]) << 8);
    };
    text.clear();
    text.reserve(units.size() / 2);
    for (size_t i = 0; i + 1 < units.size(); i += 2) {
        uint32_t letter = unit(i);
        if (letter >= 0xD800 && letter < 0xE000) {
            // 0 is no low half, so a low half that comes first and a high half at the very end
            // both fail the test below.
            const uint32_t low = letter < 0xDC00 && i + 3 < units.size() ? unit(i + 2) : 0;
            const bool isPair = low >= 0xDC00 && low < 0xE000;
            // D83D DE00 gives 0x10000 + 0xF400 + 0x200 = 0x1F600. A half without its partner uses
            // up one unit only, so the next one is decoded for itself.
            letter = isPair ? 0x10000 + ((letter - 0xD800) << 10) + (low - 0xDC00) : Unreadable;
            i += isPair ? 2 : 0;
        }
        AppendUtf8(text, letter);
    }
}

// The limit leaves room for the count in the 16-bit answer: 2 + 65533 = 65535.
void RefuseLonger(std::string_view what, size_t length) {
    if (length > GameDataSerializer::MaxLength)
        throw std::length_error("Too long " + std::string(what) +
                                " is to be serialized. MaxLength: " + std::to_string(GameDataSerializer::MaxLength) +
                                " bytes, Tried: " + std::to_string(length) + " bytes");
}

// The list never shrinks: one of 10 bytes that takes 4 keeps its size and its last 6. A shorter
// list is first zeroed at the full length, so bytes missing from a cut stream stay 0.
size_t Fill(std::vector<uint8_t>& bytes, size_t length, std::string_view taken) {
    if (bytes.size() < length) bytes.assign(length, 0);
    std::ranges::copy(taken, bytes.begin());
    return taken.size();
}

size_t OldLength(ReadStream& stream) {
    int32_t length = 0;
    GameDataSerializer::DeSerialize(stream, length);
    // Checked before anything is taken, so a negative or too large length throws instead of
    // setting isCutShort.
    if (length < 0 || static_cast<size_t>(length) > stream.bytes.size() - stream.position)
        throw std::range_error("a length of " + std::to_string(length) + " bytes, which the file doesn't have");
    return static_cast<size_t>(length);
}
}  // namespace

std::string_view ReadStream::Take(size_t count) {
    // substr throws when it starts past the end, hence the min; a count that is too large is
    // merely clipped.
    const std::string_view taken = bytes.substr(std::min(position, bytes.size()), count);
    isCutShort = isCutShort || taken.size() < count;
    position += taken.size();
    return taken;
}

uint16_t GameDataSerializer::DeSerialize(ReadStream& stream, std::string& text) {
    uint16_t units = 0;
    DeSerialize(stream, units);
    const std::string_view taken = stream.Take(size_t(units) * 2);
    DecodeUtf16(taken, text);
    return static_cast<uint16_t>(2 + taken.size());
}

uint16_t GameDataSerializer::DeSerialize(ReadStream& stream, std::vector<uint8_t>& bytes) {
    uint16_t length = 0;
    DeSerialize(stream, length);
    return static_cast<uint16_t>(2 + Fill(bytes, length, stream.Take(length)));
}

uint16_t GameDataSerializer::SeekToEndOfString(ReadStream& stream) {
    uint16_t units = 0;
    DeSerialize(stream, units);
    return static_cast<uint16_t>(2 + stream.Take(size_t(units) * 2).size());
}

uint16_t GameDataSerializer::DeSerializeOldString(ReadStream& stream, std::string& text) {
    const std::string_view taken = stream.Take(OldLength(stream));
    DecodeUtf16(taken, text);
    return static_cast<uint16_t>(4 + taken.size());
}

uint16_t GameDataSerializer::DeSerializeOldBytes(ReadStream& stream, std::vector<uint8_t>& bytes) {
    const size_t length = OldLength(stream);
    return static_cast<uint16_t>(4 + Fill(bytes, length, stream.Take(length)));
}

uint16_t GameDataSerializer::Serialize(std::string& stream, std::string_view text) {
    const std::u16string units = Encoding::ToUtf16(text);
    const size_t length = units.size() * sizeof(char16_t);
    // Comes before the first append, so a refused text leaves the stream as it was.
    RefuseLonger("string", length);
    Serialize(stream, static_cast<uint16_t>(units.size()));
    stream.append(reinterpret_cast<const char*>(units.data()), length);
    return static_cast<uint16_t>(2 + length);
}

uint16_t GameDataSerializer::Serialize(std::string& stream, const std::vector<uint8_t>& bytes) {
    RefuseLonger("array of bytes", bytes.size());
    Serialize(stream, static_cast<uint16_t>(bytes.size()));
    stream.append(bytes.begin(), bytes.end());
    return static_cast<uint16_t>(2 + bytes.size());
}

// GameDataManager::Write passes the hash of the columns first and the number of rows second.
void GameDataSerializer::WriteFileHeader(std::string& stream, int32_t csvRevision, int32_t templateRevision) {
    Serialize(stream, csvRevision);
    Serialize(stream, templateRevision);
}

void GameDataSerializer::ReadFileHeader(ReadStream& stream, int32_t& csvRevision, int32_t& templateRevision) {
    DeSerialize(stream, csvRevision);
    DeSerialize(stream, templateRevision);
}

std::unique_ptr<std::ofstream> GameDataSerializer::WriteFileStream(const std::filesystem::path& path) {
    auto file = std::make_unique<std::ofstream>(path, std::ios::binary);
    return *file ? std::move(file) : nullptr;
}

std::unique_ptr<ReadStream> GameDataSerializer::ReadFileStream(const std::filesystem::path& path) {
    std::ifstream file(path, std::ios::binary | std::ios::ate);
    if (!file) return nullptr;
    auto stream = std::make_unique<ReadStream>();
    stream->file.resize(static_cast<size_t>(file.tellg()));
    file.seekg(0);
    if (!file.read(stream->file.data(), static_cast<std::streamsize>(stream->file.size()))) return nullptr;
    // The view points into the stream's own file, so it is set after the resize, and the object
    // has to stay in place: a copy would still look into the first one's bytes.
    stream->bytes = stream->file;
    return stream;
}
