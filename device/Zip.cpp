#include "device/Zip.h"

#include "base/Error.h"

#include <algorithm>
#include <memory>

#include <zip.h>

namespace device {

namespace {

/// No file of the game comes near it. An archive of a few bytes can claim to hold more than any memory.
constexpr std::size_t maxFileBytes = std::size_t(1) << 29;

std::string textOf(zip_error_t* error)
{
    std::string text = zip_error_strerror(error);
    zip_error_fini(error);
    return text;
}

} // namespace

ZipArchive::ZipArchive(std::string bytes, std::string name) : _bytes(std::move(bytes)), _name(std::move(name))
{
    if (_bytes.empty())
        throw Error("The archive \"", _name, "\" is empty.");
    zip_error_t error;
    zip_error_init(&error);
    zip_source_t* source = zip_source_buffer_create(_bytes.data(), _bytes.size(), 0, &error);
    _archive = source ? zip_open_from_source(source, ZIP_RDONLY, &error) : nullptr;
    if (!_archive) {
        if (source)
            zip_source_free(source);
        throw Error("The archive \"", _name, "\" cannot be read: ", textOf(&error), ".");
    }
    for (zip_int64_t place = 0; place < zip_get_num_entries(_archive, 0); ++place) {
        const char* fileName = zip_get_name(_archive, static_cast<zip_uint64_t>(place), ZIP_FL_ENC_GUESS);
        if (!fileName || !*fileName || std::string_view(fileName).ends_with('/'))
            continue;
        _fileNames.push_back(fileName);
        _places.push_back(static_cast<std::size_t>(place));
    }
}

ZipArchive::~ZipArchive()
{
    if (_archive)
        zip_discard(_archive);
}

bool ZipArchive::has(std::string_view fileName) const
{
    return std::find(_fileNames.begin(), _fileNames.end(), fileName) != _fileNames.end();
}

std::string ZipArchive::read(std::string_view fileName) const
{
    const auto found = std::find(_fileNames.begin(), _fileNames.end(), fileName);
    if (found == _fileNames.end())
        throw Error("The archive \"", _name, "\" has no file \"", fileName, "\".");
    const std::size_t place = _places[static_cast<std::size_t>(found - _fileNames.begin())];

    const std::unique_ptr<zip_file_t, decltype(&zip_fclose)> file(zip_fopen_index(_archive, place, 0), zip_fclose);
    if (!file)
        throw Error(
            "The file \"", fileName, "\" of the archive \"", _name, "\" cannot be read: ", zip_strerror(_archive), ".");
    std::string content;
    while (true) { // Not by the size that the archive states: that may be wrong.
        const std::size_t filled = content.size();
        content.resize(filled + std::max<std::size_t>(filled, 65536));
        const zip_int64_t count = zip_fread(file.get(), content.data() + filled, content.size() - filled);
        content.resize(filled + static_cast<std::size_t>(std::max<zip_int64_t>(count, 0)));
        if (count < 0 || content.size() > maxFileBytes)
            throw Error("The file \"", fileName, "\" of the archive \"", _name, "\" is damaged",
                count < 0 ? "." : ": it does not end.");
        if (count == 0)
            return content;
    }
}

} // namespace device
