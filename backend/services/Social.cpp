// What players see of each other, and do for each other.
#include "backend/PublicView.h"
#include "backend/services/Service.h"
#include "base/Json.h"

namespace backend {

using base::Error;

namespace {

std::string getFriendData(const Call& call)
{
    const std::optional<int> uid = uidOfPublicId(call.form["friendPlatform"], call.form["friendPlatformId"]);
    const std::optional<std::string> userData = uid ? call.players.userData(*uid) : std::nullopt;
    if (!userData)
        throw Error("This player is unknown here.");
    const Value record = base::parseJson(*userData);
    Value farm = publicIdentity(*uid, record);
    farm.set("userData", recordForVisitor(record, call.caller().uid));
    return toJson(Value::record({{"friendData", farm}, {"pendingActions", Value::record()}}));
}

std::string getPendingActions(const Call&)
{
    return R"({"pendingActions":{}})"; // Players cannot do anything for each other yet.
}

} // namespace

ServiceTable socialServices()
{
    static constexpr Service services[] = {
        {"service/getFriendData", getFriendData},
        {"service/getPendingActions", getPendingActions},
    };
    return services;
}

} // namespace backend
