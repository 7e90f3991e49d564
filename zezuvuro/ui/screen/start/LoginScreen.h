#pragma once

#include "base/Callback.h"
#include "corvex/ui/screen/ScreenBase.h"

namespace corvex {
class TextInput;
}

namespace zezuvuro {

using namespace corvex;

/// Lets developers choose whose farm to load, and forget downloaded files before.
class LoginScreen : public ScreenBase {
public:
    LoginScreen() { _isModal = true; }

    void init() override;
    void setOnLogin(Callback<> onLogin) { _onLogin = std::move(onLogin); }

private:
    void addButton(std::string_view name, std::string_view text, Callback<> action);
    void login();

    Ref<TextInput> _userId;
    Callback<> _onLogin;
};

} // namespace zezuvuro
