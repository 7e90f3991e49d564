#pragma once

namespace base {

/// Frees the names that come up during its life, for a program that reads strangers' texts without end. No Name and no
/// record from that time may outlive it. There is one at a time.
class PassingNames {
public:
    PassingNames();
    ~PassingNames();
    PassingNames(const PassingNames&) = delete;
};

} // namespace base
