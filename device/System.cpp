#include "device/System.h"

namespace device {

void System::openLink(const std::string& address)
{
    for (const char* allowed : {"https://", "http://", "mailto:", "market://"})
        if (address.starts_with(allowed)) {
            openAllowedLink(address);
            return;
        }
    throw Error("\"", address, "\" is no address to open in a browser.");
}

} // namespace device
