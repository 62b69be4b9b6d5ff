/*
 * Packs resources into the bytes of a bundle and reads them back, from a mapped file or from
 * memory. Open and Read both hand the bytes to Take, which checks sign and checksum before it cuts
 * them into assets. The contents are views into that memory, so m_memory must live as long as the
 * bundle, and whoever uses a content has to hold the bundle.
 */
#include "bundles/asset_bundle.h"

#include <fcntl.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>
#include <zlib.h>

#include "engine/encoding.h"

namespace {
constexpr std::string_view Sign = "BFB1";

template<class T> void PutNumber(T number, std::string& bytes) {
    // The lowest byte goes first, whatever the machine: 258 as four bytes becomes 2, 1, 0, 0.
    for (size_t i = 0; i < sizeof(T); ++i) bytes += static_cast<char>(number >> 8 * i);
}
// False when the bytes end before.
template<class T> bool TakeNumber(std::string_view& bytes, T& number) {
    if (bytes.size() < sizeof(T)) return false;
    number = 0;
    // Without the cast to uint8_t a byte above 127 could be negative and would set all higher bits
    // as well.
    for (size_t i = 0; i < sizeof(T); ++i) number |= T{static_cast<uint8_t>(bytes[i])} << 8 * i;
    bytes.remove_prefix(sizeof(T));
    return true;
}

void PutText(std::string_view text, std::string& bytes) {
    PutNumber<uint64_t>(text.size(), bytes);
    bytes += text;
}
template<class Text> bool TakeText(std::string_view& bytes, Text& text) {
    uint64_t size = 0;
    // The length is compared with what is left and never added to anything, so even a huge one
    // can't overflow.
    if (!TakeNumber(bytes, size) || size > bytes.size()) return false;
    // Copies into a string, but a string_view goes on pointing into the bundle's memory.
    text = bytes.substr(0, size);
    bytes.remove_prefix(size);
    return true;
}

uint32_t SumOf(std::string_view bytes) {
    return static_cast<uint32_t>(crc32_z(0, reinterpret_cast<const Bytef*>(bytes.data()), bytes.size()));
}
}  // namespace

std::shared_ptr<const AssetBundle> AssetBundle::Open(const std::filesystem::path& file) {
    const int descriptor = open(file.c_str(), O_RDONLY | O_CLOEXEC);
    if (descriptor < 0) return nullptr;
    struct stat status{};
    // An empty file counts as a failure here, since mmap takes no length of zero.
    const size_t size = fstat(descriptor, &status) == 0 ? static_cast<size_t>(status.st_size) : 0;
    void* memory = size ? mmap(nullptr, size, PROT_READ, MAP_PRIVATE, descriptor, 0) : MAP_FAILED;
    // The mapping stays valid without the descriptor.
    close(descriptor);
    if (memory == MAP_FAILED) return nullptr;

    const auto bundle = std::make_shared<AssetBundle>();
    // Unmaps when the last owner lets go, also when Take refuses the bytes just below.
    bundle->m_memory = std::shared_ptr<const void>(memory, [size](void* mapped) { munmap(mapped, size); });
    return bundle->Take({static_cast<const char*>(memory), size}) ? bundle : nullptr;
}

std::shared_ptr<const AssetBundle> AssetBundle::Read(std::string bytes) {
    const auto bundle = std::make_shared<AssetBundle>();
    // The string gets a fixed place on the heap before Take points into it. Moving it afterwards
    // could move the characters of a short one.
    const auto memory = std::make_shared<const std::string>(std::move(bytes));
    bundle->m_memory = memory;
    return bundle->Take(*memory) ? bundle : nullptr;
}

bool AssetBundle::Take(std::string_view bytes) {
    uint32_t sum = 0;
    if (!bytes.starts_with(Sign)) return false;
    bytes.remove_prefix(Sign.size());
    // The sum covers what follows it, so it has to be taken off the bytes before SumOf sees them.
    if (!TakeNumber(bytes, sum) || SumOf(bytes) != sum) return false;
    while (!bytes.empty()) {
        Asset asset;
        if (!TakeText(bytes, asset.name) || !TakeText(bytes, asset.kind) || !TakeText(bytes, asset.content))
            return false;
        m_assets.push_back(std::move(asset));
    }
    return true;
}

std::string AssetBundle::Write(std::span<const Asset> assets) {
    std::string all;
    for (const Asset& asset : assets) {
        PutText(asset.name, all);
        PutText(asset.kind, all);
        PutText(asset.content, all);
    }
    std::string bytes(Sign);
    PutNumber(SumOf(all), bytes);
    return bytes + all;
}

const AssetBundle::Asset* AssetBundle::Find(std::string_view assetName) const {
    const auto found = std::ranges::find_if(m_assets, [&](const Asset& asset) {
        // "UI/#Common/Icon" is found as "Icon". Without a slash rfind gives npos, and npos + 1 is
        // 0, so the whole name counts.
        return std::string_view(asset.name).substr(asset.name.rfind('/') + 1) == assetName;
    });
    return found == m_assets.end() ? nullptr : &*found;
}

std::string AssetBundleManifest::HashOf(std::string_view bytes) {
    std::string hash;
    // Half of the 32 bytes of a SHA-256, with two digits for each byte.
    for (const char each : Encoding::Sha256(bytes).substr(0, 16))
        hash += fmt::format("{:02x}", static_cast<uint8_t>(each));
    return hash;
}
