#include "zezuvuro/data/static/SequenceData.h"
#include "corvex/core/ObjectConstructor.h"
#include "tests/zezuvuro/data/static/DefinitionsFixture.h"

using namespace zezuvuro;

namespace {

std::string done;

struct NamedStep : Action {
    explicit NamedStep(std::string stepName) : name(std::move(stepName)) {}
    void start() override
    {
        Action::start();
        done += name;
        complete();
    }
    std::string name;
};

std::string step(const std::string& name)
{
    return R"({"classType": "NamedStep", "args": [")" + name + "\"]}";
}

} // namespace

TEST_F(DefinitionsTest, sequencesExpandInPlaceAtEitherEndOfAQueue)
{
    ObjectConstructor::instance()->add<NamedStep, Action>("NamedStep");
    add<TutorialData>("lesson", R"({"sequence": {"key": "inner", "actions": [)" + step("c") + "]}}");
    Ref<SequenceData> outer =
        add<SequenceData>("outer", R"({"actions": [)" + step("a") + R"(, "inner", "unknown", )" + step("b") + "]}");

    for (auto [unshift, order] : {std::pair(false, "xacb"), std::pair(true, "acbx")}) {
        done.clear();
        auto queue = make<ActionQueue>();
        queue->enqueueAction(make<NamedStep>("x"));
        outer->enqueueToActionQueue(queue, unshift);
        queue->start();
        EXPECT_EQ(done, order);
    }
}
