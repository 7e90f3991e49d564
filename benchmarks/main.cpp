#include <algorithm>
#include <benchmark/benchmark.h>

/// Ends with 1 if a benchmark could not measure what it should.
int main(int count, char** arguments)
{
    struct Reporter : benchmark::ConsoleReporter {
        Reporter() : ConsoleReporter(OO_None) {}
        void ReportRuns(const std::vector<Run>& runs) override
        {
            hasFailed |= std::ranges::any_of(runs, &Run::error_occurred);
            ConsoleReporter::ReportRuns(runs);
        }
        bool hasFailed = false;
    } reporter;
    benchmark::Initialize(&count, arguments);
    if (benchmark::ReportUnrecognizedArguments(count, arguments) || benchmark::RunSpecifiedBenchmarks(&reporter) == 0)
        return 1;
    return reporter.hasFailed;
}
