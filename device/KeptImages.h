#pragma once

#include "device/Image.h"

#include <functional>

namespace device {

/// For a process that starts the game again and again: it decodes each picture once, and from then on gives copies.
class KeptImages {
public:
    /// Until then nothing is kept.
    static void enable();

    /// The result of `decode`, from the cache if the same bytes were decoded before. On any thread.
    static Image find(std::string_view bytes, bool isCompact, const std::function<Image()>& decode);
};

} // namespace device
