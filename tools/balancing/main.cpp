#include "base/Json.h"
#include "corvex/utils/Debugger.h"
#include "tests/support/farmer/careers.h"
#include "tests/support/ProjectFiles.h"

#include <iomanip>
#include <iostream>
#include <numeric>
#include <sstream>

using namespace zezuvuro;

namespace {

template <class Part> std::ostream& right(int width, const Part& part)
{
    return std::cout << std::setw(width) << part;
}

std::string duration(double minutes)
{
    std::ostringstream text;
    text << std::fixed << std::setprecision(1) << (minutes < 100 ? minutes : minutes / 60)
         << (minutes < 100 ? " min" : " h");
    return text.str();
}

void showLevel(const LevelPlayed& level, double averageMinutes)
{
    const QuickFarmer::Account& account = level.account;
    const auto done = [&](std::string_view deed) {
        const auto found = account.deeds.find(deed);
        return found == account.deeds.end() ? 0 : found->second;
    };
    right(9, duration(averageMinutes));
    right(9, toInt32(account.coinsEarned()));
    right(7, toInt32(100 * account.shareOfOrders()));
    right(9, toInt32(level.coinsLeft));
    right(9, done("harvest"));
    right(6, done("collect goods"));
    right(7, done("deliver an order")) << " |";
}

void showLevels()
{
    struct Career {
        explicit Career(QuickFarmer::Care care) : levels(playAllLevels(care)), minutes(averageMinutes(care)) {}

        std::vector<LevelPlayed> levels;
        std::vector<double> minutes;
    };
    const Career keen(QuickFarmer::Care::keen), careless(QuickFarmer::Care::careless);
    const char* columns = "     time   coins orders     left harvests  made orders |";
    std::cout << std::setw(62) << "the keen player |" << std::setw(58) << "the careless player |"
              << "\nlevel" << columns << "   " << columns << " new at the next level\n";
    for (std::size_t level = 1; level <= std::max(keen.levels.size(), careless.levels.size()); ++level) {
        right(5, level);
        for (const Career* career : {&keen, &careless})
            if (level <= career->levels.size())
                showLevel(career->levels[level - 1], career->minutes[level - 1]);
            else
                right(58, "out of reach |");
        for (const std::string& key : newsOf(static_cast<int>(level) + 1))
            std::cout << " " << key;
        std::cout << "\n";
    }
}

void showContests()
{
    const Value calendar = parseJson(device::readFile(projectFile("content/contests.json")));
    const std::vector<Contestant> contestants = trainContestants();
    for (const Value& contest : calendar["contests"].items()) {
        std::cout << "\n" << std::left << std::setw(16) << toText(contest["remark"]) << std::right;
        right(6, "least");
        right(6, "fair");
        for (const Contestant& contestant : contestants)
            right(9, concat({"level ", contestant.level}));
        std::cout << "   of which at the first";
        for (const Value& action : contest["actions"].items())
            std::cout << ", " << toText(action["devName"]);
        std::cout << "\n";
        for (const Routine& routine : routines) {
            std::vector<Karma> earned;
            for (const Contestant& contestant : contestants)
                earned.push_back(playContest(contestant, contest, toNumber(calendar["lengthHours"]), routine));
            std::cout << std::left << std::setw(16) << routine.tier << std::right;
            right(6, toInt(contest["tiers"][routine.tier]["minKarma"]));
            right(6, fairKarma(earned));
            for (const Karma& karma : earned)
                right(9, std::accumulate(karma.begin(), karma.end(), 0));
            std::cout << "  ";
            for (const int karma : earned.front())
                std::cout << " " << karma;
            std::cout << std::endl;
        }
    }
}

} // namespace

int main(int count, char** arguments)
{
    Debugger::enabled = false;
    const std::string_view wanted = count > 1 ? arguments[1] : "";
    if (wanted != "" && wanted != "--contests") {
        std::cerr << "tools/balance --help tells how to use it.\n";
        return 1;
    }
    wanted.empty() ? showLevels() : showContests();
    return 0;
}
