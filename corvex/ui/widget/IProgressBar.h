#pragma once

#include <string>

namespace corvex {

/// Shows how far something is, from 0 to 1.
class IProgressBar {
public:
    virtual ~IProgressBar() = default;

    virtual double progress() const = 0;
    /// What lies outside of 0 to 1 is brought there.
    virtual void setProgress(double progress) = 0;
    /// Where the bar grows to: "right", "left", "up" or "down". Empty for none, which means "right".
    virtual const std::string& progressDirection() const = 0;
    virtual void setProgressDirection(const std::string& direction) = 0;
};

} // namespace corvex
