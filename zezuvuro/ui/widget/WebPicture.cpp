#include "zezuvuro/ui/widget/WebPicture.h"

#include "corvex/core/Runtime.h"
#include "device/Device.h"
#include "device/Http.h"
#include "device/Image.h"
#include "device/pictureSize.h"
#include "device/Workers.h"
#include "stage/Texture.h"

#include <map>

namespace zezuvuro {

using corvex::Runtime;

namespace {

constexpr double maxSeconds = 30;

struct HeldPictures : Object {
    static constexpr corvex::Life life = corvex::Life::untilAnyRestart;
    std::map<std::string, WeakRef<WebPicture>> byAddress;
};

} // namespace

Ref<WebPicture> WebPicture::get(const std::string& address)
{
    if (!address.starts_with("https://"))
        return nullptr;
    const Ref<HeldPictures> held = Runtime::current().service<HeldPictures>();
    std::erase_if(held->byAddress, [](const auto& entry) { return !entry.second || !entry.second->error().empty(); });
    Ref<WebPicture> picture = held->byAddress[address].lock();
    if (!picture)
        held->byAddress[address] = picture = make<WebPicture>(address);
    return picture;
}

device::Image WebPicture::decode(std::string_view bytes, std::string_view address)
{
    if (const std::uint32_t side = device::longerSide(bytes); side == 0 || side > MAX_SIDE)
        throw Error("\"", address, "\" is no PNG or JPEG of at most ", MAX_SIDE, " pixels.");
    return device::decodeImage(bytes, address);
}

WebPicture::WebPicture(std::string address) : _address(std::move(address)) {}

WebPicture::~WebPicture()
{
    if (_work)
        _work->dispose();
}

// The callbacks do not hold the picture: the destructor cancels them.

void WebPicture::onConstruct()
{
    EventDispatcher::onConstruct();
    _work = Runtime::current().device().http->send({.url = _address, .totalSeconds = maxSeconds, .maxBytes = MAX_BYTES},
        unowned([this](device::HttpReply& reply) { Ref<WebPicture>(this)->onFetched(reply); }));
}

void WebPicture::onFetched(device::HttpReply& reply)
{
    if (!reply.isComplete())
        return fail(reply.error);
    _work = Runtime::current().device().workers->run<device::Image>(
        [bytes = std::move(reply.body), address = _address] { return decode(bytes, address); },
        unowned([this](device::Workers::Outcome<device::Image>& outcome) {
            const Ref<WebPicture> self = this;
            if (!outcome.result)
                return fail(outcome.error);
            _texture = make<stage::Texture>(std::move(*outcome.result), stage::Texture::Options{.hasMipmaps = true});
            dispatch(ENDED);
        }));
}

void WebPicture::fail(std::string error)
{
    _error = std::move(error);
    dispatch(ENDED);
}

} // namespace zezuvuro
