#include <algorithm>
#include <benchmark/benchmark.h>

namespace {

/// Prints in the format that the arguments ask for, and notes whether all could be measured.
class Reporter : public benchmark::BenchmarkReporter {
public:
    bool ReportContext(const Context& context) override { return _printer->ReportContext(context); }
    void ReportRuns(const std::vector<Run>& runs) override
    {
        hasFailed |= std::ranges::any_of(runs, &Run::error_occurred);
        _printer->ReportRuns(runs);
    }
    void Finalize() override { _printer->Finalize(); }

    bool hasFailed = false;

private:
    BenchmarkReporter* const _printer = benchmark::CreateDefaultDisplayReporter(); // The library keeps it.
};

} // namespace

/// Ends with 1 if a benchmark could not measure what it should.
int main(int count, char** arguments)
{
    benchmark::Initialize(&count, arguments);
    Reporter reporter;
    if (benchmark::ReportUnrecognizedArguments(count, arguments) || benchmark::RunSpecifiedBenchmarks(&reporter) == 0)
        return 1;
    return reporter.hasFailed;
}
