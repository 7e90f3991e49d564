#include "tests/support/SmallWorld.h"

#include <gmock/gmock.h>

using namespace zezuvuro;
using testing::ElementsAre;

namespace {

struct Messages : testing::Test {
    Messages() { messages->activate(); }

    void append(std::string_view json, bool show = true) { messages->appendMessages(parseJson(json), show); }
    /// The open dialogs, by message or layout, which are then closed in their order.
    std::vector<std::string> closeAll()
    {
        std::vector<std::string> seen;
        for (;;) {
            auto popups = std::exchange(world.popups->popups, {});
            auto dialogs = std::exchange(world.dialogs->dialogs, {});
            if (popups.empty() && dialogs.empty())
                return seen;
            for (RecordedPopups::Popup& popup : popups) {
                seen.push_back(popup.gift.message.empty() ? popup.layout : popup.gift.message);
                popup.gift.onGranted.callOnce();
                popup.gift.onClose.callOnce();
            }
            for (RecordedDialogs::Dialog& dialog : dialogs) {
                seen.push_back(dialog.text);
                dialog.onDone.callOnce();
            }
        }
    }

    SmallWorld world;
    const Ref<MessageManager> messages = make<MessageManager>();
};

TEST_F(Messages, comeOneByOneInTheOrderOfTheirPriority)
{
    append(R"({"1": {"messageId": 1, "type": "fuse", "priority": 5, "messageText": "last"},
        "2": {"messageId": 2, "type": "global", "priority": 1, "messageText": "first"},
        "3": {"messageId": 3, "type": "unknown", "priority": 2},
        "4": {"messageId": 4, "type": "global", "priority": 3, "messageText": "second"}})");
    EXPECT_EQ(world.dialogs->dialogs.size() + world.popups->popups.size(), 1);
    EXPECT_THAT(closeAll(), ElementsAre("first", "second", "last"));
    EXPECT_EQ(toJson(messages->serialize()), "[2,4,1]");
    append(R"({"4": {"messageId": "4", "type": "global", "messageText": "second"}})");
    EXPECT_THAT(closeAll(), ElementsAre()) << "It has been seen.";
}

TEST_F(Messages, forTheFarmDoNotComeElsewhere)
{
    constexpr const char* credit = R"({"1": {"messageId": 1, "type": "credit", "messageText": "a gift",
        "rewards": {"type": "currency", "item": "coins", "quantity": 5}}})";
    world.popups->isAtHome = false;
    append(credit);
    EXPECT_THAT(closeAll(), ElementsAre());
    world.popups->isAtHome = true;
    append(credit);
    ASSERT_EQ(world.popups->popups.size(), 1);
    EXPECT_EQ(world.popups->popups[0].gift.rewards.size(), 1);
    EXPECT_EQ(world.popups->popups[0].gift.source, "credit");
    EXPECT_THAT(closeAll(), ElementsAre("a gift"));
}

TEST_F(Messages, ofZizazuviThatWereBoughtOpenTheSuitcase)
{
    append(R"({"1": {"messageId": 1, "type": "purchase", "rewards": [{"type": "currency", "item": "zizazuvi"}]},
        "2": {"messageId": 2, "type": "purchase", "priority": 1, "initialClaim": true,
            "rewards": [{"type": "currency", "item": "zizazuvi"}, {"type": "currency", "item": "coins"}]},
        "3": {"messageId": 3, "type": "mailListReward", "priority": 2}})");
    EXPECT_THAT(closeAll(),
        testing::UnorderedElementsAre(
            "PURCHASE_ITEM_DELIVERED", "MAIL_LIST_REWARD_CONTENT", "PURCHASE_RECEIVED_PB_DIALOGUE"));
    EXPECT_EQ(world.player->mailListStatus(), PlayerInfo::MAIL_STATUS_SUBSCRIBED);
}

TEST_F(Messages, thatRestartTheGameDoSoOnceAndWhenThatIsSaved)
{
    constexpr const char* refresh =
        R"({"9": {"messageId": 9, "type": "global", "messageText": "New!", "refresh": true, "persistent": true}})";
    SaveManager::instance()->completeLoad();
    append(refresh);
    closeAll();
    ASSERT_EQ(world.backend->requests.size(), 1);
    EXPECT_EQ(CoreEngine::requestedRestart(), CoreEngine::Restart::none);
    append(R"({"1": {"messageId": 1, "type": "global", "messageText": "more"}})");
    EXPECT_THAT(closeAll(), ElementsAre()) << "The game is about to end.";
    world.backend->requests[0].answer(Value::record());
    EXPECT_EQ(CoreEngine::requestedRestart(), CoreEngine::Restart::full);

    messages->reset();
    messages->activate();
    append(refresh);
    EXPECT_THAT(closeAll(), ElementsAre());
}

TEST_F(Messages, goOnAfterARestartTookTheirDialogAway)
{
    append(R"({"1": {"messageId": 1, "type": "global", "messageText": "one"}})");
    world.dialogs->dialogs.clear();
    append(R"({"2": {"messageId": 2, "type": "global", "messageText": "two"}})");
    EXPECT_THAT(closeAll(), ElementsAre("two"));
}

TEST_F(Messages, tellTheGameThatMadeThemWhenTheyWereSeen)
{
    bool isViewed = false;
    Value message = parseJson(R"({"type": "gizmoDataTransform", "messageId": "fan", "messageText": "cards"})");
    message.set("onViewed", toValue(Callback<>(unowned([&] { isViewed = true; }))));
    messages->appendMessages(Value::record({{"fan", message}}), true);
    EXPECT_FALSE(isViewed);
    EXPECT_THAT(closeAll(), ElementsAre("cards"));
    EXPECT_TRUE(isViewed);
}

} // namespace
