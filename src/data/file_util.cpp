/*
 * Adds optional zipping to the reading and writing of private files, and words the log lines for
 * JSON that can't be read.
 */
#include "data/file_util.h"

#include "engine/encoding.h"
#include "engine/files.h"
#include "engine/log.h"

std::string FileUtil::Compress(std::string_view bytes) { return Encoding::Zip(bytes); }

std::optional<std::string> FileUtil::Decompress(std::string_view bytes) { return Encoding::Unzip(bytes); }

bool FileUtil::WriteFile(std::string_view path, std::string_view bytes, bool isCompress,
                         std::string_view pathForBefore) {
    return Files::WritePrivate(path, isCompress ? Compress(bytes) : std::string(bytes), pathForBefore);
}

std::optional<std::string> FileUtil::ReadFile(std::string_view path, bool isCompress) {
    auto bytes = Files::ReadPrivate(path);
    // A file that can't be read stays none and isn't unzipped.
    return bytes && isCompress ? Decompress(*bytes) : bytes;
}

bool FileUtil::CompareFile(std::string_view first, std::string_view second) {
    const auto bytes = Files::ReadPrivate(first);
    // The first must be readable even when both paths are equal; only the second read is spared
    // then.
    return bytes && (first == second || bytes == Files::ReadPrivate(second));
}

void FileUtil::LogInvalid(std::string_view name, std::string_view mistake) {
    // ReadJsonData has no name to give unless its caller passed one.
    if (name.empty())
        Log::Error("FileUtil ReadJsonData() : invalid data!!! {}", mistake);
    else
        Log::Error("FileUtil ReadJsonFile() : invalid data!!! {} {}", name, mistake);
}
