#include "app/Options.h"

#include "base/Convert.h"
#include "base/Error.h"

Options::Options(int count, char** arguments)
{
    for (int i = 1; i < count; ++i) {
        const std::string_view name = arguments[i];
        if (name == "--log" || name == "--check") {
            (name == "--log" ? isLogged : isCheck) = true;
            continue;
        }
        const char* value = i + 1 < count ? arguments[++i] : nullptr;
        if (name == "--environment" && value)
            environment = value;
        else if (name == "--backend" && value)
            backend = value;
        else if (name == "--picture" && value)
            picture = value;
        else if (name == "--after" && value && base::textToNumber(value) >= 0)
            seconds = base::textToNumber(value);
        else
            throw base::Error("I do not understand \"", name, "\". --help tells what there is.");
    }
}
