#include "tests/support/inLanguage.h"

namespace zezuvuro {

namespace {

class DesktopIn : public device::System {
public:
    explicit DesktopIn(std::string language) : _language(std::move(language)) {}
    std::string language() const override { return _language; }

private:
    const std::string _language;
};

} // namespace

ScreenWorld::Options inLanguage(const std::string& language, ScreenWorld::Options options)
{
    options.beforeStart = [language, more = options.beforeStart](ScreenWorld& starting) {
        starting.device.system = make<DesktopIn>(language);
        if (more)
            more(starting);
    };
    return options;
}

} // namespace zezuvuro
