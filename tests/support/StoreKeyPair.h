#pragma once

#include <string>
#include <string_view>

namespace zezuvuro {

/// Signs receipts as the platform's store does, with a key that is made for this process.
class StoreKeyPair {
public:
    /// As the backend takes it.
    static std::string publicKey();
    static std::string sign(std::string_view receipt);
};

} // namespace zezuvuro
