#pragma once

#include <map>
#include <string>

/// The parameters of a request as a server reads them. It shares no code with the game's client, and may be used on any
/// thread.
struct SentForm {
    explicit SentForm(std::string_view text);

    /// Computes the signature anew.
    bool isSignedWith(const std::string& secret) const;

    struct CaseInsensitive {
        bool operator()(const std::string& a, const std::string& b) const;
    };
    std::map<std::string, std::string, CaseInsensitive> params;
};
