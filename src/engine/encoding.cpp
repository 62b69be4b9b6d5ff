/*
 * Converts byte strings to and from base64 and gzip, and one way to UTF-16 and SHA-256, with
 * OpenSSL and zlib doing the work. The functions share no state and may be called in any order.
 * Decoders that need whole input answer with an empty optional when it is bad, while zlib failing
 * to set up or a missing digest raises an exception. Both ways of unzipping run through one loop
 * and differ in what they make of a broken stream.
 */
#include "engine/encoding.h"

#include <stdexcept>

#include <openssl/evp.h>
#include <zlib.h>

#include "engine/utf8.h"

namespace {
constexpr int GzipFormat = 15 + 16;  // the largest window, with gzip's header and trailer

// Answers whether the stream was whole; what came out of it before a fault stays.
bool Inflate(std::string_view bytes, size_t limit, std::string& unzipped) {
    z_stream stream{};
    if (inflateInit2(&stream, GzipFormat) != Z_OK) throw std::bad_alloc();
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(bytes.data()));
    stream.avail_in = static_cast<uInt>(bytes.size());
    int status = Z_OK;
    // Ends at the stream's end, at the limit or on an error. zlib also reports an error
    // (Z_BUF_ERROR) when the input has run out and no progress is possible, so a truncated stream
    // can't keep this going.
    while (status == Z_OK && unzipped.size() < limit) {
        const size_t before = unzipped.size();
        // 100 bytes of input get room for 464 at first, then 928, then 1856, cut at the limit.
        unzipped.resize(std::min(limit, std::max<size_t>(before * 2, bytes.size() * 4 + 64)));
        stream.next_out = reinterpret_cast<Bytef*>(unzipped.data() + before);
        stream.avail_out = static_cast<uInt>(unzipped.size() - before);
        status = inflate(&stream, Z_NO_FLUSH);
        // Gives back the room that wasn't filled, so that the size is again the count of real
        // bytes, which the next round appends to.
        unzipped.resize(unzipped.size() - stream.avail_out);
    }
    inflateEnd(&stream);
    return status == Z_STREAM_END;
}
}  // namespace

std::u16string Encoding::ToUtf16(std::string_view text) {
    std::u16string units;
    units.reserve(text.size());
    for (size_t at = 0; at < text.size();) {
        const char32_t letter = Utf8::Next(text, at);
        if (letter >= 0x10000) {
            // Beyond 16 bits a letter takes two units of ten bits each: U+1F600 leaves 0xF600,
            // which becomes 0xD83D and 0xDE00.
            units += static_cast<char16_t>(0xD800 + ((letter - 0x10000) >> 10));
            units += static_cast<char16_t>(0xDC00 + ((letter - 0x10000) & 0x3FF));
        } else {
            units += static_cast<char16_t>(letter);
        }
    }
    return units;
}

std::string Encoding::ToBase64(std::string_view bytes) {
    // Four digits for each begun group of three bytes, and one more for the zero that
    // EVP_EncodeBlock writes behind them: 5 bytes need 9, of which 8 stay.
    std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');
    const int length =
        EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()),
                        reinterpret_cast<const unsigned char*>(bytes.data()), static_cast<int>(bytes.size()));
    text.resize(length);
    return text;
}

std::optional<std::string> Encoding::FromBase64(std::string_view text) {
    if (text.size() % 4 != 0) return std::nullopt;
    const size_t padding = text.ends_with("==") ? 2 : text.ends_with('=') ? 1 : 0;
    const auto isDigit = [](char c) {
        return (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z') || (c >= '0' && c <= '9') || c == '+' || c == '/';
    };
    // Checked here because EVP_DecodeBlock tolerates white space around the text. A "=" anywhere
    // but in the padding fails, too.
    if (!std::all_of(text.begin(), text.end() - static_cast<ptrdiff_t>(padding), isDigit)) return std::nullopt;
    std::string bytes(text.size() / 4 * 3, '\0');
    const int length =
        EVP_DecodeBlock(reinterpret_cast<unsigned char*>(bytes.data()),
                        reinterpret_cast<const unsigned char*>(text.data()), static_cast<int>(text.size()));
    if (length < 0) return std::nullopt;
    // The decoder counts padding as zero bytes: "TWE=" gives three, and the last must go to leave
    // "Ma".
    bytes.resize(bytes.size() - padding);
    return bytes;
}

std::string Encoding::Sha256(std::string_view bytes) {
    std::string digest(32, '\0');
    if (!EVP_Digest(bytes.data(), bytes.size(), reinterpret_cast<unsigned char*>(digest.data()), nullptr, EVP_sha256(),
                    nullptr))
        throw std::runtime_error("SHA-256 is missing");
    return digest;
}

std::string Encoding::Zip(std::string_view bytes) {
    z_stream stream{};
    if (deflateInit2(&stream, Z_BEST_COMPRESSION, Z_DEFLATED, GzipFormat, 8, Z_DEFAULT_STRATEGY) != Z_OK)
        throw std::bad_alloc();
    // With room for the worst case, a single call with Z_FINISH completes the stream.
    std::string zipped(deflateBound(&stream, bytes.size()), '\0');
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(bytes.data()));
    stream.avail_in = static_cast<uInt>(bytes.size());
    stream.next_out = reinterpret_cast<Bytef*>(zipped.data());
    stream.avail_out = static_cast<uInt>(zipped.size());
    deflate(&stream, Z_FINISH);
    zipped.resize(stream.total_out);
    deflateEnd(&stream);
    return zipped;
}

std::optional<std::string> Encoding::Unzip(std::string_view bytes, size_t limit) {
    std::string unzipped;
    if (!Inflate(bytes, limit, unzipped)) return std::nullopt;
    return unzipped;
}

std::string Encoding::Salvage(std::string_view bytes, size_t limit) {
    std::string unzipped;
    Inflate(bytes, limit, unzipped);
    return unzipped;
}
