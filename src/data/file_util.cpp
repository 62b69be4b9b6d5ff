#include "data/file_util.h"

#include "engine/encoding.h"
#include "engine/files.h"

bool FileUtil::WriteFile(std::string_view path, std::string_view text, bool isCompress,
                         std::string_view pathForBefore) {
    return Files::WritePrivate(path, isCompress ? Encoding::Zip(text) : std::string(text), pathForBefore);
}

std::optional<std::string> FileUtil::ReadFile(std::string_view path, bool isCompress) {
    auto bytes = Files::ReadPrivate(path);
    return bytes && isCompress ? Encoding::Unzip(*bytes) : bytes;
}
