#include "app/Options.h"

#include "base/Convert.h"
#include "base/Error.h"

const char* const Options::help = R"(./run                plays the game
    --environment NAME                debug, dev, stage or prod: how much it shows to developers; prod
    --log                             writes what happens, in any environment
    --backend FILE                    plays at another backend, whose access.json this is; see ./run --backend-only
    --picture FILE --after SECONDS    runs without a window, writes a PNG of what it shows then, and ends
    --check                           starts without a window and without waiting for anybody, tells how long it took
                                      to the farm, and ends; with --picture FILE it writes one of the farm
)";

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
