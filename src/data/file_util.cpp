#include "data/file_util.h"

#include "engine/encoding.h"
#include "engine/files.h"

bool FileUtil::WriteFile(std::string_view path, std::string_view text, bool isCompress) {
    return Files::WritePrivate(path, isCompress ? Encoding::Zip(text) : std::string(text));
}

std::optional<std::string> FileUtil::ReadFile(std::string_view path, bool isCompress) {
    auto bytes = Files::ReadPrivate(path);
    return bytes && isCompress ? Encoding::Unzip(*bytes) : bytes;
}
