#include "common/tables/game_data_serializer.h"

#include <bit>

static_assert(std::endian::native == std::endian::little, "numbers are copied as they lie in the file");

namespace {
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

constexpr uint32_t Unreadable = 0xFFFD;  // stands in for half a pair, or for broken UTF-8

void DecodeUtf16(std::string_view units, std::string& text) {
    const auto unit = [&](size_t i) {
        return static_cast<uint32_t>(static_cast<uint8_t>(units[i]) | static_cast<uint8_t>(units[i + 1]) << 8);
    };
    text.clear();
    text.reserve(units.size() / 2);
    for (size_t i = 0; i + 1 < units.size(); i += 2) {
        uint32_t letter = unit(i);
        if (letter >= 0xD800 && letter < 0xE000) {
            const uint32_t low = letter < 0xDC00 && i + 3 < units.size() ? unit(i + 2) : 0;
            const bool isPair = low >= 0xDC00 && low < 0xE000;
            letter = isPair ? 0x10000 + ((letter - 0xD800) << 10) + (low - 0xDC00) : Unreadable;
            i += isPair ? 2 : 0;
        }
        AppendUtf8(text, letter);
    }
}

// The next letter of a UTF-8 text, taken off its front.
uint32_t TakeLetter(std::string_view& text) {
    const auto first = static_cast<uint8_t>(text.front());
    text.remove_prefix(1);
    if (first < 0x80) return first;
    const int tails = first >= 0xF0 ? 3 : first >= 0xE0 ? 2 : first >= 0xC0 ? 1 : 0;
    uint32_t letter = first & (0x3F >> tails);
    for (int i = 0; i < tails; ++i) {
        if (text.empty() || (text.front() & 0xC0) != 0x80) return Unreadable;
        letter = letter << 6 | (text.front() & 0x3F);
        text.remove_prefix(1);
    }
    return tails == 0 || letter > 0x10FFFF ? Unreadable : letter;
}

std::string EncodeUtf16(std::string_view text) {
    std::string units;
    units.reserve(text.size() * 2);
    const auto add = [&](uint32_t unit) {
        units += static_cast<char>(unit & 0xFF);
        units += static_cast<char>(unit >> 8);
    };
    while (!text.empty()) {
        const uint32_t letter = TakeLetter(text);
        if (letter >= 0x10000) {
            add(0xD800 + ((letter - 0x10000) >> 10));
            add(0xDC00 + ((letter - 0x10000) & 0x3FF));
        } else {
            add(letter);
        }
    }
    return units;
}

void RefuseLonger(std::string_view what, size_t length) {
    if (length > GameDataSerializer::MaxLength)
        throw std::length_error("Too long " + std::string(what) +
                                " is to be serialized. MaxLength: " + std::to_string(GameDataSerializer::MaxLength) +
                                " bytes, Tried: " + std::to_string(length) + " bytes");
}

size_t OldLength(ReadStream& stream) {
    int32_t length = 0;
    GameDataSerializer::DeSerialize(stream, length);
    if (length < 0 || static_cast<size_t>(length) > stream.bytes.size() - stream.position)
        throw std::range_error("a length of " + std::to_string(length) + " bytes, which the file doesn't have");
    return static_cast<size_t>(length);
}
}  // namespace

std::string_view ReadStream::Take(size_t count) {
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
    const std::string_view taken = stream.Take(length);
    bytes.assign(taken.begin(), taken.end());
    bytes.resize(length);
    return static_cast<uint16_t>(2 + taken.size());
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
    const std::string_view taken = stream.Take(OldLength(stream));
    bytes.assign(taken.begin(), taken.end());
    return static_cast<uint16_t>(4 + taken.size());
}

uint16_t GameDataSerializer::Serialize(std::string& stream, std::string_view text) {
    const std::string units = EncodeUtf16(text);
    RefuseLonger("string", units.size());
    Serialize(stream, static_cast<uint16_t>(units.size() / 2));
    stream += units;
    return static_cast<uint16_t>(2 + units.size());
}

uint16_t GameDataSerializer::Serialize(std::string& stream, const std::vector<uint8_t>& bytes) {
    RefuseLonger("array of bytes", bytes.size());
    Serialize(stream, static_cast<uint16_t>(bytes.size()));
    stream.append(bytes.begin(), bytes.end());
    return static_cast<uint16_t>(2 + bytes.size());
}
