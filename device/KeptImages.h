#pragma once

#include "device/Image.h"

#include <functional>

namespace device {

/// For a process that starts the game again and again: it decodes each picture once, and from then on gives copies.
class KeptImages {
public:
    /// Until then nothing is kept.
    static void enable();

    /// What `decode` gives, or gave for the same bytes. On any thread.
    static Image find(std::string_view bytes, bool isCompact, const std::function<Image()>& decode);
};

} // namespace device
