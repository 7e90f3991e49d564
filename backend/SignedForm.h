#pragma once

#include <map>
#include <string>
#include <string_view>

namespace backend {

/// The parameters of a request from a game that knows the secret.
class SignedForm {
public:
    /// Throws when the signature is missing or wrong, or a value is not UTF-8. The signature holds for the text as it
    /// was sent, without the signature's own pair, and the secret behind it.
    SignedForm(std::string_view text, std::string_view secret);

    bool has(std::string_view key) const { return _params.contains(key); }
    /// Throws when it was not sent.
    const std::string& operator[](std::string_view key) const;
    std::string textOr(std::string_view key, std::string_view otherwise) const;

private:
    std::map<std::string, std::string, std::less<>> _params;
};

} // namespace backend
