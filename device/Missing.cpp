// Everything of this layer that is declared and still to be built.
#include "device/Crypto.h"
#include "device/desktop/Desktop.h"
#include "device/FileLoader.h"
#include "device/Zip.h"

namespace device {
namespace {

[[noreturn]] void missing(const char* what)
{
    throw Error(what, " is not built yet.");
}

} // namespace

Folder::Folder(std::string path) : _path(std::move(path)) {}
bool Folder::has(std::string_view) const
{
    missing(__func__);
}
std::string Folder::read(std::string_view) const
{
    missing(__func__);
}
double Folder::size(std::string_view) const
{
    missing(__func__);
}
void Folder::write(std::string_view, std::string_view)
{
    missing(__func__);
}
void Folder::remove(std::string_view)
{
    missing(__func__);
}
void Folder::move(std::string_view, Folder&, std::string_view)
{
    missing(__func__);
}
std::string Folder::address(std::string_view) const
{
    missing(__func__);
}

StoredRecord::StoredRecord(Ref<Folder> folder, std::string file, Value members)
    : _folder(folder), _file(std::move(file)), _members(members)
{
}
StoredRecord::Flush StoredRecord::flush()
{
    missing(__func__);
}
Ref<StoredRecord> KeyValueStore::open(std::string_view)
{
    missing("KeyValueStore");
}

std::string_view HttpReply::header(std::string_view) const
{
    missing("HttpReply");
}
void HttpTransfer::onDispose()
{
    Object::onDispose();
}
struct HttpClient::Worker {};
HttpClient::HttpClient() = default;
HttpClient::~HttpClient() = default;
Ref<HttpTransfer> HttpClient::send(HttpRequest, Callback<void(const HttpReply&)>)
{
    missing("HttpClient");
}
void HttpClient::poll() {}
void HttpClient::onDispose()
{
    Object::onDispose();
}

Image decodeImage(std::string_view, std::string_view)
{
    missing(__func__);
}
std::string encodePng(const Image&)
{
    missing(__func__);
}

struct Workers::Pool {};
Workers::Workers() = default;
Workers::~Workers() = default;
Ref<WorkerTask> Workers::start(std::function<void()>, std::function<void(std::string)>)
{
    missing("Workers");
}
void Workers::poll() {}
void Workers::onDispose()
{
    Object::onDispose();
}

Sound::Sound(std::string, const std::string&)
{
    missing("Sound");
}
double Sound::lengthMillis() const
{
    missing("Sound");
}
double SoundChannel::positionMillis() const
{
    missing("SoundChannel");
}
void SoundChannel::setTransform(SoundTransform)
{
    missing("SoundChannel");
}
void SoundChannel::onDispose()
{
    Object::onDispose();
}
SoundOutput::SoundOutput() = default;
Ref<SoundChannel> SoundOutput::play(const Ref<Sound>&, double, SoundTransform)
{
    missing("SoundOutput");
}
void SoundOutput::poll() {}
void SoundOutput::mix(float*, int)
{
    missing("SoundOutput");
}
void SoundOutput::onDispose()
{
    Object::onDispose();
}

ZipArchive::ZipArchive(std::string, std::string)
{
    missing("ZipArchive");
}
ZipArchive::~ZipArchive() = default;
bool ZipArchive::has(std::string_view) const
{
    missing("ZipArchive");
}
std::string ZipArchive::read(std::string_view) const
{
    missing("ZipArchive");
}

std::string hmacSha1(std::string_view, std::string_view)
{
    missing(__func__);
}
std::string toBase64(std::string_view)
{
    missing(__func__);
}
std::optional<std::string> fromBase64(std::string_view)
{
    missing(__func__);
}
std::string toHex(std::string_view)
{
    missing(__func__);
}
std::optional<std::string> fromHex(std::string_view)
{
    missing(__func__);
}
std::string encryptBlowfish(std::string_view, std::string_view, std::string_view)
{
    missing(__func__);
}
std::string decryptBlowfish(std::string_view, std::string_view, std::string_view)
{
    missing(__func__);
}
std::string rc4(std::string_view, std::string_view)
{
    missing(__func__);
}
std::string deflateRaw(std::string_view)
{
    missing(__func__);
}
std::string inflateRaw(std::string_view, std::size_t)
{
    missing(__func__);
}
std::string randomBytes(std::size_t)
{
    missing(__func__);
}
std::string newUuid()
{
    missing(__func__);
}

struct FileLoader::Item {};
FileLoader::FileLoader(const Device&, int) {}
FileLoader::~FileLoader() = default;
void FileLoader::add(FileToLoad)
{
    missing("FileLoader");
}
void FileLoader::start()
{
    missing("FileLoader");
}
void FileLoader::clear()
{
    missing("FileLoader");
}
double FileLoader::progress() const
{
    missing("FileLoader");
}
bool FileLoader::isLoaded(std::string_view) const
{
    missing("FileLoader");
}
const std::string& FileLoader::bytes(std::string_view) const
{
    missing("FileLoader");
}
Image* FileLoader::image(std::string_view) const
{
    missing("FileLoader");
}
Ref<Sound> FileLoader::sound(std::string_view) const
{
    missing("FileLoader");
}
void FileLoader::release(std::string_view)
{
    missing("FileLoader");
}
void FileLoader::onDispose()
{
    Object::onDispose();
}

Desktop::Desktop(const DesktopSettings&)
{
    missing("Desktop");
}
Desktop::~Desktop() = default;
void Desktop::rest() {}

} // namespace device
