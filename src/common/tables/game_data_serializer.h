#pragma once

#include <concepts>
#include <cstdint>
#include <cstring>
#include <filesystem>
#include <iosfwd>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/reflect.h"

// Bytes on their way in. What is missing at the end reads as zero, a text ends there, and isCutShort tells.
struct ReadStream {
    std::string_view bytes;
    size_t position = 0;
    bool isCutShort = false;
    std::string file = {};  // what they are, when they came from one

    bool IsAtEnd() const { return position >= bytes.size(); }
    std::string_view Take(size_t count);
};

// How the table files write values: numbers lowest byte first, flags and enumerators as one byte, texts as a 16-bit
// count and that many UTF-16 units, lists of bytes after a 16-bit length. In memory texts are UTF-8. Every operation
// answers how many bytes it took or wrote.
class GameDataSerializer {
public:
    static constexpr size_t MaxLength = 65533;  // bytes of a text or of a list; longer ones throw std::length_error

    template<class T>
        requires std::is_arithmetic_v<T>
    static uint16_t DeSerialize(ReadStream& stream, T& value) {
        const std::string_view bytes = stream.Take(sizeof(T));
        char all[sizeof(T)] = {};
        bytes.copy(all, sizeof(T));
        if constexpr (std::same_as<T, bool>)
            value = all[0] != 0;
        else
            std::memcpy(&value, all, sizeof(T));
        return sizeof(T);
    }
    template<class E>
        requires std::is_enum_v<E>
    static uint16_t DeSerialize(ReadStream& stream, E& value) {
        uint8_t number = 0;
        DeSerialize(stream, number);
        const auto names = TypeOf<E>().enumerators;
        if (number >= names.size() || names[number].empty())
            throw std::range_error("Deserialized value " + std::to_string(number) + " is not defined in enum type " +
                                   std::string(TypeName<E>()) + ".");
        value = static_cast<E>(number);
        return 1;
    }
    static uint16_t DeSerialize(ReadStream& stream, std::string& text);
    // A list that is longer than what is read keeps its length and its end: the answer tells how much came.
    static uint16_t DeSerialize(ReadStream& stream, std::vector<uint8_t>& bytes);
    static uint16_t SeekToEndOfString(ReadStream& stream);

    // Files from before the counts had 16 bits: lengths are 32-bit numbers of bytes.
    static uint16_t DeSerializeOldString(ReadStream& stream, std::string& text);
    static uint16_t DeSerializeOldBytes(ReadStream& stream, std::vector<uint8_t>& bytes);

    template<class T>
        requires std::is_arithmetic_v<T>
    static uint16_t Serialize(std::string& stream, T value) {
        stream.append(reinterpret_cast<const char*>(&value), sizeof(T));
        return sizeof(T);
    }
    template<class E>
        requires std::is_enum_v<E>
    static uint16_t Serialize(std::string& stream, E value) {
        const auto number = static_cast<int64_t>(value);
        if (number < 0 || number > 255) throw std::overflow_error("an enumerator that doesn't fit a byte");
        return Serialize(stream, static_cast<uint8_t>(number));
    }
    static uint16_t Serialize(std::string& stream, std::string_view text);
    static uint16_t Serialize(std::string& stream, const std::string& text) {
        return Serialize(stream, std::string_view(text));
    }
    static uint16_t Serialize(std::string& stream, const std::vector<uint8_t>& bytes);

    // The two numbers with which files begin: the version of the sheet and that of its columns.
    static void WriteFileHeader(std::string& stream, int32_t csvRevision, int32_t templateRevision);
    static void ReadFileHeader(ReadStream& stream, int32_t& csvRevision, int32_t& templateRevision);
    // Null when the file can't be opened. The first empties it, the second has read all of it.
    static std::unique_ptr<std::ofstream> WriteFileStream(const std::filesystem::path& path);
    static std::unique_ptr<ReadStream> ReadFileStream(const std::filesystem::path& path);
};
