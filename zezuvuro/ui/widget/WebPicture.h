#pragma once

#include "base/Events.h"

namespace device {
struct HttpReply;
struct Image;
} // namespace device
namespace stage {
class Texture;
}

namespace zezuvuro {

using namespace base;

/// A picture from an address that another player has chosen, so it is fetched with limits. All who hold the same
/// address share one picture; the last Ref frees it, or cancels its download.
class WebPicture : public EventDispatcher {
public:
    static constexpr std::size_t MAX_BYTES = 1 << 20;
    static constexpr std::uint32_t MAX_SIDE = 1024;
    /// Dispatched once, when there is a texture or an error.
    static constexpr const char* ENDED = "ENDED";

    /// Null for anything but an https address. After a failure the next call fetches the picture again.
    static Ref<WebPicture> get(const std::string& address);
    /// Throws if the bytes are no PNG or JPEG, or the picture is too large. Runs on any thread.
    static device::Image decode(std::string_view bytes, std::string_view address);

    explicit WebPicture(std::string address);
    ~WebPicture() override;

    /// Null until it has arrived.
    const Ref<stage::Texture>& texture() const { return _texture; }
    const std::string& error() const { return _error; }

protected:
    void onConstruct() override;

private:
    void onFetched(device::HttpReply& reply);
    void fail(std::string error);

    std::string _address;
    Ref<Object> _work; // The download, then the decoding.
    Ref<stage::Texture> _texture;
    std::string _error;
};

} // namespace zezuvuro
